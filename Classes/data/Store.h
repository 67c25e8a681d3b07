#pragma once

#include "Classes/object/Reward.h"

namespace gameobject {

// The state of the card draw.
class DrawData : public GameObject {
    GAME_RECORD(DrawData);

public:
    enum Kind { forGold = 1, forCrystals, tenAtOnce };

    int times = 0;
    // When the next free draw for gold and for crystals is due, as absolute times; set with the seconds left.
    int special = 0;
    int ultimate = 0;
    void setSpecial(int seconds);
    void setUltimate(int seconds);

    GAME_FIELD(int, DrawTimes);
    GAME_FIELD(int, TenDrawTimes);
};

class StoreItem : public GameObject {
public:
    enum Pay { Gold, Crystals, Points };
    static constexpr int unlimited = -1;

    GAME_RECORD(StoreItem);

    GAME_FIELD(int, MallItemID);
    GAME_FIELD(Ref<const Item>, Item);
    GAME_FIELD(int, Price);
    GAME_FIELD(int, Count);
    GAME_FIELD(int, ResidueNum);
    GAME_FIELD(int, PayType);
    GAME_FIELD(int, Status);
    GAME_FIELD(bool, Discount);
    GAME_FIELD(int, MallPrice);
    GAME_FIELD(bool, TimeLimit);

public:
    bool allows(int count) const { return _ResidueNum == unlimited || count <= _ResidueNum; }
};

// What the store showed last.
class StoreData : public GameObject {
public:
    static Ref<StoreData> create() { return make<StoreData>(); }

    Ref<DrawData> drawData;
    List<StoreItem> buyItems;
    List<StoreItem> exchangeItems;  // paid with points
};

// A product of the recharge screen.
class MonthVipItem : public GameObject {
public:
    static Ref<MonthVipItem> create() { return make<MonthVipItem>(); }
    bool isCard() const;

    GAME_FIELD(int, ItemID);
    GAME_FIELD(std::string, Title);
    GAME_FIELD(std::string, Des);
    GAME_FIELD(int, IconID);
    GAME_FIELD(int, Price);
    GAME_FIELD(int, TimeRemainder);
};

}  // namespace gameobject
