#include "Classes/ui/destiny/DestinyExtraction.h"

#include "Classes/ui/destiny/DestinyInfo.h"
#include "Classes/ui/destiny/DestinyOrder.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/GameSceneControl.h"

using gameobject::UserDestiny;

namespace {

Vec2 middleOf(const Node& node) {
    return node.nodeToWorld({node.contentSize().width / 2, node.contentSize().height / 2});
}

}  // namespace

void DestinyExtraction::bind(Binder& layout) {
    layout.member("_panel", _panel).member("_list", _list).member("_lights", _lights);
}

void DestinyExtraction::onLoaded() {
    _list->onTap(this, &DestinyExtraction::openInfo);
    showAll();
}

void DestinyExtraction::renewed() {
    _added.clear();
    showAll();
    control::DestinyControl::shareDestinyControl().ask("penetrate.get_penetrate_lv");
}

void DestinyExtraction::showAll() {
    _shown = player().getUserDestinys();
    std::stable_sort(_shown.begin(), _shown.end(), bestFirst);
    _list->show<HeroCardDestinyIcon>(_shown);
}

void DestinyExtraction::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Cancel(this, &DestinyExtraction::back, "");
}

void DestinyExtraction::openInfo(HeroCardDestinyIcon* icon) {
    DestinyInfo::openDestinyInfo(icon->getUserDestiny().get(), DUpgradeOpenType::extraction);
}

void DestinyExtraction::back() {
    HomeScene* home = HomeScene::getInstance();
    if (!home) return;
    if (home->getView() == viewtype::destinyEquipment) return home->openDestinyEquipment(home->getUserHero().get());
    home->openHeroCardTeamMenu();
}

// ---- What is new

void DestinyExtraction::drawn(const gameobject::List<UserDestiny>& destinies, int stage) {
    constexpr float first = 0.2f, each = 0.1f;
    constexpr int most = 11;
    _shown.insert(_shown.end(), _added.begin(), _added.end());  // the player is faster than the lights
    _added = destinies;
    if (const Node* mark = _panel->litMark()) _source = middleOf(*mark);
    _panel->setMeunEnable(stage);
    schedule(&DestinyExtraction::reveal, each, most - 1, first);
}

void DestinyExtraction::reveal(float) {
    if (_added.empty()) return unschedule(&DestinyExtraction::reveal);
    _shown.push_back(_added.front());
    _added.erase(_added.begin());
    TableView& table = *_list->table();
    const auto top = [&] { return table.offset().y + table.scrollSize().height; };
    const float before = top();
    _list->show<HeroCardDestinyIcon>(_shown);
    if (table.lowestOffset().y < 0) table.setOffset({0, 0});
    for (const auto& light : _lights->children()) light->run(moveBy(0, {0, top() - before}));
    const auto* icon = dynamic_cast<HeroCardDestinyIcon*>(table.row(int(_shown.size()) - 1));
    if (icon) fly(*icon);
    showRows();
}

// The light that flies tells the quality before the player can read the name.
void DestinyExtraction::fly(const HeroCardDestinyIcon& icon) {
    constexpr float seconds = 0.4f, height = 60;
    const int quality = icon.getUserDestiny()->getDestiny()->getQuality();
    const auto light = Sprite::fromFrameName(format("hmi_icon_ring_%d_1.png", quality));
    if (!light) return;
    light->setPosition(_lights->worldToNode(_source));
    light->setScale(0.4f);
    light->setTag(quality);
    _lights->add(light);
    ++_flying;
    light->run(
        sequence({together({hopTo(seconds, _lights->worldToNode(middleOf(icon)), height, 1), scaleTo(seconds, 1)}),
                  call(this, &DestinyExtraction::landed)}));
}

void DestinyExtraction::landed(Node* light) {
    constexpr int purple = 4;
    --_flying;
    showRows();
    GameSceneControl::getInstance().playEffect(light->tag() >= purple ? "getpiece.mp3" : "fx_chime.mp3");
    const float seconds = 0.15f * float(light->tag());
    light->run(sequence({together({scaleTo(seconds, 1 + 0.3f * float(light->tag())), fadeOut(seconds)}),
                         callAction({light, [](Node* node, Object*) { node->removeFromParent(); }})}));
}

void DestinyExtraction::showRows() {
    for (const auto& row : _list->table()->rowsOnShow()) row->setVisible(row->index() < int(_shown.size()) - _flying);
}
