/*
 * Shows a hero's talent and active skill with the price of their next levels, and sends the
 * upgrades. loaded sets _hero, and reload redraws the whole page from _hero and the player's
 * stock. An upgrade button leads to isMeetCondition, which checks the price, asks the player and
 * sends the command; raised then redraws and plays the effect. reset opens a SkillReset box that
 * reads hero and candidate back from this page, so drawn stores the candidate before it reloads
 * the box.
 */
#include "Classes/ui/skill/SkillUpdate.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/ui/main/HeroChoice.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/skill/LevelUpEffectView.h"
#include "Classes/ui/skill/SkillReset.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/GameSceneControl.h"

using control::SkillControl;
using gameobject::SkillDetail;

namespace {

constexpr const char* chooseHero = "请选择您所需要升级的上仙";
constexpr int heals = 0, atRandom = 1, byPlace = 2, everybody = 9;  // kinds and methods of skills

// Null above the highest level. The first number behind that may be asked for, but shows as if it couldn't.
constexpr int lastNumber = 11 * SkillDetail::levelStep;
const SkillDetail* nextLevel(const SkillDetail& skill) {
    // One level up is one step further: from 10 * levelStep this gives exactly lastNumber, which
    // is still looked up, while from 10 * levelStep + 1 it gives more and so null.
    const int number = skill.getSkillNO() + SkillDetail::levelStep;
    return number > lastNumber ? nullptr : util::tables().getSkillDetailByNumber(number);
}

bool reaches(const SkillDetail& skill, std::size_t place) {
    // Bit i of getSkillPos stands for place i: 5 is binary 101, so places 0 and 2 are hit. The
    // shift binds tighter than the &.
    if (skill.getSkillMethod() == byPlace) return skill.getSkillPos() >> place & 1;
    return skill.getSkillMethod() == atRandom && skill.getSkillAttactSum() == everybody;
}

}  // namespace

void SkillUpdate::bind(Binder& layout) {
    _header.bind(layout);
    layout.member("_gold", _gold).member("_zhenyuan", _zhenyuan);
    layout.member("_talentskillname", _talent.name).member("_talentskilldesc", _talent.desc);
    layout.member("_talentLv", _talent.level).member("_talentImage", _talent.image);
    layout.member("_talentGold", _talent.gold).member("_talentYuanShen", _talent.souls);
    layout.member("_activeskillname", _active.name).member("_activekilldesc", _active.desc);
    layout.member("_activeLv", _active.level).member("_activeImage", _active.image);
    layout.member("_activeGold", _active.gold).member("_activeYuanShen", _active.souls);
    layout.member("_body", _body)
        .member("_btnTalentUpdate", _btnTalentUpdate)
        .member("_btnActiveUpdate", _btnActiveUpdate);
    layout.member("_skillRandom", _skillRandom).member("_skillRandomNO", _skillRandomNO);
    layout.member("_skillRandomOccupation", _skillRandomOccupation)
        .member("_position", _position)
        .member("_places", _places);
    layout.handler("selectupGrade:", &SkillUpdate::selectupGrade)
        .handler("talentUpdate:", &SkillUpdate::talentUpdate)
        .handler("activeUpdate:", &SkillUpdate::activeUpdate);
}

void SkillUpdate::loaded(gameobject::UserHero* hero) {
    // The drawn skill belongs to one hero, so another hero drops it. Loading the same one keeps
    // it, and null leaves hero and candidate as they are.
    if (hero && hero != _hero.get()) _candidate = nullptr;
    if (hero) _hero = hero;
    reload();
}

void SkillUpdate::selectupGrade() {
    HeroChoice choice{.mode = EselectType::skill, .text = chooseHero};
    if (_hero) {
        choice.context = _hero->getCardID();
        choice.chosen = {choice.context};
    }
    inHome<&HomeScene::openHeroChooser>(choice);
}

// ---- What shows

void SkillUpdate::reload() {
    _gold->setText(std::to_string(player().getGold()));
    _zhenyuan->setText(std::to_string(player().getSoul()->getUserGoldSoul()));
    const SkillDetail *talent = skillOf(SkillControl::talent), *active = skillOf(SkillControl::active);
    _talent.show(talent);
    _active.show(active);
    _btnTalentUpdate->setEnabled(talent);
    _btnActiveUpdate->setEnabled(active);
    // What showTargets may turn on is hidden first, so that earlier targets don't stay when there
    // is no hero or no active skill.
    _skillRandom->setVisible(false);
    for (const auto& place : _position) place->setVisible(false);
    for (const auto& line : _places) line->setVisible(false);
    if (!_hero) return _header.clear();
    _header.show(*_hero);
    if (active) showTargets(*active);
}

void SkillUpdate::Place::show(const SkillDetail* skill) const {
    image->setVisible(skill);
    // Cleared before the test, so that a missing skill leaves no text of the last one.
    for (const auto& label : {name, desc, level, gold, souls}) label->setText("");
    if (!skill) return;
    name->setText(skill->getSkillName());
    desc->setText(skill->getSkillDesc());
    level->setText(std::to_string(skill->getLevel()));
    image->setFrameName(format("icon_spell_%d.png", skill->getSkillIMG()));
    const SkillDetail* next = nextLevel(*skill);
    const bool hasNext = next && next->getSkillNO() < lastNumber;
    gold->setText(hasNext ? std::to_string(next->getSkillGold()) : "已满级");
    souls->setText(hasNext ? std::to_string(next->getSkillSoul()) : "已满级");
}

// Either so many at random, or the places that are always hit.
void SkillUpdate::showTargets(const SkillDetail& skill) {
    const bool isHealing = skill.getSkillType() == heals;
    const int job = _hero->getHero()->getHeroOccupation();
    // A random skill with a sum of 9 reaches every place, so it is drawn as places and not as a
    // number.
    const bool isRandom = skill.getSkillMethod() == atRandom && skill.getSkillAttactSum() != everybody;
    _skillRandom->setVisible(isRandom);
    for (const auto& line : _places) line->setVisible(!isRandom);
    if (isRandom) {
        _skillRandom->setFrameName(isHealing ? "new_skill_random2.png" : "new_skill_random.png");
        showOccupation(*_skillRandomOccupation, job);
        _skillRandomNO->setText(format("x %d", skill.getSkillAttactSum()));
        return;
    }
    for (std::size_t i = 0; i < _position.size(); ++i) {
        _position[i]->setVisible(reaches(skill, i));
        _position[i]->setFrameName(isHealing ? "new_skill_treatment.png" : "new_skill_strike.png");
        // The sign is expected as the first child of the place; a place without one shows no
        // occupation.
        if (auto* sign = _position[i]->childAs<Sprite>(0)) showOccupation(*sign, job);
    }
}

// ---- Raising

const SkillDetail* SkillUpdate::skillOf(SkillControl::Skill which) const {
    if (!_hero) return nullptr;
    return (which == SkillControl::talent ? _hero->getTalentSkill() : _hero->getActiveSkill()).get();
}

void SkillUpdate::talentUpdate() {
    isMeetCondition(skillOf(SkillControl::talent), SkillControl::talent);
}

void SkillUpdate::activeUpdate() {
    isMeetCondition(skillOf(SkillControl::active), SkillControl::active);
}

void SkillUpdate::isMeetCondition(const SkillDetail* skill, SkillControl::Skill which) {
    // Null means that there is no hero or no such skill, which can also happen when agreed calls
    // back in here.
    if (!skill) return;
    const auto refuse = [](const std::string& reason) {
        Alert::create()->showAlert(ALERT_TYPE::ok, "对不起", reason, "");
    };
    const SkillDetail* next = nextLevel(*skill);
    if (!next) return refuse("当前技能已经满级");
    // The costs stand in the next level's record, not in the present one's. The first shortage
    // ends the check, and having exactly the amount is enough.
    const int gold = next->getSkillGold(), crystals = next->getSkillTreasure(), souls = next->getSkillSoul();
    if (player().getGold() < gold) return refuse(format("金币不足，需消耗金币%d", gold));
    if (player().getTreasure() < crystals) return refuse(format("水晶不足，需消耗水晶%d", crystals));
    if (player().getSoul()->getUserGoldSoul() < souls) return refuse(format("真元不足，需消真元%d", souls));
    std::string price = format("升级将需消金币%d,真元%d", gold, souls);
    if (crystals > 0) price += format(",水晶%d", crystals);
    // The skill may have risen since he was asked, and cost more now.
    const auto agreed = [this, skill, which] {
        // The captured pointer serves only for comparison. If the page now has another skill, the
        // check starts over with that one, so the player isn't charged a price he hasn't seen;
        // with none it simply ends.
        const SkillDetail* now = skillOf(which);
        if (now != skill) return isMeetCondition(now, which);
        SkillControl::shareSkillControl().send("skill.upgrade", {{"cardId", _hero->getCardID()}, {"skillId", which}});
    };
    Alert::create()->showAlert(ALERT_TYPE::okCancel, "升级消耗确认", price, "", {this, agreed});
}

void SkillUpdate::raised(const gameobject::UserHero& card, const SkillDetail& skill) {
    reload();
    // The reload above happens for whichever hero was raised; the effect is kept for the one on
    // the page, and skipped while the page closes.
    if (&card != _hero.get() || isClosing()) return;
    // The card must already carry the raised skill: with its old talent number, a raised talent
    // would play the active skill's sequence.
    const bool isTalent = skill.getSkillNO() == card.getTalentSkillNO();
    runSequence(this, isTalent ? "talent" : "active");
    GameSceneControl::getInstance().playEffect("levelup.mp3");
    // A second raise while the effect is still open changes its contents instead of opening
    // another box on top.
    if (const auto open = _effect.lock()) return open->onInit(skill);
    _effect = PopUp::open<LevelUpEffectView>("LevelUpEffectView.ccbi", [&](auto& effect) { effect.onInit(skill); });
}

// ---- Another active skill

void SkillUpdate::reset() {
    if (_hero) _reset = PopUp::open<SkillReset>("skillreset.ccbi", [this](auto& box) { box.loadUserHero(this); });
}

void SkillUpdate::drawn(const gameobject::UserHero& card, const SkillDetail* skill) {
    if (&card != _hero.get()) return;
    if (skill) _candidate = skill;
    if (const auto box = _reset.lock()) box->reload();
    reload();
}
