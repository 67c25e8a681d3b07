// items.json: the hand-written items, those that equipment brought along, and souls and cards of the better heroes.
#include <algorithm>

#include "Workshop.h"

namespace tables {
namespace {

constexpr int cardType = 11, cardByNumber = 7, soulType = 10;
// Numbers: the hero's behind these.
constexpr int firstSoul = 3000, firstCard = 4000;
constexpr int souledQuality = 3;
// Lists of goods and tasks show these; elsewhere the hero's own picture stands.
constexpr int soulPicture = 10, cardPicture = 17;

}  // namespace

void makeItems(Workshop& shop) {
    for (const Entry& entry : shop.entries("items.txt")) {
        Item item{entry.number(0), entry.number(2), entry.number(3), entry.number(4), entry.text(1), entry.text(5)};
        if (item.type == cardByNumber) {
            const Hero* hero = shop.heroes.find(item.link);
            if (!hero) entry.fail("no hero " + std::to_string(item.link));
            item.picture = hero->picture;
        }
        shop.items.push_back(item);
    }
    for (const Hero& hero : shop.heroes.all()) {
        if (!hero.collectable() || hero.quality < souledQuality) continue;
        shop.items.push_back({firstSoul + hero.id, soulType, soulPicture, hero.id, hero.name + "之魂",
                              "集齐魂魄，可请来【" + hero.name + "】。"});
        shop.items.push_back({firstCard + hero.id, cardType, cardPicture, hero.id, hero.name + "卡",
                              "请来上仙【" + hero.name + "】相助。"});
    }
    std::sort(shop.items.begin(), shop.items.end(), [](const Item& a, const Item& b) { return a.id < b.id; });
    std::vector<Row> rows;
    for (const Item& item : shop.items)
        rows.push_back(Row()
                           .add("item_id", item.id)
                           .add("item_title", item.name)
                           .add("item_des", item.text)
                           .add("item_img", item.picture)
                           .add("item_type", item.type)
                           .add("item_num", 1)
                           .add("item_ext", item.link));
    shop.files.add("items", rows);
}

}  // namespace tables
