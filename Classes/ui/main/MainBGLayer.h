#pragma once

#include "Classes/widgets/Common.h"

class MainBGGhostLayer;

// The painted map in the world map's view: thirteen places that open one after the other, and what moves among them.
class MainBGLayer : public Layer {
public:
    static Ref<MainBGLayer> create() { return createWithInit<MainBGLayer>(); }
    void bind(Binder& layout) override;
    void onEnter() override;

    // Shows how far the player is, and scrolls to where he is.
    void reflashMapLevel();
    void openMap(Node* place);

    // ---- Moving pictures: all frames of a sheet in the order of their names, beginning with the given one
    static std::vector<Ref<SpriteFrame>> creatFrameAnimations(const std::string& sheet, int start);
    static void creatFrameEffect(Sprite* sprite, const std::string& sheet, int start);

    // The buttons of the places by map; the first is number 1.
    GAME_FIELD(std::vector<Ref<MenuItem>>, Selectes);
    GAME_FIELD(std::vector<Ref<Node>>, LevelLayers);

private:
    void initEffects();
    void initMouse();
    void reflashGhost();

    Ref<Sprite> _whirlpoolSprite, _waterfallSprite, _runningwaterSprite, _starSprite, _mouseSprite;
    std::vector<Ref<Sprite>> _birdSprites;
    Ref<MainBGGhostLayer> _ghostCCB;
    Ref<Particles> _particle;
};

// The ghosts that rise among the places, with a sequence of their own.
class MainBGGhostLayer : public Layer {
public:
    static Ref<MainBGGhostLayer> create() { return createWithInit<MainBGGhostLayer>(); }
    void bind(Binder& layout) override { layout.member("_ghostSprite", ghosts); }

    std::vector<Ref<Sprite>> ghosts;
};
