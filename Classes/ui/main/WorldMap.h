#pragma once

#include "Classes/control/MissionControl.h"
#include "Classes/data/PlayerScreens.h"
#include "Classes/ui/main/MainBGLayer.h"
#include "Classes/ui/main/MapScreens.h"
#include "Classes/widgets/GameScrollView.h"
#include "Classes/widgets/SceneLayer.h"

class PromptLayer;

// The scene with the thirteen maps of the story, under drifting clouds. A map's missions open in the middle. There is
// none while another scene is on show.
class WorldMap : public SceneLayer, public Shows<control::MapResults>, public Shows<RecordScreens> {
public:
    static Ref<WorldMap> create() { return createWithInit<WorldMap>(); }
    static Ref<Scene> scene();
    static WorldMap* getInstance();
    static void releaseInstance();

    void bind(Binder& layout) override;
    void onEnter() override;
    void visibleAll() override;
    Node* fightPreparedParent() override { return _frame.get(); }
    void leaveFight() override;
    bool showsResults() const override { return _sweepList.get(); }
    void renewed() override;

    static constexpr int lastMap = -1;
    // The missions of a map, or of the one that was opened last; the first time with the map's story, if it may be
    // told.
    void openSelectMap(int map, int noStory, int tab = 0);  // see MissionSelection::setSelector
    void showResultLayer(util::ReplyList* rewards) override;
    void showUserLevelUp(float = 0);
    void PromptView();  // tells what the new level has opened
    void showSweepResultLayer(const gameobject::List<util::ReplyList>& battles) override;
    // Made on first use; null while the game has no stories.
    StoryPlayer* getDramaGuide();
    void showDramaGuide(const gameobject::List<gameobject::DramaContent>& dialogs, int value);

    // ---- Clouds: some at once, as many again a little later
    void initClouds(float = 0);
    void initOneCloud();
    void changeCloud(Node* cloud);

    // ---- What is open, and where it stands. Each is null once it has gone.
    Ref<Layer> _frame, _main;
    Ref<GameScrollView> _world;
    Weak<MissionSelection> _selectMapLayer;
    Weak<MissionResult> _fightResultLayer;
    Weak<LevelUpResult> _levelUpLayer;
    Weak<PromptLayer> _promptLayer;
    Weak<SweepResults> _sweepList;

private:
    void openWhereFightLeads();
    bool tellEnd();
    void tellBeginning(int map);
    void tellOnce(const std::string& key, int map, const gameobject::List<gameobject::DramaContent>& story);
    void center(Node* layer) const;

    Ref<Layer> _mainMenuLayer, _cloudLayer;
    Ref<MainBGLayer> _mainBGLayer;
    Ref<StoryPlayer> _dramaGuide;
    std::vector<Ref<Sprite>> _clouds;
    int _mapIndex = 0;
};

// Tells the scene switcher about the world map.
void addWorldMap();
