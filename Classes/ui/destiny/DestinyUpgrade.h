#pragma once

#include "Classes/control/DestinyControl.h"
#include "Classes/ui/destiny/DestinyGrowth.h"
#include "Classes/ui/destiny/DestinyInfo.h"
#include "Classes/ui/main/HomeScreen.h"

// A destiny, the others that it may eat, and how far those would bring it.
class DestinyUpgrade : public HomePage, public Shows<control::DestinyUpgradeScreen> {
public:
    static Ref<DestinyUpgrade> create() { return createWithInit<DestinyUpgrade>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void showBottomBar(MainMenuLayer& bar) override;
    void load(gameobject::UserDestiny* destiny, DUpgradeOpenType from);
    void refleshData() override;
    void renewed() override;
    // Chooses food by its quality: 1 takes white, 2 green, 4 blue destinies, a sum several of them.
    void autoSelect(int qualities);

private:
    gameobject::List<gameobject::UserDestiny> getUserDestinyList() const;
    void foodTapped();
    void choose(ChoiceList::Ids food, bool animated);
    void showGrowth(const DestinyGrowth& before, const DestinyGrowth& now, bool animated);
    void doAutoSelect();
    void doCancel() { choose({}, false); }
    void ok();
    void back();

    Ref<gameobject::UserDestiny> _destiny;
    DUpgradeOpenType _from = DUpgradeOpenType::worn;
    ChoiceList::Ids _food;  // chosen so far
    Ref<ChoiceList> _listLayer;
    Ref<HeroCardDestinyIcon> _icon;
    Ref<Label> _nameLabel, _lvLabel, _addlvLabel, _expLabel, _descLabel;
    Ref<Sprite> _expSprite;
    Ref<ProgressBar> _bar;
};
