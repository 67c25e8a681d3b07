#pragma once

#include <array>
#include <map>

#include "Classes/fight/MapReader.h"
#include "Classes/util/GameObject.h"
#include "Classes/widgets/Common.h"

class SceneWidget;

// What the battle is busy with. Only an idle one begins the next step.
enum SceneAcrionEnum { idle = 1, step = 3, over = 4, entering = 5 };

// A picture of the ground; x and y are its upper left corner, counted from the map's own and downwards.
struct CarpetElement {
    int X, Y, Width, Height;
    std::string ElementName;
};

// The ground of a battle map, and parent of all that stands on it.
class MapBackground : public Layer {
public:
    static Ref<MapBackground> create() { return createWithInit<MapBackground>(); }
    // The big pictures leave memory with the battle.
    ~MapBackground() override;

    void readFrom(const std::string& file);
    void read(MapReader reader);
    // The next picture of the ground in a file.
    static CarpetElement readElement(MapReader& reader);

    GAME_FIELD(int, DisplayWidth) = 0;
    GAME_FIELD(int, DisplayHeight) = 0;
    GAME_FIELD(std::vector<CarpetElement>, Elements);
};

// A battle map: its ground, four layers above it, and the grid that figures stand on.
class SceneManager : public Object {
public:
    static Ref<SceneManager> create() { return make<SceneManager>(); }

    // What is missing or broken in the files is left out; there is always a ground to fight on.
    void load(const std::string& sceneFile);
    // All files that load() will ask for.
    static std::vector<std::string> picturesOf(const std::string& sceneFile);
    void read(MapReader reader);
    // Into the layer that it names.
    void addSceneWidget(const Ref<SceneWidget>& widget);

    int getUnitWidth() const { return int(_unit.width); }
    int getUnitHeight() const { return int(_unit.height); }
    // The middle of a unit, from the map's lower left corner.
    int getShowX(int unit) const;
    int getShowY(int unit) const;
    Vec2 getShowPoint(int x, int y) const { return {float(getShowX(x)), float(getShowY(y))}; }
    int getUnitX(int x) const { return int(float(x) / _unit.width); }
    int getUnitY(int y) const { return int(float(y) / _unit.height); }

    // The pictures of an animation, in order. They are read once and stay as long as the battle.
    const std::vector<Ref<SpriteFrame>>& framesOf(const std::string& sheet);

    GAME_FIELD(SceneAcrionEnum, SceneAction) = idle;
    GAME_FIELD(std::string, Name);
    GAME_FIELD(Ref<MapBackground>, MapBackground);

public:
    using Layers = std::array<Ref<Node>, 4>;
    const Layers& getLayers() const { return _layers; }

private:
    bool readSection(MapReader& reader);

    Size _unit;
    Layers _layers;
    struct Sheet {
        Ref<Object> held;
        std::vector<Ref<SpriteFrame>> frames;
    };
    std::map<std::string, Sheet> _sheets;
};
