#pragma once

#include <string>

namespace engine {

// What the device remembers for the game. A write holds at once; flush brings all to the disk, whole or not at all.
class Settings {
public:
    static int integer(const std::string& key, int otherwise = 0);
    static bool flag(const std::string& key, bool otherwise = false);
    static std::string text(const std::string& key, const std::string& otherwise = {});

    static void set(const std::string& key, int value);
    static void set(const std::string& key, bool value);
    static void set(const std::string& key, const std::string& value);
    static void set(const std::string& key, const char* value) { set(key, std::string(value)); }
    static void remove(const std::string& key);

    static void flush();
    // Forgets what is in memory and reads the file again; tests start the next "run" of the program with it.
    static void reload();
};

// Server addresses, the signature's salt and the like: read from "game.json" beside the program, else among the game's
// files, with defaults. They can't be changed by the game.
class Setup {
public:
    static std::string text(const std::string& key, const std::string& otherwise);
    static int integer(const std::string& key, int otherwise);
    // Replaces one value, for command lines and tests.
    static void override(const std::string& key, const std::string& value);
};

}  // namespace engine
