#include "Score.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <map>
#include <sstream>
#include <stdexcept>

namespace sound {
namespace {

constexpr int Degrees[] = {0, 2, 4, 5, 7, 9, 11};  // semitones above 1
constexpr int Five[] = {1, 2, 3, 5, 6};            // the pentatonic scale, for runs

struct Tone {
    int degree = 1, sharp = 0, octave = 0;
    int semitones() const { return Degrees[degree - 1] + sharp + 12 * octave; }
};

// One sign of the notation with its place in time.
struct Event {
    std::vector<Tone> tones;
    bool broken = false, run = false, bend = false, roll = false;
    double force = 0.7;
    double beat = 0, length = 0;
};

class Reader {
public:
    explicit Reader(const std::string& path) : _path(path) {}

    Score read() {
        std::ifstream file(_path);
        if (!file) fail("can't be read");
        for (std::string line; std::getline(file, line);) {
            ++_line;
            line = line.substr(0, line.find("//"));
            std::istringstream words(line);
            std::string first;
            if (!(words >> first)) continue;
            if (line[0] == ' ') {
                if (!_notes) fail("notes without a part");
                *_notes += line + ' ';
            } else {
                heading(first, words);
            }
        }
        for (auto& pending : _pending) finish(pending);
        return std::move(_score);
    }

private:
    struct Pending {
        Part part;
        std::string notes;
        int line;
    };

    [[noreturn]] void fail(const std::string& what) const {
        throw std::runtime_error(_path + ':' + std::to_string(_line) + ": " + what);
    }

    double number(const std::string& text) const {
        std::istringstream in(text);
        double value = 0, below = 1;
        char slash = 0;
        if (!(in >> value)) fail("number expected, found " + text);
        if (in >> slash && (slash != '/' || !(in >> below) || below == 0)) fail("odd number " + text);
        return value / below;
    }

    void heading(const std::string& first, std::istringstream& words) {
        std::string word;
        const std::map<std::string, double*> values = {{"tempo", &_score.tempo},
                                                       {"loudness", &_score.loudness},
                                                       {"room", &_score.room},
                                                       {"quality", &_score.quality}};
        if (const auto value = values.find(first); value != values.end()) {
            if (!(words >> word)) fail("number missing");
            *value->second = number(word);
        } else if (first == "loop") {
            _score.loop = true;
        } else if (first == "key") {
            if (!(words >> word)) fail("key missing");
            _score.key = key(word);
        } else if (first == "phrase") {
            if (!(words >> word)) fail("phrase without a name");
            _notes = &_phrases[word];
            std::getline(words, *_notes);
            *_notes += ' ';
        } else {
            Pending pending{{first + ", line " + std::to_string(_line), findInstrument(first), {}, {}}, {}, _line};
            if (!pending.part.instrument) fail("unknown word " + first);
            while (words >> word) {
                const size_t equals = word.find('=');
                if (equals == std::string::npos) fail("setting expected, found " + word);
                pending.part.settings.set(word.substr(0, equals), number(word.substr(equals + 1)));
            }
            _pending.push_back(std::move(pending));
            _notes = &_pending.back().notes;
        }
    }

    double key(const std::string& word) const {
        static const std::map<char, int> names = {{'C', 0}, {'D', 2}, {'E', 4}, {'F', 5},
                                                  {'G', 7}, {'A', 9}, {'B', 11}};
        const auto name = names.find(word[0]);
        if (name == names.end() || !std::isdigit(word.back())) fail("a key is written like D4 or Bb3");
        const int sharp = word.size() < 3 ? 0 : word[1] == '#' ? 1 : word[1] == 'b' ? -1 : 0;
        return 440 * std::exp2((name->second + sharp - 9) / 12.0 + word.back() - '4');
    }

    // Replaces @names by their phrases, down to a sane depth.
    std::vector<std::string> words(const std::string& text, int depth = 0) const {
        if (depth > 8) fail("a phrase contains itself");
        std::vector<std::string> all;
        std::string spaced;
        for (const char c : text) {
            if (c == '(' || c == ')')
                spaced += {' ', c, ' '};
            else
                spaced += c;
        }
        std::istringstream in(spaced);
        for (std::string word; in >> word;) {
            if (word == "|") continue;
            if (word[0] != '@') {
                all.push_back(word);
                continue;
            }
            // "@name*3" plays it three times.
            const size_t star = word.find('*');
            const auto phrase = _phrases.find(word.substr(1, star == std::string::npos ? star : star - 1));
            if (phrase == _phrases.end()) fail("unknown phrase " + word);
            const auto inner = words(phrase->second, depth + 1);
            const int times = star == std::string::npos ? 1 : static_cast<int>(number(word.substr(star + 1)));
            for (int i = 0; i < times; ++i) all.insert(all.end(), inner.begin(), inner.end());
        }
        return all;
    }

    Event event(const std::string& word) const {
        Event event;
        for (const char c : word) {
            const bool started = !event.tones.empty();
            if (c >= '1' && c <= '7')
                event.tones.push_back({c - '0', 0, 0});
            else if (c == 'x')
                event.tones.push_back({});
            else if (c == '^')
                event.bend = true;
            else if (c == '*')
                event.roll = true;
            else if (c == '!')
                event.force += 0.15;
            else if (c == '?')
                event.force -= 0.2;
            else if (c == '#' && started)
                ++event.tones.back().sharp;
            else if (c == 'b' && started)
                --event.tones.back().sharp;
            else if (c == '\'' && started)
                ++event.tones.back().octave;
            else if (c == ',' && started)
                --event.tones.back().octave;
            else if (c == '_')
                event.broken = true;
            else if (c == '>')
                event.run = true;
            else if (c != '+')
                fail("can't read the note " + word);
        }
        if (event.tones.empty()) fail("no tone in " + word);
        if (event.run && event.tones.size() != 2) fail("a run goes from one tone to another: " + word);
        return event;
    }

    // Reads one group; each member takes an equal share of `unit` when the group stands in brackets.
    std::vector<Event> place(const std::vector<std::string>& words, double unit, double& beat) const {
        std::vector<Event> events;
        for (size_t i = 0; i < words.size(); ++i) {
            double length = unit;
            if (words[i] == "(") {
                size_t end = i + 1;
                while (end < words.size() && words[end] != ")") ++end;
                if (end == words.size() || end == i + 1) fail("bracket without its end or content");
                length = unit / (end - i - 1);
                for (++i; i < end; ++i) add(events, words[i], length, beat);
            } else {
                add(events, words[i], length, beat);
            }
        }
        return events;
    }

    void add(std::vector<Event>& events, const std::string& word, double length, double& beat) const {
        if (word == "-") {
            if (events.empty()) fail("nothing to hold");
            events.back().length += length;
        } else if (word != "0") {
            events.push_back(event(word));
            events.back().beat = beat, events.back().length = length;
        }
        beat += length;
    }

    void finish(Pending& pending) {
        _line = pending.line;
        const Settings& settings = pending.part.settings;
        double beat = settings.get("from", 0);
        const auto events = place(words(pending.notes), settings.get("unit", 1), beat);
        _score.beats = std::max(_score.beats, beat);
        for (const Event& event : events) toNotes(event, pending.part);
        _score.parts.push_back(std::move(pending.part));
    }

    void toNotes(const Event& event, Part& part) const {
        std::vector<Tone> tones = event.tones;
        const double second = 60 / _score.tempo;
        if (event.run) tones = run(event.tones[0], event.tones[1]);
        for (size_t i = 0; i < tones.size(); ++i) {
            Note note;
            // Players are never exactly together; the odd numbers only spread a few milliseconds.
            note.seed = static_cast<unsigned>(1 + part.notes.size() * 7919 + _score.parts.size() * 104729);
            const double loose = part.settings.get("loose", 0.004) * (note.seed * 2654435761U / 4294967296.0);
            note.start = event.beat * second + loose;
            note.length = event.length * second;
            if (event.run) {
                note.start += note.length * i / tones.size(), note.length /= tones.size();
            } else if (event.broken) {
                note.start += 0.045 * i;
            }
            note.pitch = _score.key * std::exp2(tones[i].semitones() / 12.0 + part.settings.get("octave", 0));
            note.bendFrom = event.bend ? std::exp2(-2 / 12.0) : 1;
            note.force = std::clamp(event.force * (event.run ? 0.6 + 0.3 * i / tones.size() : 1.0), 0.05, 1.0);
            note.roll = event.roll;
            part.notes.push_back(note);
        }
    }

    static std::vector<Tone> run(const Tone& from, const Tone& to) {
        std::vector<Tone> tones;
        for (int octave = -4; octave <= 4; ++octave) {
            for (const int degree : Five) {
                const Tone tone{degree, 0, octave};
                const int place = tone.semitones(), a = from.semitones(), b = to.semitones();
                if (place >= std::min(a, b) && place <= std::max(a, b)) tones.push_back(tone);
            }
        }
        if (from.semitones() > to.semitones()) std::reverse(tones.begin(), tones.end());
        return tones;
    }

    std::string _path;
    int _line = 0;
    Score _score;
    std::vector<Pending> _pending;
    std::map<std::string, std::string> _phrases;
    std::string* _notes = nullptr;
};

}  // namespace

Score readScore(const std::string& path) {
    return Reader(path).read();
}

}  // namespace sound
