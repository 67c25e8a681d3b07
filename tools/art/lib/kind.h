// A kind of drawing: the word that a description names, and the function that draws it. A kind registers itself:
//
//     void drawLamp(art::Canvas& canvas, const art::Args& args) { ... }
//     const art::Kind lamp("lamp", drawLamp);
#pragma once

#include <functional>
#include <map>
#include <string>

#include "canvas.h"

namespace art {

// The parameters of one line. Flags are words without "=".
class Args {
public:
    std::string name;  // of the frame or file, without its ending

    bool flag(const std::string& key) const { return _values.contains(key); }
    std::string text(const std::string& key, const std::string& otherwise = {}) const {
        const auto found = _values.find(key);
        return found == _values.end() ? otherwise : found->second;
    }
    double number(const std::string& key, double otherwise = 0) const;
    int integer(const std::string& key, int otherwise = 0) const { return static_cast<int>(number(key, otherwise)); }
    // Steady numbers for this picture; frames of one animation share a seed when they give `seed=`.
    Random random() const { return Random(text("seed", name)); }
    uint32_t seed() const { return random().next(); }
    const std::map<std::string, std::string>& all() const { return _values; }
    void set(const std::string& key, const std::string& value) { _values[key] = value; }

private:
    std::map<std::string, std::string> _values;
};

using Painter = std::function<void(Canvas&, const Args&)>;
using Writer = std::function<std::string(const Args&)>;  // the bytes of a file that isn't a picture

struct Kind {
    Kind(const std::string& name, Painter painter, const char* file = __builtin_FILE());
    static const Kind& find(const std::string& name);  // throws when nothing has registered it

    Painter paint;
    Writer write;
    std::string file;  // where it is drawn: a change there draws its pictures again

protected:
    Kind(const std::string& name, Writer writer, const char* file, int);
};

// A kind for lines that begin with "file".
struct FileKind : Kind {
    FileKind(const std::string& name, Writer writer, const char* file = __builtin_FILE())
        : Kind(name, std::move(writer), file, 0) {}
};

}  // namespace art
