#include "Classes/widgets/HeroCardIconItem.h"
#include "MapFixture.h"

namespace {

class Icon : public MapFixture {
protected:
    Icon() : icon(HeroCardIconItem::fromLayout()) { scene->add(icon); }

    static Ref<gameobject::RewardItem> reward(int id, int count, int heroId = 0) {
        const auto made = gameobject::RewardItem::create();
        made->setID(id);
        made->setNum(count);
        made->setHeroId(heroId);
        return made;
    }
    // What the player sees: the picture, its frame, and the texts that show.
    static std::string look() {
        std::string all = pictureOf("_cardIcon") + " " + pictureOf("_quality1");
        for (const char* label : {"_level", "_count"})
            if (Play::find(label)->isVisible()) all += " " + Play::text(label);
        return all;
    }
    // Whether a finger in the icon's middle is the icon's.
    bool claims() const {
        const Vec2 middle = icon->nodeToWorld({50, 50});
        return icon->touchBegan({0, middle, middle, middle});
    }

    Ref<HeroCardIconItem> icon;
};

TEST_F(Icon, ShowsEveryKindOfReward) {
    const struct {
        const char* what;
        Ref<gameobject::RewardItem> reward;
        const char* look;
        bool opens;
    } cases[] = {
        {"goods", reward(3, 5), "icon_store_3.png public_headline_up_1.png X5", false},
        {"souls", reward(3003, 12), "soul_icon_3.png public_headline_up_3.png X12", true},
        {"hero by item", reward(4003, 1), "head_3.png public_headline_up_3.png X1", true},
        {"hero by reward", reward(2001, 1, 1), "head_1.png public_headline_up_1.png X1", true},
        {"unknown hero", reward(2001, 2, 999999), "head_101.png public_headline_up_1.png X2", false},
        {"equipment", reward(5011, 1, 1011), "equipment_icon_1001.png public_headline_up_1.png X1", false},
        {"unknown equipment", reward(5011, 1, 999999), "equipment_icon_1001.png public_headline_up_1.png X1", false},
        {"fragments", reward(6011, 7), "debrisIcon_1001.png public_headline_up_1.png X7", true},
    };
    for (const auto& [what, gain, expected, opens] : cases) {
        icon->removeFromParent();
        scene->add(icon = HeroCardIconItem::fromLayout());
        icon->setRewardItem(gain.get());
        EXPECT_EQ(look(), expected) << what;
        EXPECT_EQ(claims(), opens) << what;
    }
    const std::string before = look();
    icon->setRewardItem(reward(999999, 3).get());
    EXPECT_EQ(look(), before) << "an item that nobody knows changes nothing";
}

TEST_F(Icon, HoldsWhatATapOpens) {
    EXPECT_FALSE(claims()) << "there is nothing to open yet";
    auto card = gameobject::UserHero::create();
    card->setHeroID(1);
    card->setHeroLevel(34);
    ASSERT_TRUE(card->loadObjects());
    icon->setCardIcon(card.get());
    EXPECT_EQ(look(), "head_1.png public_headline_up_1.png 34");
    const Weak<gameobject::UserHero> watched = card;
    card = nullptr;  // sold, while its icon is still there
    EXPECT_TRUE(watched);
    EXPECT_TRUE(claims());

    icon->setPosition(300, 200);
    icon->setScale(0.5f);
    EXPECT_TRUE(claims());
    EXPECT_FALSE(icon->touchBegan({0, {}, {}, {300, 200}})) << "outside, since it shrinks to its middle";
    scene->setVisible(false);
    EXPECT_FALSE(claims()) << "a hidden screen's icon";
}

TEST_F(Icon, ShowsTheCountOfFragmentsOverTheFrame) {
    const auto fragments = gameobject::DebrisItem::create();
    fragments->setCount(3);
    icon->setDebrisIcon(fragments.get(), true);
    const Node *frame = Play::find("_quality1"), *count = Play::find("_level");
    ASSERT_TRUE(frame && count);
    EXPECT_LT(frame->parent()->indexOf(frame), frame->parent()->indexOf(count));
}

// A table that an update has cut short mustn't bring a screen down.
TEST_F(Icon, StandsMissingRecords) {
    const auto stranger = gameobject::Friend::create();
    stranger->setHeroID(999999);
    icon->setFriendIcon(stranger.get());
    EXPECT_EQ(look(), "head_101.png public_headline_up_1.png");
    icon->setCardSoulIcon(gameobject::CardSoul::create().get(), true);
    icon->setDebrisIcon(gameobject::DebrisItem::create().get(), true);
    icon->setEqIcon(gameobject::UserEquipment::create().get(), nullptr, false);
    icon->setCardIcon(gameobject::PVPOpponent::create().get());
    icon->setCardIcon(gameobject::UserHero::create().get());
    EXPECT_EQ(look(), "head_101.png public_headline_up_1.png 0");
}

}  // namespace
