#include "Classes/widgets/EquipmentDetail.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/widgets/HeroLook.h"

using namespace gameobject;

namespace {

bool wears(const UserHero* hero, int equipment) {
    if (!hero) return false;
    const auto& worn = hero->getHeroEquipses();
    return std::any_of(worn.begin(), worn.end(), [equipment](const auto& piece) {
        return piece->getEquipment() && piece->getEquipment()->getEquipmentID() == equipment;
    });
}

void showBonus(Node& node, const List<EqProperty>& stats, bool lit) {
    constexpr Color light{120, 201, 186}, dark{146, 132, 146};
    constexpr int firstLine = 901, lines = 2;
    for (const auto& part : node.children()) part->setColor(lit ? light : dark);
    for (int i = 0; i < lines; ++i)
        if (auto* line = dynamic_cast<Label*>(node.childByTag(firstLine + i)))
            line->setText(i < int(stats.size()) ? statText(*stats[std::size_t(i)]) : "");
}

}  // namespace

void showStats(const Equipment& piece, Label& main, Label& other) {
    for (Label* label : {&main, &other}) label->setText("");
    for (const auto& stat : piece.getEqProperty())
        if (piece.mainStat() != 0)
            (stat->getPropertyType() == piece.mainStat() ? main : other).setText(statText(*stat));
}

void EquipmentDetail::bind(Binder& layout) {
    layout.member("_nameLabel", _nameLabel).member("_describe", _describe).member("_limitLevel", _limitLevel);
    layout.member("_attrLabelF", _attrLabelF).member("_attrLabelS", _attrLabelS).member("_suitname", _suitname);
    layout.member("_nodeSuit1", _nodeSuit1).member("_nodeSuit2", _nodeSuit2).member("_nodeSuit3", _nodeSuit3);
    layout.member("_eqCurrentIcon", _eqCurrentIcon).member("_iconname", _iconname).member("_eqSuitIcon", _eqSuitIcon);
}

void EquipmentDetail::load(const UserEquipment& piece, const UserHero* hero, Bonuses lit) {
    const Equipment* kind = piece.getEquipment().get();
    if (!kind) return;
    _eqCurrentIcon->setEqIcon(kind, true);
    _nameLabel->setText(kind->getName());
    _describe->setText(kind->getDescrible());
    _limitLevel->setText(format("玩家等级：LV %d", kind->getLevelLimit()));
    _limitLevel->setColor(kind->getLevelLimit() <= player().getLevel() ? Color{0, 255, 0} : Color{255, 0, 0});
    showStats(*kind, *_attrLabelF, *_attrLabelS);
    if (const Equipset* set = util::tables().getEquipSetByID(kind->getEquipmentID())) showSet(*set, hero, lit);
}

void EquipmentDetail::showSet(const Equipset& set, const UserHero* hero, Bonuses lit) {
    int worn = 0;
    for (const int id : set.getEquips()) {
        const auto member = util::tables().getEquipmentByID(id);
        const bool isWorn = wears(hero, id);
        worn += isWorn;
        const std::size_t place = member ? std::size_t(member->getEquipmentType()) - 1 : _iconname.size();
        if (place >= std::min(_iconname.size(), _eqSuitIcon.size())) continue;
        _iconname[place]->setText(member->getName());
        _eqSuitIcon[place]->setEqIcon(member.get(), false);
        _eqSuitIcon[place]->setVsibleLV(false);
        _eqSuitIcon[place]->setGray(!isWorn);
    }
    _suitname->setText(format("%s(%d/%d)", set.getName().c_str(), worn, int(set.getEquips().size())));
    const auto isLit = [=](int from, int next) {
        return worn >= from && (lit == Bonuses::reached || next == 0 || worn < next);
    };
    showBonus(*_nodeSuit1, set.getEqProperty2(), isLit(2, 4));
    showBonus(*_nodeSuit2, set.getEqProperty4(), isLit(4, 6));
    showBonus(*_nodeSuit3, set.getEqProperty6(), isLit(6, 0));
}
