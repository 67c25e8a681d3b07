#include "Classes/ui/card/HeroCardList.h"

#include <tuple>

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/object/Rules.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"

using gameobject::UserHero;

namespace {

using Choosing = ChoiceList::Choosing;

struct Purpose {
    Choosing choosing = Choosing::nothing;
    bool leastFirst = false;  // and excluded cards aren't listed
    bool marksTeams = false;
    const char* text = nullptr;  // in the bottom bar after each tap
    bool opens = false;          // a tap leads to the hero's page
};

Purpose purposeOf(EselectType mode) {
    using enum EselectType;
    using enum ChoiceList::Choosing;
    switch (mode) {
        case update:
        case evolve:
        case mainInfo:
            return {one, false, true, "请选择您的上仙"};
        case exchange:
            return {one, false, true, "请选择您的多余紫卡"};
        case skill:
        case destiny:
        case equipment:
            return {one, false, true};
        case captain:
            return {one};
        case members:
        case defenders:
            return {several};
        case updateMaterials:
        case sale:
            return {several, true};
        case evolveAtOnce:
            return {.opens = true};
        case browse:
        case browseAll:
            break;
    }
    return {};
}

int leadershipsOf(const UserHero& hero) {
    return hero.getHero()->getHeroLeaderships();
}

bool isGone(int cardID) {
    return !player().getUserHeroByID(cardID);
}

bool has(const HeroChoice::Cards& cards, int cardID) {
    return std::find(cards.begin(), cards.end(), cardID) != cards.end();
}

}  // namespace

void HeroCardList::open(const HeroChoice& choice) {
    const bool isAnother = choice.mode != _choice.mode;
    _choice = choice;
    setTag(int(choice.mode));  // so that others can tell what is being chosen
    onChange(this, &HeroCardList::makeBottomInfo);
    Ids chosen = choice.chosen;
    std::erase_if(chosen, isGone);
    choose<HeroCardItemCell>(getHeroCardList(), &UserHero::getCardID,
                             {.choosing = purposeOf(choice.mode).choosing,
                              .maximum = choice.maximum,
                              .chosen = std::move(chosen),
                              .allowed = [this](int card) { return isAllowed(card); }});
    if (isAnother && table()) table()->reload();  // begins at the top
}

// The list may have opened while the server was still busy with some cards.
void HeroCardList::cardsChanged() {
    Ids left = chosen();
    std::erase_if(left, isGone);
    show<HeroCardItemCell>(getHeroCardList());
    if (left != chosen()) setChosen(std::move(left));
    makeBottomInfo();
}

// ---- Which cards, and in which order

HeroCardList::Heros HeroCardList::getHeroCardList() const {
    Heros cards = player().getUserHeros();
    if (purposeOf(_choice.mode).leastFirst)
        std::erase_if(cards, [&](const auto& card) { return has(_choice.excluded, card->getCardID()); });
    sortHeroCardList(cards, _choice.mode);
    return cards;
}

void HeroCardList::sortHeroCardList(Heros& cards, EselectType mode) {
    const bool leastFirst = purposeOf(mode).leastFirst;
    const int captain = player().getCaptainObj() ? player().getCaptainObj()->getCardID() : 0;
    // Cards that are only good as food, the best of them first.
    const auto foodRank = [](int hero) { return hero >= 239 && hero <= 241 ? 239 - hero - 1 : 0; };
    const auto keyOf = [&](const UserHero& card) {
        const int sign = leastFirst ? 1 : -1, id = card.getCardID();
        const int place = leastFirst ? 0 : id == captain ? 0 : player().isFightMember(id) ? 1 : 2;
        const int food = mode == EselectType::updateMaterials ? foodRank(card.getHeroID()) : 0;
        return std::tuple(place, sign * card.getHero()->getHeroQuality(), sign * card.getHeroLevel(),
                          sign * card.getFightPoint(), food);
    };
    std::vector<std::pair<decltype(keyOf(*cards.front())), Ref<UserHero>>> keyed;
    for (auto& card : cards) keyed.emplace_back(keyOf(*card), card);
    std::stable_sort(keyed.begin(), keyed.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    for (std::size_t i = 0; i < cards.size(); ++i) cards[i] = std::move(keyed[i].second);
}

// ---- Choosing

bool HeroCardList::isAllowed(int cardID) const {
    if (has(_choice.excluded, cardID)) return false;
    const bool isTeam = _choice.mode == EselectType::members || _choice.mode == EselectType::defenders;
    const UserHero* hero = player().getUserHeroByID(cardID);
    return !isTeam || (hero && leaderships() + leadershipsOf(*hero) <= player().getLeaderShips());
}

Ref<ListRow> HeroCardList::rowAt(ListView* list, int index) {
    const auto row = ChoiceList::rowAt(list, index);
    if (auto* cell = dynamic_cast<HeroCardItemCell*>(row.get()))
        cell->setBattleStatus(purposeOf(_choice.mode).marksTeams && has(inTeams(), cell->record()->getCardID()));
    return row;
}

void HeroCardList::rowTouched(ListView* list, ListRow* row) {
    auto* cell = dynamic_cast<HeroCardItemCell*>(row);
    if (!cell) return;
    if (!purposeOf(_choice.mode).opens) return ChoiceList::rowTouched(list, row);
    if (HomeScene* home = HomeScene::getInstance()) home->openJinHua(Ref<UserHero>(cell->record()).get());
}

HeroCardList::Heros HeroCardList::selection() const {
    Heros cards;
    for (const int id : chosen())
        if (UserHero* card = player().getUserHeroByID(id)) cards.emplace_back(card);
    return cards;
}

int HeroCardList::leaderships() const {
    const auto& captain = player().getCaptainObj();
    int sum = _choice.mode == EselectType::members && captain ? leadershipsOf(*captain) : 0;
    for (const auto& card : selection()) sum += leadershipsOf(*card);
    return sum;
}

HeroChoice::Cards HeroCardList::inTeams() {
    HeroChoice::Cards cards;
    for (const auto* team : {&player().getDefendMembers(), &player().getFighterMembers()})
        for (const auto& member : *team) cards.push_back(member->getCardID());
    if (const auto& captain = player().getCaptainObj()) cards.push_back(captain->getCardID());
    return cards;
}

int HeroCardList::salePrice() const {
    int sum = 0;
    for (const auto& card : selection()) sum += salePrice(*card);
    return sum;
}

int HeroCardList::salePrice(const UserHero& card) {
    const gameobject::Hero& hero = *card.getHero();
    if (hero.getHeroRefineExp() > 0) return hero.getHeroRefineExp();
    const auto& levels = util::tables().getExps();
    if (levels.empty()) return rules::cardSale(0);
    const Exp& row = *levels[std::size_t(std::clamp(card.getHeroLevel(), 1, int(levels.size())) - 1)];
    return rules::cardSale(row.total(hero.getHeroQuality()));
}

void HeroCardList::makeBottomInfo() {
    const auto tell = [](const std::string& text) { MainMenuLayer::getInstance().bottomDescriptionText(text); };
    switch (_choice.mode) {
        case EselectType::members:
        case EselectType::defenders:
            return tell(format("领导力:%d/%d", leaderships(), player().getLeaderShips()));
        case EselectType::updateMaterials:
            return tell(format("当前选择材料数量:%d", int(chosen().size())));
        case EselectType::sale:
            return tell(format("出售数量:%d    获得游戏币:%d", int(chosen().size()), salePrice()));
        default:
            if (const char* text = purposeOf(_choice.mode).text) tell(text);
    }
}
