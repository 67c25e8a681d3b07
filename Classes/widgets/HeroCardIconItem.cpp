#include "Classes/widgets/HeroCardIconItem.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/widgets/EquipmentInfoAlert.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/Order.h"

// Where the pictures of one kind are: their names with a number, the sheets that may hold them, and the number of the
// neutral one.
struct HeroCardIconItem::Pictures {
    const char* prefix;
    std::vector<std::string> sheets;
    int neutral;

    std::string name(int id) const { return prefix + std::to_string(id) + ".png"; }
    std::string find(int id) const {
        for (const std::string& sheet : sheets) {
            FrameCache::holdSheet(sheet);
            if (FrameCache::has(name(id))) return name(id);
        }
        return name(neutral);
    }
};
const HeroCardIconItem::Pictures HeroCardIconItem::heads{"head_", {"icon_head1.plist", "icon_head2.plist"}, 101},
    HeroCardIconItem::equipment{"equipment_icon_", {"equipmenticons.plist"}, 1001},
    HeroCardIconItem::debris{"debrisIcon_", {"debrisIcons.plist"}, 1001},
    HeroCardIconItem::souls{"soul_icon_", {"herosoulicons.plist"}, 1001},
    HeroCardIconItem::goods{"icon_store_", {"store_icon.plist"}, 1},
    HeroCardIconItem::upperFrames{"public_headline_up_", {"general1.plist"}, 1},
    HeroCardIconItem::lowerFrames{"public_headline_down_", {"general1.plist"}, 1},
    HeroCardIconItem::occupations{"hero_occupation_", {"general1.plist"}, 0};

namespace {

template <class... N>
void show(bool visible, const N&... nodes) {
    for (Node* node : {static_cast<Node*>(nodes.get())...})
        if (node) node->setVisible(visible);
}

void write(const Ref<Label>& label, const char* before, int number) {
    if (label) label->setText(before + std::to_string(number));
}

}  // namespace

std::string HeroCardIconItem::goodsPicture(int picture) {
    return goods.find(picture);
}

Ref<HeroCardIconItem> HeroCardIconItem::fromLayout() {
    return util::Tool::openCCBAs<HeroCardIconItem>("HeroCardIconItem2.ccbi");
}

void HeroCardIconItem::bind(Binder& layout) {
    layout.member("_level", _level)
        .member("_count", _count)
        .member("_quality1", _quality1)
        .member("_quality2", _quality2)
        .member("_cardIcon", _cardIcon)
        .member("_diSprite", _diSprite)
        .member("_lv_bg", _lv_bg)
        .member("_lv", _lv)
        .member("_layer", _layer)
        .member("_occupationSprite", _occupationSprite);
}

void HeroCardIconItem::onEnter() {
    Layer::onEnter();
    setTouchPriority(order::icon, true);
    setTouchEnabled(true);
}

// Whatever an icon showed before, what it shows now begins here.
void HeroCardIconItem::reset() {
    _hero = nullptr;
    _friend = nullptr;
    _UserEquipment = nullptr;
    _EquipUserHero = nullptr;
    show(true, _level, _lv, _lv_bg, _occupationSprite);
    show(false, _count);
    setGray(false);
}

void HeroCardIconItem::setPicture(Sprite* sprite, const Pictures& pictures, int id) {
    if (sprite) sprite->setFrameName(pictures.find(id));
}

void HeroCardIconItem::setQuality(int quality) {
    setPicture(_quality1.get(), upperFrames, quality);
    setPicture(_quality2.get(), lowerFrames, quality);
}

void HeroCardIconItem::setHero(const gameobject::Hero* hero) {
    setPicture(_cardIcon.get(), heads, hero ? hero->getHeroIMGID() : heads.neutral);
    setQuality(hero ? hero->getHeroQuality() : plainQuality);
    setPicture(_occupationSprite.get(), occupations, hero ? hero->getHeroOccupation() : occupations.neutral);
}

void HeroCardIconItem::setEquipment(const gameobject::Equipment* piece) {
    show(false, _occupationSprite);
    setQuality(piece ? piece->getQuality() : plainQuality);
    setPicture(_cardIcon.get(), equipment, piece ? piece->getResource() : equipment.neutral);
    write(_level, "", piece ? piece->getLevel() : 0);
}

void HeroCardIconItem::setCardIcon(gameobject::UserHero* hero) {
    if (!hero) return;
    reset();
    _hero = hero;
    write(_level, "", hero->getHeroLevel());
    setHero(hero->getHero().get());
}

void HeroCardIconItem::setCardIcon(const gameobject::Hero* hero, int level) {
    if (!hero) return;
    reset();
    _hero = gameobject::UserHero::create();
    _hero->setHeroID(hero->getHeroID());
    _hero->setHeroLevel(level);
    _hero->loadObjects();
    write(_level, "", level);
    setHero(hero);
}

void HeroCardIconItem::setCardIcon(const gameobject::PVPOpponent* opponent) {
    if (!opponent) return;
    reset();
    const auto& team = opponent->getOpponenter();
    for (const auto& member : team)
        if (const auto& card = member->getPlayerHero())
            card->loadObjects(team, opponent->getTactic(), opponent->getSprite_id(), opponent->getSprite_level());
    const Ref<gameobject::UserHero> first = team.empty() ? nullptr : team.front()->getPlayerHero();
    if (first && first->getHero()) setCardIcon(first.get());
    write(_level, "", opponent->getLevel());
}

void HeroCardIconItem::setFriendIcon(gameobject::Friend* entry) {
    reset();
    _friend = entry;
    setVsibleLV(false);
    setHero(entry ? util::tables().getHeroByID(entry->getHeroID()) : nullptr);
}

void HeroCardIconItem::setGroupHero(const gameobject::Hero* hero) {
    reset();
    setVsibleLV(false);
    setHero(hero);
    setQuality(plainQuality);
}

void HeroCardIconItem::setCardSoulIcon(const gameobject::CardSoul* soul, bool showCount) {
    if (!soul) return;
    reset();
    const auto& hero = soul->getCard();
    if (hero) setCardIcon(hero.get(), 1);
    show(false, _lv_bg, _lv, _occupationSprite);
    write(_level, "x", soul->getCount());
    show(showCount, _level);
    setPicture(_cardIcon.get(), souls, hero ? hero->getHeroIMGID() : souls.neutral);
    setQuality(hero ? hero->getHeroQuality() : plainQuality);
}

void HeroCardIconItem::setEqIcon(gameobject::UserEquipment* owned, gameobject::UserHero* wearer, bool touchable) {
    if (!owned) return;
    reset();
    if (touchable) _UserEquipment = owned;
    _EquipUserHero = wearer;
    setEquipment(owned->getEquipment().get());
}

void HeroCardIconItem::setEqIcon(const gameobject::Equipment* piece, bool showLevel) {
    reset();
    setEquipment(piece);
    show(showLevel, _level, _lv);
}

void HeroCardIconItem::setDebrisIcon(const gameobject::DebrisItem* fragments, bool showCount) {
    if (!fragments) return;
    const auto& kind = fragments->getDebris();
    const auto whole = kind ? util::tables().getEquipmentByID(kind->getEqID()) : nullptr;
    reset();
    if (whole) {
        _UserEquipment = gameobject::UserEquipment::create();
        _UserEquipment->setEquipment(whole);
    }
    setEquipment(whole.get());
    setPicture(_cardIcon.get(), debris, kind ? kind->getDebrisResource() : debris.neutral);
    write(_level, "x", fragments->getCount());
    show(showCount, _level);
    show(false, _lv, _lv_bg);
}

void HeroCardIconItem::setItemIcon(const gameobject::Item* item) {
    if (!item) return;
    reset();
    setVsibleLV(false);
    show(false, _occupationSprite);
    setQuality(plainQuality);
    const auto picture = [&](const Pictures& pictures, int id) { setPicture(_cardIcon.get(), pictures, id); };
    switch (item->getType()) {
        case gameobject::Item::HeroCard:
        case gameobject::Item::RareHeroCard:
        case gameobject::Item::EpicHeroCard:
        case gameobject::Item::AnyHeroCard: {
            const auto* hero = util::tables().getHeroByID(item->getExt());
            return picture(heads, hero ? hero->getHeroIMGID() : heads.neutral);
        }
        case gameobject::Item::HeroSouls: {
            const auto* owner = util::tables().getHeroByID(item->getExt());
            return picture(souls, owner ? owner->getHeroIMGID() : souls.neutral);
        }
        case gameobject::Item::EquipmentPiece:
            return picture(equipment, item->getItemIMG());
        case gameobject::Item::Fragments:
            return picture(debris, item->getItemIMG());
        default:
            return picture(goods, item->getItemIMG());
    }
}

void HeroCardIconItem::setRewardItem(const gameobject::RewardItem* reward) {
    const auto& tables = util::tables();
    const gameobject::Item* item = reward ? tables.getItemByID(reward->getID()) : nullptr;
    if (!item) return;
    const auto showHero = [&](int id) {
        if (auto* configured = tables.getHeroByID(id))
            setCardIcon(configured, 1);
        else
            setItemIcon(item);
    };
    switch (item->getType()) {
        case gameobject::Item::HeroSouls: {
            const auto gain = gameobject::CardSoul::create();
            gain->setCard(tables.getHeroByID(item->getExt()));
            gain->setCount(reward->getNum());
            setCardSoulIcon(gain.get(), true);
            break;
        }
        case gameobject::Item::EpicHeroCard:
            showHero(item->getExt());
            break;
        case gameobject::Item::AnyHeroCard:
            showHero(reward->getHeroId());
            break;
        // The reward names the piece where others name the hero.
        case gameobject::Item::EquipmentPiece:
            setEqIcon(tables.getEquipmentByID(reward->getHeroId()).get(), false);
            break;
        case gameobject::Item::Fragments: {
            const auto gain = gameobject::DebrisItem::create();
            gain->setDebris(tables.getEquipDebrisByID(item->getExt()));
            gain->setCount(reward->getNum());
            setDebrisIcon(gain.get(), false);
            break;
        }
        default:
            setItemIcon(item);
    }
    setCount(reward->getNum());
    show(false, _lv_bg);
}

void HeroCardIconItem::setCount(int count) {
    if (count > 0) {
        write(_count, "X", count);
        show(true, _count);
    }
    show(false, _lv, _level);
}

void HeroCardIconItem::setGray(bool grey) {
    for (const auto& picture : {_cardIcon, _occupationSprite, _diSprite})
        if (picture) picture->setIsGray(grey);
}

void HeroCardIconItem::setVisibleOccupationSprite(bool visible) {
    show(visible, _occupationSprite);
}

void HeroCardIconItem::setVsibleLV(bool visible) {
    show(visible, _lv, _lv_bg, _level);
}

bool HeroCardIconItem::touchBegan(const Touch& touch) {
    return (_hero || _UserEquipment) && isVisibleWithAncestors() && covers(touch.location);
}

void HeroCardIconItem::touchEnded(const Touch& touch) {
    if (!covers(touch.location)) return;
    if (_hero)
        GameSceneControl::getInstance().openCardInfo(_hero.get());
    else if (_UserEquipment)
        openEquipment(_UserEquipment.get(), _EquipUserHero.get());
}

void HeroCardIconItem::openEquipment(gameobject::UserEquipment* equipment, gameobject::UserHero* wearer) {
    PopUp::open<EquipmentInfoAlert>("equipmentInfoAlert.ccbi",
                                    [=](EquipmentInfoAlert& alert) { alert.load(equipment, wearer); });
}
