#include "Classes/ui/card/HeroCardItemCell.h"

#include "Classes/widgets/HeroLook.h"

void HeroCardItemCell::bind(Binder& layout) {
    layout.member("_icon", _icon).member("_namelabel", _namelabel).member("_hplabel", _hplabel);
    layout.member("_attacklabel", _attacklabel).member("_leader", _leader).member("_nature", _nature);
    layout.member("_back", _back).member("_select_layer", _select_layer).member("_select_sel", _select_sel);
    layout.member("_select_noend", _select_noend).member("_select_battle", _select_battle);
}

void HeroCardItemCell::onInit(gameobject::UserHero* hero) {
    _icon->setCardIcon(hero);
    _namelabel->setText(hero->getHero()->getHeroName());
    _namelabel->setColor(qualityLook(hero->getHero()->getHeroQuality()).name);
    _hplabel->setText(std::to_string(hero->getHpFinal()));
    _attacklabel->setText(std::to_string(hero->getAttackFinal()));
    _leader->setText(std::to_string(hero->getHero()->getHeroLeaderships()));
    showElement(*_nature, hero->getAttr());
}

void HeroCardItemCell::setStatus(SELECT_STATUS status) {
    _select_layer->setVisible(status != SELECT_STATUS::plain);
    _select_sel->setVisible(status == SELECT_STATUS::selected);
    _select_noend->setVisible(status == SELECT_STATUS::notSelectable);
    _back->setFrameName(status == SELECT_STATUS::selected        ? "tag_heros_bg_seleted.png"
                        : status == SELECT_STATUS::notSelectable ? "tag_heros_bg_notSelecte.png"
                                                                 : "tag_heros_bg_empty.png");
}
