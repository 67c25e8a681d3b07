// Teams, formations and what they add to the cards.
#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/User.h"

namespace gameobject {

namespace {

template <class Slots>
bool linkTeam(const User& user, const Slots& slots, List<UserHero>& members) {
    members.clear();
    for (const int id : slots) {
        if (id == 0) break;
        UserHero* card = user.getUserHeroByID(id);
        if (!card) return false;
        members.push_back(card);
    }
    return true;
}

// Unlike for the player's own cards, two partners of one name stand for two.
bool isCompleteForEnemies(const Group& group, const UserHero& card, const List<UserHero>& cards) {
    std::size_t pairs = 0;
    for (const std::string& name : group.getMatchCard()) {
        pairs += std::size_t(std::count_if(cards.begin(), cards.end(), [&](const Ref<UserHero>& other) {
            return other->getCardID() != card.getCardID() && other->getHero() &&
                   other->getHero()->getHeroName() == name;
        }));
    }
    return pairs == group.getMatchCard().size();
}

}  // namespace

bool User::loadObjects() {
    UserHero* captain = getUserHeroByID(_HeroCaptain);
    if (!captain) return false;
    _CaptainObj = captain;
    if (!linkTeam(*this, _FighterMemberscardID, _FighterMembers)) return false;
    if (!linkTeam(*this, _DefendMemberscardID, _DefendMembers)) return false;
    if (_DefendMembers.empty()) {
        _DefendMembers = _FighterMembers;
        _DefendMembers.insert(_DefendMembers.begin(), _CaptainObj);
    }
    for (const auto& card : _UserHeros) {
        card->loadHeroGrid(*this);
        card->loadHeroEquipment(*this);
        card->loadObjects(*this);
    }
    return true;
}

bool User::isFightMember(int cardID) const {
    return std::any_of(_FighterMembers.begin(), _FighterMembers.end(),
                       [&](const Ref<UserHero>& member) { return member->getCardID() == cardID; });
}

void User::calculateExtProperty() {
    for (const auto& card : _UserHeros) card->loadObjects(*this);
}

const Tactics* User::activeFormation() const {
    const auto found = std::find_if(_LearnedTacticses.begin(), _LearnedTacticses.end(),
                                    [this](const Ref<Tactics>& one) { return one->getID() == _ActiveTactics; });
    return found == _LearnedTacticses.end() ? nullptr : found->get();
}

void User::calGroupProperty(const List<UserHero>& cards) const {
    const Tactics* formation = activeFormation();
    for (const auto& card : cards) {
        const Hero* hero = card->getHero().get();
        if (!hero) continue;
        // The lowest element doesn't count.
        if (formation && (hero->getHeroAttr() & formation->getAttr()) > 1) card->addPercents(*formation);
        const auto complete = [&](const Group& group) { return isCompleteForEnemies(group, *card, cards); };
        for (const Group* group : completeGroups(*hero, complete)) card->addPercents(*group);
    }
}

void User::setOrAddTactics(int value) {
    mapTactics[value % Tactics::levelStep] = value;
}

void User::loadLearnedTacticses() {
    const auto& rows = util::tables().getTacticses();
    _LearnedTacticses.clear();
    for (std::size_t first = 0; first < rows.size(); first += Tactics::topLevel) {
        const std::size_t end = std::min(first + Tactics::topLevel, rows.size());
        const auto learned = mapTactics.find(rows[first]->getNomber() % Tactics::levelStep);
        const int level = learned == mapTactics.end() ? 0 : learned->second / Tactics::levelStep;
        const bool known = level >= 1 && first + std::size_t(level) <= end;
        _LearnedTacticses.push_back(copyOf(*rows[known ? first + std::size_t(level) - 1 : first]));
        _LearnedTacticses.back()->setLearn(known);
    }
}

}  // namespace gameobject
