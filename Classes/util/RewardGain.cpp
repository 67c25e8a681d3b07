#include "Classes/util/RewardGain.h"

#include "Classes/data/DataManager.h"
#include "Classes/util/ConfigDatabase.h"
#include "Classes/util/Sum.h"

using namespace gameobject;

namespace util {

namespace {

std::string counted(const std::string& name, int count) {
    return name + "x" + std::to_string(count);
}

std::string quoted(const std::string& name) {
    return "【" + name + "】";
}

// Adds to the stack that the player has, or begins one. The getters answer the record that the stack is of, and its id.
template <class Stack, class What>
void addToStack(List<Stack>& stacks, const Ref<const What>& (Stack::*what)() const,
                void (Stack::*setWhat)(Ref<const What>), const int& (What::*id)() const, const What* added, int count) {
    for (const auto& stack : stacks) {
        const Ref<const What>& own = (*stack.*what)();
        if (own && (*own.*id)() == (added->*id)()) return stack->setCount(sum(stack->getCount(), count));
    }
    stacks.push_back(Stack::create());
    (*stacks.back().*setWhat)(added);
    stacks.back()->setCount(count);
}

std::string addEquipment(User& user, const RewardItem& reward) {
    const auto piece = ConfigDatabase::shareConfigDatabase().getEquipmentByID(reward.getHeroId());
    if (!piece) return {};
    const auto owned = UserEquipment::create();
    owned->setEquipmentCardID(reward.getCardId());
    owned->setEquipment(piece);
    user.getUserEquipments().push_back(owned);
    return counted(quoted(piece->getName()), 1);
}

}  // namespace

std::string addHeroCard(int heroId, int cardId) {
    const auto card = UserHero::create();
    card->setHeroID(heroId);
    card->setCardID(cardId);
    card->setHeroLevel(1);
    if (!card->loadObjects()) return {};
    DataManager::shareDataManager().getUser()->getUserHeros().push_back(card);
    return counted(quoted(card->getHero()->getHeroName()), 1);
}

std::string addReward(const RewardItem& reward) {
    const auto& database = ConfigDatabase::shareConfigDatabase();
    const Item* item = database.getItemByID(reward.getID());
    if (!item) return {};
    User& user = *DataManager::shareDataManager().getUser();
    const int count = reward.getNum();
    const auto sum = [count](int owned) { return util::sum(owned, count); };
    const std::string text = counted(item->getTitle(), count);

    switch (item->getType()) {
        case Item::Gold:
            user.setGold(sum(user.getGold()));
            return counted("金币", count);
        case Item::HeroCard:
        case Item::RareHeroCard:
        case Item::EpicHeroCard:
        case Item::AnyHeroCard:
            return addHeroCard(reward.getHeroId(), reward.getCardId());
        case Item::AttrReset:
            user.setattrReset(sum(user.getattrReset()));
            return text;
        case Item::AttrChange:
            user.setattrChange(sum(user.getattrChange()));
            return text;
        case Item::SkillReset:
            user.setskillReset(sum(user.getskillReset()));
            return text;
        case Item::UpgradeSouls:
            user.getSoul()->setUserUpgradeSoul(sum(user.getSoul()->getUserUpgradeSoul()));
            return counted("元神", count);
        case Item::GoldSouls:
            user.getSoul()->setUserGoldSoul(sum(user.getSoul()->getUserGoldSoul()));
            return counted("真元", count);
        case Item::Stamina:
            user.setManual(std::min(sum(user.getManual()), user.getMaxManual()));
            return counted(item->getTitle(), 1) + ",体力已补满";
        case Item::Crystals:
            user.setTreasure(sum(user.getTreasure()));
            return text;
        case Item::LeaderShips:
            user.setLeaderShips(sum(user.getLeaderShips()));
            return text;
        case Item::Cause:
            user.setCause(sum(user.getCause()));
            return text;
        case Item::EquipmentPiece:
            return addEquipment(user, reward);
        case Item::HeroSouls: {
            const Hero* hero = database.getHeroByID(item->getExt());
            if (!hero) return {};
            addToStack(user.getSoul()->getCardSouls(), &CardSoul::getCard, &CardSoul::setCard, &Hero::getHeroID, hero,
                       count);
            return counted(quoted(item->getTitle()), count);
        }
        case Item::Fragments: {
            const Debris* debris = database.getEquipDebrisByID(item->getExt());
            if (!debris) return {};
            addToStack(user.getUserEquipDebrises(), &DebrisItem::getDebris, &DebrisItem::setDebris,
                       &Debris::getDebrisID, debris, count);
            return counted(quoted(debris->getDebrisName()), count);
        }
        default:
            return {};
    }
}

}  // namespace util
