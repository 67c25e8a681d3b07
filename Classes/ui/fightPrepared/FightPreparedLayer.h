#pragma once

#include "Classes/fight/BattlePictures.h"
#include "Classes/widgets/DragSprite.h"
#include "Classes/widgets/SceneLayer.h"

// Before a battle: the team on its grid, which the player arranges, and the formations that it may stand in. Cells are
// numbered 1 to 9: 1 to 3 are the front line from top to bottom, on the right; 7 to 9 the last one.
class FightPreparedLayer : public FightPreparation {
public:
    static Ref<FightPreparedLayer> create() { return createWithInit<FightPreparedLayer>(); }
    bool init() override;
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onEnter() override;
    bool touchBegan(const Touch&) override { return true; }
    void touchEnded(const Touch& touch) override;  // on a formation that isn't learned: says what opens it

    void setfightType(int type) override { _fightType = type; }
    void setfightId(int id) override { _fightId = id; }
    void showBottomBar() override;
    void enterFight() override;
    void back() override;

    // ---- The grid
    DragSprite* getIndexSprite(int cell) const;                    // null for other numbers
    int userHeroInFormat(const gameobject::UserHero& hero) const;  // his cell; 0: none
    // Puts everybody in his place: where the player had him last, as far as the formation allows it.
    void formatMember();

    bool getIsSetFightPrepared() const override { return _isSetFightPrepared; }

    GAME_FIELD(int, TmpTactics) = 0;  // the formation on show

private:
    static constexpr int cellCount = 9;

    static const gameobject::Tactics* formationOf(int id);
    const gameobject::Tactics* formation() const;
    void formatFomation();
    void selectEmbattle(Node* item);

    void place(gameobject::UserHero* hero, DragSprite* cell);
    void placePartner();
    int mostHeroes() const;
    bool stays(const gameobject::UserHero& hero) const;  // while others fight, when the battle takes only some
    void choose(const gameobject::UserHero& hero);
    DragSprite* noTextureSprite() const;
    DragSprite* insideSprite(const DragSprite& dragged) const;
    void consumeAvatar(DragSprite* dragged);
    void showBadges();
    void keepPlaces() const;

    int _fightType = 0, _fightId = 0;
    bool _isSetFightPrepared = false;
    Ref<Layer> _fomatArea;
    Ref<BattlePictures> _pictures;  // of the battle to come
    std::array<Ref<DragSprite>, cellCount> _cells;
    std::vector<int> _allowed;  // cells of the formation, in the order of filling
    Ref<Sprite> _partner;
    gameobject::List<gameobject::UserHero> _wanted;  // the team; as many as the battle takes fight, from the front

    Ref<Label> _level, _name, _desc;
    Ref<Sprite> _element;
    Ref<Menu> _embattlesMenu;
    std::vector<Ref<Label>> _extSprite, _extValue, _lvLabel;
    std::vector<Ref<Node>> _lvNode;
    std::vector<Ref<Sprite>> _shuSprite, _availableSprite;
};
