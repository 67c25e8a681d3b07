#include "Classes/ui/destiny/DestinyIntrduce.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/ui/destiny/DestinyInfo.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"

using gameobject::Destiny;

namespace {

struct Draws {
    int tag;
    int worst, best;  // quality
    const char* text;
};
constexpr Draws draws[StageMarks::count] = {
    {121, 1, 2, "灵气可以参悟出白色、绿色命格"}, {122, 1, 2, "人性可以较大概率参悟绿色命格"},
    {123, 1, 3, "仙道可能参悟出蓝色命格"},       {124, 2, 4, "神格可能参悟出紫色命格"},
    {126, 2, 5, "佛缘可能参悟出橙色命格"},
};

}  // namespace

void DestinyIntrduce::bind(Binder& layout) {
    _marks.bind(layout);
    layout.member("_listLayer", _listLayer).member("_descLabel", _descLabel).member("_intrducemeun", _intrducemeun);
    layout.handler("clickPinZhi:", &DestinyIntrduce::clickPinZhi);
}

void DestinyIntrduce::onLoaded() {
    _listLayer->onTap(this, &DestinyIntrduce::openInfo);
    setSelected(draws[0].tag);
}

void DestinyIntrduce::setSelected(int tag) {
    for (const auto& child : _intrducemeun->children())
        if (auto* button = dynamic_cast<MenuItem*>(child.get()))
            button->tag() == tag ? button->select() : button->unselect();
    gameobject::List<const Destiny> kinds;
    const auto* chosen = std::find_if(draws, std::end(draws), [=](const Draws& each) { return each.tag == tag; });
    _marks.light(int(chosen - draws) + 1);
    if (chosen != std::end(draws)) {
        kinds = util::tables().getDestinys();
        std::erase_if(kinds, [=](const auto& kind) {
            return kind->getLevel() != 1 || kind->getQuality() < chosen->worst || kind->getQuality() > chosen->best;
        });
        _descLabel->setText(chosen->text);
    }
    _listLayer->show<HeroCardDestinyIcon>(kinds);
    _listLayer->table()->reload();  // from its top
}

void DestinyIntrduce::openInfo(HeroCardDestinyIcon* icon) {
    DestinyInfo::openDestinyInfo(icon->getDestiny().get());
}

void DestinyIntrduce::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Cancel(this, &DestinyIntrduce::back, "");
}

void DestinyIntrduce::back() {
    inHome<&HomeScene::askForDestinyExtraction>();
}
