#pragma once

#include "Classes/control/MissionControl.h"
#include "Classes/object/Missions.h"
#include "Classes/ui/main/MapScreens.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/RecordList.h"
#include "Classes/widgets/Tabs.h"

class SelectItem;

// What there is to fight on a map: its missions one after the other, and once they are done an elite mission and
// battles against famous heroes.
class SelectMapLayer : public MissionSelection, public Shows<control::MissionScreen> {
public:
    static Ref<SelectMapLayer> create() { return createWithInit<SelectMapLayer>(); }
    bool init() override;
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onEnter() override;
    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch& touch) override;  // on a closed tab: says why it is

    // ---- For the world map, the preparation of battles and the sweeps
    void setMapIndex(int map) override { _mapIndex = map; }
    void setSelector(int tab) override;
    int getSelector() const override { return _elityLayer->isVisible() ? 1 : _heroLayer->isVisible() ? 2 : 0; }
    void back() override;
    std::string sweepHint() const override;
    void onHuayuan() override { sweep(1); }
    void onHuayuanTen() override { sweep(10); }

    // ---- For the controller
    int getMapIndex() const override { return _mapIndex; }
    void refreshElity() override;
    void eliteNotTold() override;
    void showHeroMissions(int fightsLeft) override;

    // ---- For the rows
    void fight(const Missions& mission);

private:
    // ---- Normal missions
    bool isFinished() const;
    static bool isNewest(const Missions& mission);
    bool canSweep() const;
    void showMissions();
    void choose(SelectItem* row);
    void showChosen();
    void sweep(int times);

    // ---- The elite mission
    void showElite();
    void timeUpdate(float);
    int coolDown() const;
    void showCoolDown();
    void offerReset();
    void reset();
    void enterElite();

    // ---- Hero missions
    void askForHeroMissions();
    void onSelect(Node* row);
    void refreshHeroLayer(std::size_t row);
    void fightHeroes(Node* button);

    int _mapIndex = 0;
    Tabs _tabs;
    Ref<MenuItem> _normalSelector, _elitySelector, _heroSelector, _abyssSelector;
    std::vector<Ref<Node>> _closedTab;
    Ref<Label> _closedHint;
    Ref<Menu> _topMenu;
    Ref<Sprite> _title;

    gameobject::List<const Missions> _missions;  // the newest one first
    Ref<const Missions> _chosen;
    Ref<RecordList> _list;
    Ref<Label> _awardsLabel;
    Ref<Layer> _normalLayer;
    Ref<Label> _normalTitle;
    Ref<Sprite> _star1, _star2, _star3;
    Ref<MenuItem> _sweep, _sweepTen;
    std::vector<Ref<HeroCardIconItem>> _award;

    Ref<Layer> _elityLayer;
    Ref<Label> _valueTiLi, _currentScore, _predictScore, _time, _timeLabel;
    Ref<MenuItem> _resetBTN, _intoBTN;
    Ref<Sprite> _mapSprite;

    Ref<Layer> _heroLayer;
    Ref<Label> _heroTittle, _heroIntro;
    std::vector<Ref<MenuItem>> _selectItem, _fightBTN;
    std::vector<Ref<Label>> _name, _tili;
    std::vector<Ref<HeroCardIconItem>> _member_card;
    bool _awaitsHeroes = false;
};
