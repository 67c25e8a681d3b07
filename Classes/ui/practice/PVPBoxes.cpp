#include "Classes/ui/practice/PVPBoxes.h"

#include "Classes/control/PVPControl.h"
#include "Classes/ui/practice/RankCells.h"

using control::PVPControl;

// ---- The ranking

void PVPRankView::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_rankList", _rankList).member("_idxLabel", _idxLabel);
    layout.member("_nameLabel", _nameLabel).member("_pointLabel", _pointLabel);
}

void PVPRankView::onLoaded() {
    const auto& arena = player().getPVPBasicData();
    if (!arena) return;
    _rankList->show<PVPInfoItemCell>(arena->getRanks());
    _idxLabel->setText(format("No.%d", arena->getRank()));
    _nameLabel->setText(player().getNickname());
    _pointLabel->setText(std::to_string(arena->getPoint()));
}

// ---- Chests

void PVPAwardView::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_openDay", _openDay).member("_openWeek", _openWeek);
    layout.member("_dayLayer", _dayLayer).member("_weekLayer", _weekLayer);
    layout.member("_awardDayBack", _day.backs).member("_awardDayBtn", _day.buttons);
    layout.member("_awardWeekBack", _week.backs).member("_awardWeekBtn", _week.buttons);
    layout.handler("openDay:", &PVPAwardView::openDay).handler("openWeek:", &PVPAwardView::openWeek);
    layout.handler("getDayAward:", &PVPAwardView::getDayAward).handler("getWeekAward:", &PVPAwardView::getWeekAward);
}

void PVPAwardView::onLoaded() {
    _tabs = {{_openDay, {_dayLayer}}, {_openWeek, {_weekLayer}}};
    _tabs.choose(_openDay);
    showEarned();
}

void PVPAwardView::showEarned() {
    const auto& arena = player().getPVPBasicData();
    _day.show("pvp_day_di", arena ? arena->getDayAward() : 0);
    _week.show("pvp_week_di", arena ? arena->getWeekAward() : 0);
}

void PVPAwardView::Chests::show(const std::string& pictures, int earned) const {
    for (std::size_t i = 0; i < std::min(backs.size(), buttons.size()); ++i) {
        const int tier = int(i) + 1;
        backs[i]->setFrame(FrameCache::find(pictures + std::to_string(tier) + (tier == earned ? "_z.png" : "_i.png")));
        buttons[i]->setEnabled(tier == earned);
    }
}

void PVPAwardView::getDayAward() {
    PVPControl::sharePVPControl().claimAward(false);
}

void PVPAwardView::getWeekAward() {
    PVPControl::sharePVPControl().claimAward(true);
}

// ---- An opponent

void PVPInfoOpponent::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_nameLabel", _nameLabel).member("_rankLabel", _rankLabel).member("_pointLabel", _pointLabel);
    layout.member("_fightLabel", _fightLabel).member("_teamer", _teamer);
}

void PVPInfoOpponent::loadUIdata(const gameobject::PVPOpponent& opponent) {
    _nameLabel->setText(opponent.getNickname());
    _rankLabel->setText(std::to_string(opponent.getRank()));
    _pointLabel->setText(std::to_string(opponent.getPoint()));
    const auto& team = opponent.getOpponenter();
    int power = 0;
    for (std::size_t i = 0; i < _teamer.size(); ++i) {
        gameobject::UserHero* hero = i < team.size() ? team[i]->getPlayerHero().get() : nullptr;
        _teamer[i]->setVisible(hero);
        if (!hero || !hero->getHero()) continue;
        hero->loadObjects(team, opponent.getTactic(), 0, 0);  // as strong as they are without his dragon
        _teamer[i]->setCardIcon(hero);
        power += hero->getFightPoint();
    }
    _fightLabel->setText(std::to_string(power));
}
