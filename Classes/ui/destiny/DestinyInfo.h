#pragma once

#include "Classes/widgets/HeroCardDestinyIcon.h"
#include "Classes/widgets/PopUp.h"

// Where a destiny is looked at, and so where its upgrade leads back to.
enum class DUpgradeOpenType { worn = 1, extraction = 2, introduction = 3 };

// A destiny and what can be done with it.
class DestinyInfo : public PopUp {
public:
    static Ref<DestinyInfo> create() { return createWithInit<DestinyInfo>(); }
    static void openDestinyInfo(gameobject::UserDestiny* destiny, DUpgradeOpenType from);
    // A destiny that nobody has: only its kind.
    static void openDestinyInfo(const gameobject::Destiny* kind);
    void bind(Binder& layout) override;

private:
    void onInit();
    void openDestinyUpgrade();
    void openDestinyChange();

    Ref<gameobject::UserDestiny> _destiny;
    DUpgradeOpenType _from = DUpgradeOpenType::worn;
    Ref<HeroCardDestinyIcon> _destinyIcon;
    Ref<Label> _nameLabel, _lvLabel, _descLabel;
    Ref<Node> _btn1Sprite, _btn2Sprite, _btn3Sprite;
};
