#include "Classes/ui/recharge/RechargeView.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/PopLayerManager.h"

using gameobject::Item;
using gameobject::Vip;

namespace {

int topLevel() {
    return int(util::tables().getVips().size());
}

std::string vip(int level) {
    return "VIP" + std::to_string(level);
}

// Large digits where the layout has a label.
Ref<DigitLabel> digitsFor(const Ref<Label>& place, float scale) {
    constexpr int width = 60, height = 90;
    const auto digits = DigitLabel::create("", "vip_fnt.png", width, height, '0');
    if (!digits || !place->parent()) return make<DigitLabel>();
    digits->setPosition(place->position());
    digits->setScale(scale);
    place->parent()->add(digits, place->z());
    place->setVisible(false);
    return digits;
}

}  // namespace

void RechargeView::bind(Binder& layout) {
    layout.member("_vipUpLayer", _vipUpLayer).member("_vipUpLeveLayer", _vipUpLeveLayer);
    layout.member("_awardLayer", _awardLayer).member("_highest", _highest).member("_listLayer", _listLayer);
    layout.member("_currentGradeLable", _currentGradeLable).member("_nextGradeLable", _nextGradeLable);
    layout.member("_crytralLable", _crytralLable).member("_progressLable", _progressLable);
    layout.member("_vipFullBar", _vipFullBar);
    layout.member("_onClick1", _onClick1).member("_onClick2", _onClick2);
    layout.member("_describeLayer", _describeLayer).member("_describeLable", _describeLable);
    layout.member("_currentLable", _currentLable).member("_prevLable", _prevLable).member("_nextLable", _nextLable);
    layout.member("_prevbg", _prevbg).member("_nextbg", _nextbg);
    layout.handler("openClick1View", &RechargeView::openClick1View)
        .handler("openClick2View", &RechargeView::openClick2View)
        .handler("openPrevView", &RechargeView::openPrevView)
        .handler("openNextView", &RechargeView::openNextView);
}

void RechargeView::onLoaded() {
    _level = digitsFor(_currentGradeLable, 0.4f);
    _describedLevel = digitsFor(_currentLable, 0.25f);
    _progress = ProgressBar::inPlaceOf(_vipFullBar.get());
    turnTo(true);
    refresh();
}

void RechargeView::timeUpdate(float) {
    _listLayer->checkRemainderTime();
}

void RechargeView::showBottomBar(MainMenuLayer& bar) {
    if (!_listLayer->isVisible() || !_listLayer->showBottomBar(bar)) HomePage::showBottomBar(bar);
}

void RechargeView::refresh() {
    showLevel();
    awardDisplay();
    _listLayer->checkRemainderTime();
}

// ---- The player's level and the next one

void RechargeView::showLevel() {
    const int level = player().getVipLevel(), exp = player().getVipExp();
    _level->setText(std::to_string(level));
    _vipUpLeveLayer->setVisible(level != topLevel());
    const Vip* next = level < topLevel() ? util::tables().getVipByLevel(level + 1) : nullptr;
    if (!next) return;
    const int need = next->getUpgradeExp();
    _nextGradeLable->setText(vip(level + 1));
    _progress->setPercent(need > 0 ? 100 * float(exp) / float(need) : 0);
    _progressLable->setText(format("%d/%d", exp, need));
    _crytralLable->setText(format("%d即可成为", need - exp));
}

void RechargeView::awardDisplay() {
    const int level = player().getVipLevel();
    _awardLayer->setVisible(level != topLevel());
    _highest->setVisible(level == topLevel());
    if (level == 0 && player().getVipExp() == 0) return showFirstGifts();
    const Vip* next = level >= 1 && level < topLevel() ? util::tables().getVipByLevel(level + 1) : nullptr;
    if (next) showGifts(*next);
}

void RechargeView::showFirstGifts() {
    _awardLayer->removeAll();
    _awardLayer->add(Sprite::fromFrameName("vip_icon_0.png"));
    int number = 0;
    for (const char* text : {"人参果X 1", "真元X 1000", "元神X 500", "紫色雨师X 1", "金币X 30000"}) {
        ++number;
        addGift(format("award_icon_%d.png", number), "vip_item_kuang.png", 1, float(number * 64 + 25), text);
    }
}

void RechargeView::showGifts(const Vip& next) {
    constexpr int lastOwnBadge = 3, heroPicture = 17;
    _awardLayer->removeAll();
    const int level = next.getVipLevel();
    const auto badge =
        Sprite::fromFrameName(level <= lastOwnBadge ? format("vip_icon_%d.png", level) : "vip_icon_di.png");
    _awardLayer->add(badge);
    if (badge && level > lastOwnBadge) {
        const auto name = Label::create(vip(level), 35);
        name->setColor({255, 255, 60});
        name->setOutline(3, {43, 28, 22});
        name->setPosition(60, 54);
        name->setRoom({84, 0});  // inside the badge's rim
        badge->add(name);
    }
    float x = 0;
    for (const auto& reward : next.getRewards()) {
        x += 129;  // the place of an unknown item stays empty
        const Item* item = util::tables().getItemByID(reward->getID());
        if (!item) continue;
        const int type = item->getType();
        const bool isHero = type == Item::HeroCard || type == Item::RareHeroCard || type == Item::EpicHeroCard ||
                            type == Item::AnyHeroCard;
        addGift(HeroCardIconItem::goodsPicture(isHero ? heroPicture : item->getItemIMG()), "vip_item_kuang1.png", 0.5f,
                x, format("%s X %d", item->getTitle().c_str(), reward->getNum()));
    }
}

// The gift tells what it is while the finger rests on it.
void RechargeView::addGift(const std::string& picture, const std::string& frame, float scale, float x,
                           const std::string& text) {
    const auto icon = Sprite::fromFrameName(picture);
    if (!icon) return;
    icon->setScale(scale);
    icon->setPosition(x, 5);
    if (const auto border = Sprite::fromFrameName(frame)) {
        border->setPosition(icon->contentSize().width / 2, icon->contentSize().height / 2);
        icon->add(border);
    }
    _awardLayer->add(icon);
    if (auto* tooltips = GameSceneControl::getInstance().getPopManager()) tooltips->registerText(icon.get(), text);
}

// ---- Products or privileges

void RechargeView::turnTo(bool products) {
    _onClick1->setVisible(products);
    _onClick2->setVisible(!products);
    _listLayer->setVisible(products);
    _describeLayer->setVisible(!products);
}

void RechargeView::openClick1View() {
    turnTo(false);
    m_describeLevel = std::max(player().getVipLevel(), 1);
    describeDisplay();
    showBottomBar(MainMenuLayer::getInstance());
}

void RechargeView::openClick2View() {
    turnTo(true);
    showBottomBar(MainMenuLayer::getInstance());
}

void RechargeView::openPrevView() {
    m_describeLevel = std::max(m_describeLevel - 1, 1);
    describeDisplay();
}

void RechargeView::openNextView() {
    m_describeLevel = std::min(m_describeLevel + 1, topLevel());
    describeDisplay();
}

void RechargeView::describeDisplay() {
    const int level = m_describeLevel;
    const Vip* described = util::tables().getVipByLevel(level);
    if (!described) return;
    _describeLable->setText(described->getDiscription());
    _describedLevel->setText(std::to_string(level));
    _prevbg->setVisible(level > 1);
    _nextbg->setVisible(level < topLevel());
    _prevLable->setText(vip(level - 1));
    _nextLable->setText(vip(std::min(level + 1, topLevel())));
}
