#include "Classes/ui/card/HeroInfoList.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/widgets/LineUp.h"

using gameobject::Group;
using gameobject::UserHero;

namespace {

constexpr Color quiet{148, 154, 136}, lit{43, 232, 44}, fights{232, 147, 36};

// Who fights beside the hero; nobody when he doesn't fight himself.
gameobject::List<UserHero> comradesOf(const UserHero& hero) {
    auto team = lineup::heroes();
    const auto self =
        std::find_if(team.begin(), team.end(), [&](const auto& each) { return each->getCardID() == hero.getCardID(); });
    if (self == team.end()) return {};
    team.erase(self);
    return team;
}

bool isAmong(const gameobject::List<UserHero>& comrades, const std::string& name) {
    return std::any_of(comrades.begin(), comrades.end(),
                       [&](const auto& comrade) { return comrade->getHero()->getHeroName() == name; });
}

std::size_t presentOf(const Group& group, const gameobject::List<UserHero>& comrades) {
    const auto& partners = group.getMatchCard();
    return std::size_t(std::count_if(partners.begin(), partners.end(),
                                     [&](const std::string& name) { return isAmong(comrades, name); }));
}

}  // namespace

void HeroInfoList::onLoaded() {
    RecordList::onLoaded();
    table()->setBouncing(false);
    table()->setTouchPriority(order::grid, false);  // a swipe over it still turns to the next hero
}

// Each combination once, with those forms of the partners that fight beside the hero.
void HeroInfoList::listreload(UserHero* hero) {
    gameobject::List<HeroGroup> groups;
    const auto comrades = comradesOf(*hero);
    for (const int id : hero->getHero()->getHeroGroups()) {
        const Group* group = util::tables().getGroupByID(id);
        if (!group) continue;
        const auto same = std::find_if(groups.begin(), groups.end(),
                                       [&](const auto& other) { return other->group.getName() == group->getName(); });
        if (same == groups.end())
            groups.push_back(make<HeroGroup>(*group, hero));
        else if (presentOf(*group, comrades) > presentOf((*same)->group, comrades))
            *same = make<HeroGroup>(*group, hero);
    }
    show<HeroInfoItemCell>(groups);
}

// There is room above the first row.
Size HeroInfoList::rowSizeAt(ListView* list, int index) {
    constexpr float margin = 18;
    const Size size = rowSize(list);
    return {size.width, size.height + (index == 0 ? margin : 0)};
}

void HeroInfoItemCell::bind(Binder& layout) {
    layout.member("_groupName", _groupName).member("_labelDesc", _labelDesc);
    layout.member("_name", _name).member("_head", _head).member("_labelAdd", _labelAdd);
}

void HeroInfoItemCell::onInit(HeroGroup* entry) {
    const Group& group = entry->group;
    _groupName->setText(group.getName());
    _labelDesc->setText(group.getDesc());

    const auto comrades = comradesOf(*entry->hero);
    const auto& partners = group.getMatchCard();
    std::size_t present = 0;
    for (std::size_t i = 0; i < _head.size(); ++i) {
        const bool isPartner = i < partners.size();
        _head[i]->setVisible(isPartner);
        _name[i]->setText(isPartner ? partners[i] : "");
        if (!isPartner) continue;
        const bool isThere = isAmong(comrades, partners[i]);
        present += isThere;
        _name[i]->setColor(isThere ? fights : lit);
        const auto* hero = util::tables().getHeroByName(partners[i]);
        if (hero) _head[i]->setGroupHero(hero);
        _head[i]->setGray(!isThere);
    }
    showGains(group, present > 0 && present == partners.size());
}

// The first gain stands in the second place, the next one before it; there is room for no more.
void HeroInfoItemCell::showGains(const Group& group, bool isComplete) {
    const std::pair<const char*, int> gains[] = {
        {"攻击", group.getAddAtk()},   {"防御", group.getAddDfs()},       {"法防", group.getAddMDfs()},
        {"暴击", group.getaddCrit()},  {"韧性", group.getAddToughness()}, {"命中", group.getAddExact()},
        {"闪避", group.getaddDodge()}, {"HP", group.getaddHp()},
    };
    for (const auto& label : _labelAdd) {
        label->setVisible(false);
        label->setColor(isComplete ? lit : quiet);
    }
    std::size_t place = 2;
    for (const auto& [word, percent] : gains) {
        if (percent < 1 || place == 0 || place > _labelAdd.size()) continue;
        const auto& label = _labelAdd[--place];
        label->setText(format("%s＋%d%%", word, percent));
        label->setVisible(true);
    }
}
