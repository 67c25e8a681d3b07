/*
 * Fills a popup with a skill's icon, name and level, and closes it when its sequence ends.
 */
#include "Classes/ui/skill/LevelUpEffectView.h"

void LevelUpEffectView::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_skillSprite", _skillSprite).member("_name", _name).member("_level", _level);
}

void LevelUpEffectView::onEnter() {
    PopUp::onEnter();
    // Without a sequence player the popup stays until something else closes it.
    if (SequencePlayer* player = SequencePlayer::of(this)) player->onEnd({this, &LevelUpEffectView::close});
}

void LevelUpEffectView::onInit(const gameobject::SkillDetail& skill) {
    _skillSprite->setFrameName(format("icon_spell_%d.png", skill.getSkillIMG()));
    _name->setText(skill.getSkillName());
    _level->setText(std::to_string(skill.getLevel()));
}
