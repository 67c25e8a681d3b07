#pragma once

#include "Classes/control/DestinyControl.h"
#include "Classes/ui/destiny/DestinyMainLayer.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardDestinyIcon.h"

// Where destinies are drawn. What is new flies from its stage to its place behind the others.
class DestinyExtraction : public HomePage, public Shows<control::ExtractionScreen> {
public:
    static Ref<DestinyExtraction> create() { return createWithInit<DestinyExtraction>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void renewed() override;
    void showBottomBar(MainMenuLayer& bar) override;
    virtual void setPenetrateLV(int stage) { _panel->setMeunEnable(stage); }
    void drawn(const gameobject::List<gameobject::UserDestiny>& destinies, int stage) override;

private:
    void showAll();
    void reveal(float);
    void fly(const HeroCardDestinyIcon& icon);
    void landed(Node* light);
    void showRows();
    void openInfo(HeroCardDestinyIcon* icon);
    void back();

    gameobject::List<gameobject::UserDestiny> _shown, _added;  // added: still to be revealed
    int _flying = 0;                                           // the last ones shown, still on their way
    Vec2 _source;                                              // where they come from
    Ref<DestinyMainLayer> _panel;
    Ref<RecordList> _list;
    Ref<Node> _lights;
};
