#pragma once

#include "Classes/control/HeroCardControl.h"
#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/HeroLook.h"

class UpdateChoice;

// Where a hero grows by eating other cards, six at most.
class HerosUpdate : public HomePage, public AboutHero, public Shows<control::LevelUpScreen> {
public:
    using Cards = gameobject::List<gameobject::UserHero>;

    static Ref<HerosUpdate> create() { return createWithInit<HerosUpdate>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onExit() override;
    void closing() override;
    // Any touch ends the story.
    bool touchBegan(const Touch& touch) override;

    void loaded(gameobject::UserHero* hero) override;
    void setMaterials(const Cards& materials);
    // Up to six free cards of the quality, the least first.
    void autoChoice(int quality);

    // ---- For the controller
    void setAniValue(const gameobject::UserHero& card, int newLevel, int newExp) override;
    void fed(const gameobject::UserHero& card) override;

private:
    void selectupGrade();
    void openAddCard();
    void openAutoChoice();
    void update();

    void reLoadUI();
    void showMaterials();
    void showStats(const gameobject::UserHero& card);
    void showGrowth(int gained);

    // The card grows a level a second; what it was and what it becomes.
    struct Growth {
        int fromLevel = 0, toLevel = 0;
        float fromPercent = 0, toPercent = 0;
        int seconds = 0;  // that have passed
    };
    void nextSecond(float = 0);
    void countExp(float = 0);
    void endStory();
    void stopStory();

    Ref<gameobject::UserHero> _mainCard;
    Cards _materialCards;
    Growth _growth;
    bool _isTelling = false;

    Ref<MenuItem> _main, _ok, _autoChoice;
    Ref<Menu> _headMenu, _funMenu;
    std::vector<Ref<HeroCardIconItem>> _cards;
    std::vector<Ref<Node>> _spriteNode3;
    Ref<Node> _spriteNode;
    Ref<Sprite> _updateFullProgress, _lvUpLabel, _levLayer2;
    Ref<ProgressBar> _refineProgress;
    Ref<Layer> _headword, _bodyword;
    Ref<Label> _name, _gold, _getExpValue, _expValue, _costValue, _qualityValue, _lvValue, _lvUpValue, _pointValue;
    StatLabels _values, _gains;
};
