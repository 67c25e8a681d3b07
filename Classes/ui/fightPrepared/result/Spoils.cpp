#include "Classes/ui/fightPrepared/result/Spoils.h"

#include "Classes/data/DataManager.h"
#include "Classes/data/UserItems.h"

namespace {

// Spoils that stand in the list as a number or a text.
constexpr struct {
    const char* key;
    Spoils::Kind kind;
} amountKeys[] = {
    {"gold", Spoils::Kind::gold},    {"treasure", Spoils::Kind::crystals},    {"exp", Spoils::Kind::exp},
    {"point", Spoils::Kind::points}, {"dropIntensive", Spoils::Kind::stones},
};

std::optional<std::string> textOf(const util::ReplyList::Value& value) {
    if (const auto* text = std::get_if<std::string>(&value)) return *text;
    if (const int* number = std::get_if<int>(&value)) return std::to_string(*number);
    return std::nullopt;
}

}  // namespace

Spoils::Spoils(const util::ReplyList& rewards) {
    for (const auto& entry : rewards.entries()) {
        const auto amount = std::find_if(std::begin(amountKeys), std::end(amountKeys),
                                         [&](const auto& each) { return entry.key == each.key; });
        for (const auto& value : entry.values) {
            if (const auto* thing = std::get_if<Ref<Object>>(&value))
                addIcon(thing->get());
            else if (const auto text = textOf(value); text && amount != std::end(amountKeys))
                amounts.push_back({amount->kind, *text});
        }
    }
}

void Spoils::addSouls(const gameobject::Soul& souls) {
    if (const int count = souls.getUserUpgradeSoul()) amounts.push_back({Kind::upgradeSouls, std::to_string(count)});
    if (const int count = souls.getUserGoldSoul()) amounts.push_back({Kind::goldSouls, std::to_string(count)});
    for (const auto& soul : souls.getCardSouls()) addIcon(soul.get());
}

void Spoils::addIcon(Object* thing) {
    if (const auto* souls = dynamic_cast<gameobject::Soul*>(thing)) return addSouls(*souls);
    const auto icon = HeroCardIconItem::fromLayout();
    if (!icon) return;
    if (auto* card = dynamic_cast<gameobject::UserHero*>(thing))
        icon->setCardIcon(card);
    else if (const auto* soul = dynamic_cast<gameobject::CardSoul*>(thing))
        icon->setCardSoulIcon(soul, true);
    else if (const auto* piece = dynamic_cast<gameobject::UserEquipment*>(thing))
        icon->setEqIcon(piece->getEquipment().get(), true);
    else if (const auto* fragments = dynamic_cast<gameobject::DebrisItem*>(thing))
        icon->setDebrisIcon(fragments, true);
    else
        return;
    icons.push_back(icon);
}

void takeBossLevel(const util::ReplyList& rewards) {
    const auto& boss = player().getWelkinData();
    if (const auto level = rewards.integer("bossLevel"); level && boss) boss->setBossLV(*level);
}

void IconGrid::fill(Node& layer, const std::vector<Ref<HeroCardIconItem>>& icons) const {
    constexpr int rows = 2;
    const int count = int(icons.size());
    const bool few = count <= 6;
    const int across = few ? 3 : 4;
    const Vec2 first = few ? three : four;
    const float step = few ? threeStep : fourStep;
    for (int i = 0; i < count; ++i) {
        icons[std::size_t(i)]->setPosition(first.x + step * float(i % across), first.y - rowStep * float(i / across));
        layer.add(icons[std::size_t(i)]);
    }
    const float freeColumns = float(std::max(across - count, 0)), freeRows = float(count <= across ? rows - 1 : 0);
    layer.setPosition(layer.position() + Vec2{step * freeColumns / 2, -rowStep * freeRows / 2});
}
