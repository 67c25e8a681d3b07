// equiplist.json, equipsetlist.json, equipdebrislist.json, and the items that give equipment and fragments.
#include <array>
#include <stdexcept>

#include "Growth.h"
#include "Workshop.h"

namespace tables {
namespace {

constexpr int pieceTypes = 6;
// Numbers: set x 10 + type behind these.
constexpr int firstPiece = 1000, firstFragment = 2000, firstPieceItem = 5000, firstFragmentItem = 6000;

struct PieceType {
    const char *name, *stat;
    int factor;  // the game's own growth of the main stat
};
constexpr std::array<PieceType, pieceTypes> types{{{"兵器", "attack", 80},
                                                   {"护手", "attack", 80},
                                                   {"衣甲", "fence", 128},
                                                   {"冠盔", "blood", 240},
                                                   {"靴履", "blood", 240},
                                                   {"佩饰", "vitality", 128}}};

struct Theme {
    const char *name, *first, *second, *piece;  // stats of the set's bonus, and the second stat of its pieces
};
constexpr std::array<Theme, 4> themes{{{"force", "attack_prob", "strike_prob", "strike_prob"},
                                       {"guard", "blood_prob", "fence_prob", "tenacity_prob"},
                                       {"swift", "elude_prob", "attack_prob", "hit_prob"},
                                       {"spirit", "vitality_prob", "blood_prob", "elude_prob"}}};

const Theme& themeOf(const Entry& head) {
    for (const Theme& theme : themes)
        if (head.text(3) == theme.name) return theme;
    head.fail("no theme \"" + head.text(3) + "\"");
}

// One picture for each quality and type, shared by pieces and fragments: 1001 to 1046.
int pictureOf(int quality, int type) {
    return 1000 + (quality - 1) * 10 + type;
}

}  // namespace

void makeEquipment(Workshop& shop) {
    std::vector<Row> pieces, sets, fragments;
    for (const Section& section : shop.sections("equipment.txt")) {
        const Entry& head = section.head;
        const int number = static_cast<int>(sets.size()) + 1, quality = head.number(1), level = head.number(2);
        const Theme& theme = themeOf(head);
        if (section.entries.size() != pieceTypes) head.fail("a set has six pieces");

        std::vector<int> ids;
        for (int type = 1; type <= pieceTypes; ++type) {
            const Entry& entry = section.entries[type - 1];
            const PieceType& kind = types[type - 1];
            const int place = number * 10 + type, picture = pictureOf(quality, type);
            const std::string name = entry.text(0);
            Row stats;
            stats.add(kind.stat, growth::tidy(growth::gearStart(kind.factor, quality, level)));
            if (growth::gearSecond(quality) > 0) stats.add(theme.piece, growth::gearSecond(quality));
            ids.push_back(firstPiece + place);
            pieces.push_back(Row()
                                 .add("equip_id", firstPiece + place)
                                 .add("type", type)
                                 .add("name", name)
                                 .add("discription", "【" + std::string(kind.name) + "】" + entry.text(1))
                                 .add("limit_level", level)
                                 .add("quality", quality)
                                 .add("resource", picture)
                                 .add("addition", stats.json()));
            const int needed = growth::fragmentsNeeded[quality - 1];
            const std::string use = "集齐" + std::to_string(needed) + "片可合成【" + name + "】。";
            fragments.push_back(Row()
                                    .add("debris_id", firstFragment + place)
                                    .add("name", name + "碎片")
                                    .add("discription", use)
                                    .add("equip_id", firstPiece + place)
                                    .add("collect_num", needed)
                                    .add("consume_glod", growth::tidy(growth::mergeGold(quality, level)))
                                    .add("resource", picture));
            shop.items.push_back({firstPieceItem + place, 16, picture, firstPiece + place, name, entry.text(1)});
            shop.items.push_back({firstFragmentItem + place, 17, picture, firstFragment + place, name + "碎片", use});
        }

        Row row;
        row.add("equipset_id", number)
            .add("name", head.text(0) + "套装")
            .add("discription", head.text(4))
            .add("equips", listJson(ids));
        for (int worn : {2, 4, 6}) {
            Row bonus;
            bonus.add(theme.first, growth::setFirst(quality, worn));
            if (growth::setSecond(quality, worn) > 0) bonus.add(theme.second, growth::setSecond(quality, worn));
            row.add("addition_" + std::to_string(worn), bonus.json());
        }
        sets.push_back(row);
    }
    shop.files.add("equiplist", pieces);
    shop.files.add("equipsetlist", sets);
    shop.files.add("equipdebrislist", fragments);
}

}  // namespace tables
