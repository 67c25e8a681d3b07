#include "Classes/ui/practice/RankCells.h"

void RankRow::bind(Binder& layout, const char* pointsName) {
    layout.member("_idxLabel", place).member("_nameLabel", name).member(pointsName, points).member("_noSprite", medal);
}

void RankRow::show(int index, const std::string& player, int count, const std::string& medals) const {
    constexpr int medalCount = 3;
    constexpr Color colors[] = {{251, 131, 255}, {21, 243, 231}, {122, 244, 10}, {255, 255, 255}};
    const bool hasMedal = index < medalCount;
    place->setText(hasMedal ? "" : format("No.%d", index + 1));
    medal->setVisible(hasMedal);
    if (hasMedal) medal->setFrame(FrameCache::find(medals + std::to_string(index + 1) + ".png"));
    name->setText(player);
    points->setText(std::to_string(count));
    for (const auto& label : {name, points}) label->setColor(colors[std::min(index, medalCount)]);
}
