#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

// A notice from the server. Those for the message box are kept in the device's settings, one line each, counted for
// each player; the others run over the screen once.
class Infos : public GameObject {
public:
    enum Kind { FromSystem = 0, FromBattle = 1, NewsWaits = 4 };  // the last only lights the mark

    // The entry is a list: [whether it is kept, type, user id, text, time].
    GAME_RECORD(Infos);

public:
    Infos() = default;
    // A line as it was stored; readAppBuffer takes it apart.
    explicit Infos(std::string line) : _line(std::move(line)) {}

    // The line to be stored: "type#user id#text#time#confirmed".
    const std::string& toString();

    // Appends the line, or replaces line n; false when there is no such line.
    void writeAppBuffer();
    bool writeAppBuffer(int n) const;
    void readAppBuffer();
    static bool swapAppBuffer(int a, int b);
    // Moves this one behind all others.
    void makeSelfDown() const;

    // Where the present player's lines are: their number, and each line.
    static std::string countKey();
    static std::string lineKey(int n);
    static int count();
    static Ref<Infos> stored(int n);

    GAME_FIELD(bool, IsKept) = false;  // in the message box
    GAME_FIELD(int, Type) = 0;
    GAME_FIELD(int, UserID) = 0;
    GAME_FIELD(std::string, Content);
    GAME_FIELD(bool, HasConfirmed) = false;
    GAME_FIELD(std::int64_t, AtTime) = 0;
    GAME_FIELD(int, Key) = 0;  // the line's number

private:
    std::string _line;
};

}  // namespace gameobject
