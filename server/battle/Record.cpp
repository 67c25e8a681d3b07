#include "server/battle/Record.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <map>
#include <optional>
#include <string_view>

#include "server/battle/Fight.h"

namespace server::battle {

namespace {

using Numbers = std::vector<int>;
using Step = std::map<std::string_view, Numbers>;

std::vector<std::string_view> split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (std::size_t end = 0; end != text.npos; text.remove_prefix(end == text.npos ? 0 : end + 1)) {
        end = text.find(separator);
        parts.push_back(text.substr(0, end));
    }
    return parts;
}

// Null when a field isn't written as the protocol has it.
std::optional<Step> read(std::string_view text) {
    Step step;
    for (const std::string_view field : split(text, ';')) {
        const std::size_t colon = field.find(':');
        if (colon == field.npos) return {};
        Numbers numbers;
        for (const std::string_view item : split(field.substr(colon + 1), ',')) {
            const auto [end, error] = std::from_chars(item.data(), item.data() + item.size(), numbers.emplace_back());
            if (error != std::errc() || end != item.data() + item.size()) return {};
        }
        if (!step.emplace(field.substr(0, colon), numbers).second) return {};
    }
    return step;
}

class Replay {
public:
    Replay(const Team& players, const std::vector<Team>& waves) : _waves(waves) {
        fill(0, players);
        if (!waves.empty()) fill(1, waves.front());
    }

    bool over() const { return _over; }

    // What is wrong with the next step, or null.
    const char* play(const Step& step) {
        const auto number = [&](std::string_view key) {
            const auto found = step.find(key);
            return found != step.end() && found->second.size() == 1 ? found->second[0] : -1;
        };
        if (_over) return "goes on after its end";
        _over = number("s") == 1 || number("f") == 1;
        if (number("s") == 1) return anyone(1) || _wave + 1 != _waves.size() ? "is won too early" : nullptr;
        if (number("f") == 1) return nullptr;
        if (number("2") == 0) return enter();
        const int round = number("1"), side = number("2") - 1, place = number("3"), reached = number("4") - 1;
        if (round < _round || round > mostRounds) return "has rounds out of order";
        _round = round;
        if (side < 0 || side > 1 || reached < 0 || reached > 1 || !stands(side, place)) return "lets the absent act";
        if (number("11") <= 0) return "has an action without a skill";
        for (const char* key : {"5", "6", "8", "9"})
            if (!step.count(key) || step.at(key).size() != step.at("5").size()) return "has lists of unequal length";
        const Numbers& targets = step.at("5");
        for (std::size_t i = 0; i < targets.size(); ++i) {
            if (std::count(targets.begin(), targets.end(), targets[i]) > 1) return "reaches somebody twice";
            if (const char* fault = reach(reached, targets[i], step.at("6")[i], step.at("8")[i] > 0)) return fault;
        }
        return nullptr;
    }

private:
    struct Standing {
        int most = 0, left = 0;
    };

    void fill(int side, const Team& team) {
        _sides[side] = {};
        for (const Fighter& fighter : team) _sides[side][fighter.place] = {fighter.hp, fighter.hp};
    }
    bool stands(int side, int place) const { return place >= 0 && place < places && _sides[side][place].left > 0; }
    bool anyone(int side) const {
        return std::any_of(_sides[side].begin(), _sides[side].end(), [](const Standing& one) { return one.left > 0; });
    }

    const char* enter() {
        if (anyone(1)) return "brings the next wave too early";
        if (++_wave >= _waves.size()) return "has more waves than the battle";
        fill(1, _waves[_wave]);
        for (Standing& player : _sides[0])
            if (player.left > 0) player.left = player.most;
        _round = 1;
        return nullptr;
    }

    const char* reach(int side, int place, int amount, bool dies) {
        if (!stands(side, place)) return "reaches the fallen or absent";
        Standing& target = _sides[side][place];
        target.left = std::min(target.left - amount, target.most);
        return dies == (target.left <= 0) ? nullptr : "has deaths that hit points don't agree with";
    }

    const std::vector<Team>& _waves;
    std::array<std::array<Standing, places>, 2> _sides;
    std::size_t _wave = 0;
    int _round = 1;
    bool _over = false;
};

}  // namespace

std::string faultIn(const std::string& record, const Team& players, const std::vector<Team>& waves) {
    Replay replay(players, waves);
    int number = 0;
    for (const std::string_view text : split(record, '|')) {
        ++number;
        const auto step = read(text);
        const char* fault = step ? replay.play(*step) : "can't be read";
        if (fault) return "step " + std::to_string(number) + " of the battle " + fault;
    }
    return replay.over() ? "" : "the battle has no end";
}

}  // namespace server::battle
