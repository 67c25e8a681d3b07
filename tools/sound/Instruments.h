#pragma once
#include <map>
#include <random>
#include <string>
#include <vector>

namespace sound {

constexpr double SampleRate = 44100;

// Settings of a part as its heading gives them, such as "decay=2.5".
class Settings {
public:
    void set(const std::string& name, double value) { _values[name] = value; }
    double get(const std::string& name, double otherwise) const {
        const auto found = _values.find(name);
        return found == _values.end() ? otherwise : found->second;
    }
    const std::map<std::string, double>& all() const { return _values; }

private:
    std::map<std::string, double> _values;
};

// One tone to play. Random numbers come from the note's own seed: a score sounds the same each time it is rendered.
struct Note {
    double start = 0;     // seconds
    double length = 0;    // seconds until the next note of the part
    double pitch = 440;   // hertz
    double bendFrom = 1;  // the pitch starts at this multiple and slides up, like a string pressed behind its bridge
    double force = 0.7;   // 0 to 1: louder and brighter
    bool roll = false;    // struck again and again for the note's length
    unsigned seed = 1;
};

using Samples = std::vector<float>;

// Adds the tone to `out` from the note's start on. Strings and bells ring on after the note's length.
using Instrument = void (*)(const Note&, const Settings&, Samples& out);

// None for an unknown name.
Instrument findInstrument(const std::string& name);

// A resonance or shelf, from the well-known cookbook formulas.
class Filter {
public:
    static Filter peak(double frequency, double q, double decibels);
    static Filter band(double frequency, double q);
    static Filter low(double frequency, double q = 0.7071);
    static Filter high(double frequency, double q = 0.7071);
    static Filter highShelf(double frequency, double decibels);

    double operator()(double in) {
        const double out = _b0 * in + _s1;
        _s1 = _b1 * in - _a1 * out + _s2;
        _s2 = _b2 * in - _a2 * out;
        return out;
    }
    // Takes the other's tuning and keeps the sound under way.
    void retune(const Filter& other) {
        _b0 = other._b0, _b1 = other._b1, _b2 = other._b2, _a1 = other._a1, _a2 = other._a2;
    }

private:
    Filter(double b0, double b1, double b2, double a0, double a1, double a2)
        : _b0(b0 / a0), _b1(b1 / a0), _b2(b2 / a0), _a1(a1 / a0), _a2(a2 / a0) {}

    double _b0, _b1, _b2, _a1, _a2, _s1 = 0, _s2 = 0;
};

}  // namespace sound
