#include "Classes/ui/fightPrepared/result/WinResultView.h"

#include "Classes/control/ChannelEvents.h"
#include "Classes/control/Control.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/HeroLook.h"
#include "Classes/widgets/Order.h"

namespace {

constexpr IconGrid grid{{135, 145}, {85, 145}, 110, 110, 100};

const char* pictureOf(Spoils::Kind kind) {
    switch (kind) {
        case Spoils::Kind::gold:
            return "fv_gold.png";
        case Spoils::Kind::crystals:
            return "fv_shuijing.png";
        case Spoils::Kind::exp:
            return "fv_exp.png";
        case Spoils::Kind::points:
            return "fv_jifen.png";
        case Spoils::Kind::upgradeSouls:
            return "fv_yuanshen.png";
        case Spoils::Kind::goldSouls:
            return "fv_zhenyuan.png";
        case Spoils::Kind::stones:
            return "fv_hunyu.png";
    }
    return "";
}

// Which sequence follows on which; the last one goes on and on.
constexpr std::pair<std::string_view, const char*> following[] = {
    {"wordsAction0", "itemsAction0"},
    {"itemsAction0", "loop0"},  // amounts and things
    {"wordsAction", "loop1"},   // amounts alone
    {"itemsAction", "loop2"},
};
constexpr float secondsToLook = 4;

}  // namespace

void SpoilsPage::bind(Binder& layout) {
    layout.member("_amount", _amount).member("_typeSprite", _typeSprite).member("_ttf", _ttf);
    layout.member("_itemLayer", _itemLayer);
}

void SpoilsPage::show(const Spoils& spoils) {
    for (std::size_t i = 0; i < _typeSprite.size(); ++i) {
        const bool used = i < spoils.amounts.size();
        _typeSprite[i]->setVisible(used);
        if (used) _typeSprite[i]->setFrameName(pictureOf(spoils.amounts[i].kind));
    }
    for (std::size_t i = 0; i < _ttf.size(); ++i)
        _ttf[i]->setText(i < spoils.amounts.size() ? spoils.amounts[i].text : "");
    // Amounts stand in pairs; one that is left over stands in the middle.
    if (const std::size_t count = spoils.amounts.size(); count % 2 == 1 && count <= _amount.size())
        _amount[count - 1]->setPosition(_itemLayer->contentSize().width / 2, _amount[count - 1]->position().y);
    grid.fill(*_itemLayer, spoils.icons);
}

void WinResultView::bind(Binder& layout) {
    _page.bind(layout);
    layout.member("_menu", _menu)
        .member("_closeMenuItem", _closeMenuItem)
        .member("_star", _star)
        .member("_places", _places);
    layout.member("_wordLayer", _wordLayer).member("_list", _list);
    layout.handler("close:", &WinResultView::close);
}

void WinResultView::fillData(const util::ReplyList& rewards, int) {
    _rewards = &rewards;
    const Spoils spoils(rewards);
    _page.show(spoils);
    _places->setVisible(player().getMissionStar() > 0);
    showStars(_star, player().getMissionStar());
    takeBossLevel(rewards);
    control::noteLevelUp(player().getLevel() > player().getPreLevel());

    if (auto* sequences = SequencePlayer::of(this)) sequences->onEnd({this, &WinResultView::played});
    runSequence(this, spoils.amounts.empty() ? "itemsAction" : spoils.icons.empty() ? "wordsAction" : "wordsAction0");
}

void WinResultView::played(const std::string& sequence) {
    if (sequence == "wordsAction0") scheduleOnce(&WinResultView::refresh, secondsToLook);
    for (const auto& [ended, next] : following)
        if (ended == sequence) return runSequence(this, next);
}

void WinResultView::refresh(float) {
    const auto pages = util::Tool::openCCBAs<WinResultLayer>("WinResultLayer.ccbi");
    if (!pages) return;
    pages->fillData(*_rewards);
    _wordLayer->setVisible(false);
    _page._itemLayer->setVisible(false);
    const Size view = _list->contentSize();
    const auto scroll = ScrollView::create(view, pages);
    scroll->setDirection(ScrollView::Direction::horizontal);
    scroll->setTouchPriority(order::menu, false);
    scroll->setOffset({-view.width, view.height - pages->contentSize().height});
    _list->removeAll();
    _list->add(scroll);
}

void WinResultView::close() {
    unscheduleAll();
    stopActions();
    GameSceneControl::getInstance().leaveFromFight();
}
