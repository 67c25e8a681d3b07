// items.json: the hand-written items and those that other tables brought along.
#include <algorithm>

#include "Workshop.h"

namespace tables {

void makeItems(Workshop& shop) {
    for (const Entry& entry : shop.entries("items.txt"))
        shop.items.push_back(
            {entry.number(0), entry.number(2), entry.number(3), entry.number(4), entry.text(1), entry.text(5)});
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
