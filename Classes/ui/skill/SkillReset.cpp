/*
 * Sets a hero's active skill beside the drawn one and sends the command to draw again or to
 * replace. Hero and candidate are read from the SkillUpdate page through _page at each use, so
 * loadUserHero has to come first, and reload has to follow when the page's candidate changes.
 */
#include "Classes/ui/skill/SkillReset.h"

#include "Classes/ui/skill/SkillUpdate.h"
#include "Classes/widgets/Alert.h"

using control::SkillControl;

void SkillReset::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_currentName", _current.name).member("_currentDesc", _current.desc);
    layout.member("_currentImage", _current.image).member("_activeLv", _current.level);
    layout.member("_resetName", _drawn.name).member("_resetDesc", _drawn.desc);
    layout.member("_resetImage", _drawn.image).member("_resetLv", _drawn.level);
    layout.member("_leftValue", _leftValue).member("_btnReplace", _btnReplace);
    layout.handler("reset:", &SkillReset::reset).handler("replace:", &SkillReset::replace);
}

void SkillReset::loadUserHero(SkillUpdate* page) {
    _page = page;
    reload();
}

void SkillReset::reload() {
    const auto page = _page.lock();
    if (!page || !page->hero()) return;
    _current.show(page->hero()->getActiveSkill().get());
    _drawn.show(page->candidate());
    _btnReplace->setEnabled(page->candidate());
    _leftValue->setText(std::to_string(player().getskillReset()));
}

void SkillReset::Place::show(const gameobject::SkillDetail* skill) const {
    name->setText(skill ? skill->getSkillName() : "");
    desc->setText(skill ? skill->getSkillDesc() : "");
    level->setText(skill ? std::to_string(skill->getLevel()) : "");
    image->setFrameName(skill ? format("icon_spell_%d.png", skill->getSkillIMG()) : "head_di.png");
}

void SkillReset::reset() {
    send("skill.reset");
}

void SkillReset::replace() {
    const auto page = _page.lock();
    if (!page || !page->candidate()) return;
    // Only a loss of level needs a confirmation: a drawn level 5 against 5 is sent at once, 3
    // against 5 asks first.
    if (page->candidate()->getLevel() >= page->hero()->getActiveSkill()->getLevel()) return send("skill.replace");
    Alert::create()->showAlert(ALERT_TYPE::okCancel, "低等级技能替换高等级技能", "确定要替换吗", "",
                               {this, [this] { send("skill.replace"); }});
}

void SkillReset::send(const char* command) {
    // The question may be answered after the page has gone, so the page is locked anew and nothing
    // is sent without it.
    if (const auto page = _page.lock())
        SkillControl::shareSkillControl().send(
            command, {{"cardId", page->hero()->getCardID()}, {"skillId", int(SkillControl::active)}});
}
