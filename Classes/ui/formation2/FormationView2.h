#pragma once

#include "Classes/control/FormationControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/RecordList.h"

class FormationItem;

// The formations page: the player learns them and raises them level by level.
class FormationView2 : public HomePage, public Shows<control::FormationScreen> {
public:
    static Ref<FormationView2> create() { return createWithInit<FormationView2>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void begun() override;
    void renewed() override;

    // Asks whether to learn or raise the formation on show.
    void practiceEvent();
    // The rise plays at the formation's cell first; then list and details show the new level.
    void shengjiStory() override;

private:
    void choose(FormationItem* cell);
    void reload();
    std::vector<FormationItem*> cellsOnShow() const;
    bool isChosen(const gameobject::Tactics& formation) const;
    void setFormationInfo();
    void showNextLevel(const gameobject::Tactics& next);
    void sendPractice();
    void takeLevel();
    void shengjiComplete();

    Ref<gameobject::Tactics> _currentTactics;
    Ref<RecordList> _list;
    Ref<Menu> _menu;
    Ref<Label> _name, _levelValue, _uplevel, _userlevel, _costValue, _desc;
    std::vector<Ref<Label>> _extLabels, _extValues, _extAddValues;  // a row for each bonus
    Ref<Node> _descLevel;
    Ref<Sprite> _element;
    Ref<ImageItem> _practice;
    Ref<MenuItem> _active;
};
