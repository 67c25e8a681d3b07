#pragma once

#include "Classes/fight/SceneManager.h"

// Everything that stands on a battle map. It goes into one of the map's four layers, 0 to 3.
class SceneWidget : public Node {
public:
    virtual int getLayerIndex() const = 0;
};

// A picture of the scenery.
class SceneDecorationWidget : public SceneWidget {
public:
    // By its name in a map's file, "decoration" or "effect"; null for others.
    static Ref<SceneDecorationWidget> create(const std::string& type);
    int getLayerIndex() const override { return _layerIndex; }
    // All but the picture. False when the file ends before.
    bool read(MapReader& reader);
    // False when there is nothing to show.
    bool readFrom(MapReader& reader, SceneManager& manager);

    GAME_FIELD(std::string, Name);
    GAME_FIELD(int, X) = 0;  // of its middle, from the map's left
    GAME_FIELD(int, Y) = 0;  // of its lower edge, from the map's top
    GAME_FIELD(int, FrameWidth) = 0;
    GAME_FIELD(int, FrameHeight) = 0;
    GAME_FIELD(int, PaintMode) = 0;
    GAME_FIELD(Ref<Sprite>, Image);

protected:
    virtual void readDelay(MapReader&) {}
    virtual void readKind(MapReader&) {}
    virtual Ref<Sprite> makeImage(SceneManager& manager);

private:
    int _layerIndex = 0;
};

// A piece of scenery that moves for ever.
class SceneEffectWidget : public SceneDecorationWidget {
public:
    GAME_FIELD(float, FrameDelay) = 0;  // milliseconds

protected:
    void readDelay(MapReader& reader) override;
    void readKind(MapReader& reader) override;
    Ref<Sprite> makeImage(SceneManager& manager) override;
};
