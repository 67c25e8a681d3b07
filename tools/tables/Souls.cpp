// grid.json and gridexp.json (destinies), sprite.json (dragon soul).
#include <array>

#include "Growth.h"
#include "Workshop.h"

namespace tables {
namespace {

constexpr int qualities = 5, levels = 10;

double firstValue(const Entry& entry) {
    for (const auto& [stat, first] : growth::destinyStats)
        if (entry.text(0) == stat) return first;
    entry.fail("no stat \"" + entry.text(0) + "\"");
}

struct DragonStat {
    const char* name;
    int points;  // of the first stage; 0: always one percent
};
// What the ten levels of each stage give.
constexpr std::array<DragonStat, levels> dragonStats{{{"blood", 30},
                                                      {"attack", 8},
                                                      {"fence", 5},
                                                      {"strike_prob", 0},
                                                      {"vitality", 5},
                                                      {"hit_prob", 0},
                                                      {"blood", 45},
                                                      {"tenacity_prob", 0},
                                                      {"attack", 12},
                                                      {"elude_prob", 0}}};

}  // namespace

void makeDestinies(Workshop& shop) {
    std::vector<Row> kinds, exps;
    const std::vector<Entry> lines = shop.entries("destinies.txt");
    for (int quality = 1; quality <= qualities; ++quality) {
        Row exp;
        exp.add("color", quality).add("devour_exp", growth::destinyFood(quality));
        for (int level = 2; level <= levels; ++level)
            exp.add("exp_" + std::to_string(level), growth::destinyExp(quality, level));
        exps.push_back(exp);

        for (size_t line = 0; line < lines.size(); ++line) {
            const Entry& entry = lines[line];
            if (entry.text(1 + quality) == "-") continue;
            const std::string stat = entry.text(0);
            Row kind;
            kind.add("id", quality * 100 + static_cast<int>(line) + 1)
                .add("name", entry.text(1 + quality))
                .add("quality", quality)
                .add("resource", entry.number(1));
            for (int level = 1; level <= levels; ++level) {
                const int value = growth::destinyValue(firstValue(entry), stat.ends_with("_prob"), quality, level);
                kind.add("addition_" + std::to_string(level), Row().add(stat, value).json());
            }
            kinds.push_back(kind);
        }
    }
    shop.files.add("grid", kinds);
    shop.files.add("gridexp", exps);
}

void makeDragons(Workshop& shop) {
    std::vector<Row> stages;
    for (const Entry& entry : shop.entries("dragons.txt")) {
        const int stage = static_cast<int>(stages.size()) + 1;
        Row row;
        row.add("sprite_id", stage)
            .add("name", entry.text(0))
            .add("treasure", growth::dragonCrystals(stage))
            .add("resource", stage);
        for (int level = 1; level <= levels; ++level) {
            const DragonStat& stat = dragonStats[level - 1];
            const int value = stat.points > 0 ? growth::tidy(growth::dragonPoints(stat.points, stage)) : 1;
            row.add("level" + std::to_string(level) + "_addition", Row().add(stat.name, value).json());
        }
        stages.push_back(row);
    }
    shop.files.add("sprite", stages);
}

}  // namespace tables
