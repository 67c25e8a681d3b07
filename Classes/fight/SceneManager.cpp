#include "Classes/fight/SceneManager.h"

#include "Classes/fight/SceneWidget.h"

namespace {

// The sizes of a map that can't be read.
constexpr int usualWidth = 1792, usualHeight = 780, usualUnitWidth = 128, usualUnitHeight = 90;
constexpr float lift = 15;  // figures stand that much above the middle of their unit

int orUsual(int value, int usual) {
    return value > 0 ? value : usual;
}

}  // namespace

// ---- The ground

MapBackground::~MapBackground() {
    removeAll();
    for (const CarpetElement& element : _Elements) TextureCache::remove(element.ElementName);
}

void MapBackground::readFrom(const std::string& file) {
    read(MapReader(file, Files::read(file)));
}

CarpetElement MapBackground::readElement(MapReader& reader) {
    CarpetElement element;
    element.ElementName = reader.text();
    for (int* value : {&element.X, &element.Y, &element.Width, &element.Height}) *value = reader.shortNumber();
    return element;
}

void MapBackground::read(MapReader reader) {
    _DisplayWidth = orUsual(reader.shortNumber(), usualWidth);
    _DisplayHeight = orUsual(reader.shortNumber(), usualHeight);
    setContentSize({float(_DisplayWidth), float(_DisplayHeight)});
    for (int left = reader.shortNumber(); left > 0; --left) {
        CarpetElement element = readElement(reader);
        if (reader.ended()) break;
        const auto picture = Sprite::fromFile(element.ElementName);
        if (!picture) continue;
        picture->setAnchor({0, 1});
        picture->setPosition(float(element.X), float(_DisplayHeight - element.Y));
        add(picture);
        _Elements.push_back(std::move(element));
    }
    if (reader.ended()) log("%s: the file ends too early", reader.name().c_str());
}

// ---- What stands on it

std::vector<std::string> SceneManager::picturesOf(const std::string& sceneFile) {
    std::vector<std::string> files;
    MapReader scene(sceneFile, Files::read(sceneFile));
    MapReader ground(scene.name(), Files::read(scene.text()));
    for (int i = 0; i < 2; ++i) ground.shortNumber();  // the ground's size
    for (int left = ground.shortNumber(); left > 0 && !ground.ended(); --left)
        files.push_back(MapBackground::readElement(ground).ElementName);
    scene.text();  // the map's name, and the size of a unit
    for (int i = 0; i < 2; ++i) scene.shortNumber();
    for (std::size_t section = 0; section < std::tuple_size_v<Layers>; ++section)
        for (std::string type = scene.text(); type != "layer-end"; type = scene.text()) {
            const auto widget = SceneDecorationWidget::create(type);
            if (!widget || !widget->read(scene)) return files;
            files.push_back(widget->getName());
        }
    return files;
}

void SceneManager::load(const std::string& sceneFile) {
    read(MapReader(sceneFile, Files::read(sceneFile)));
}

void SceneManager::read(MapReader reader) {
    _MapBackground = MapBackground::create();
    _MapBackground->readFrom(reader.text());
    for (auto& layer : _layers) {
        layer = Node::create();
        _MapBackground->add(layer);
    }
    _Name = reader.text();
    const int width = reader.shortNumber(), height = reader.shortNumber();
    _unit = {float(orUsual(width, usualUnitWidth)), float(orUsual(height, usualUnitHeight))};
    for (std::size_t section = 0; section < _layers.size(); ++section)
        if (!readSection(reader)) return log("%s: broken behind its section %d", reader.name().c_str(), int(section));
}

bool SceneManager::readSection(MapReader& reader) {
    for (std::string type = reader.text(); type != "layer-end"; type = reader.text()) {
        const auto widget = SceneDecorationWidget::create(type);
        // Nobody knows how long an unknown record is, so nothing behind it can be read.
        if (!widget) return false;
        const bool complete = widget->readFrom(reader, *this);
        if (reader.ended()) return false;
        if (complete) addSceneWidget(widget);
    }
    return true;
}

void SceneManager::addSceneWidget(const Ref<SceneWidget>& widget) {
    if (widget) _layers[std::size_t(widget->getLayerIndex())]->add(widget);
}

int SceneManager::getShowX(int unit) const {
    return int(float(unit) * _unit.width + _unit.width / 2);
}

int SceneManager::getShowY(int unit) const {
    return int(float(_MapBackground->getDisplayHeight()) - float(unit) * _unit.height - _unit.height / 2 + lift);
}

const std::vector<Ref<SpriteFrame>>& SceneManager::framesOf(const std::string& sheet) {
    const auto known = _sheets.find(sheet);
    if (known != _sheets.end()) return known->second.frames;
    return (_sheets[sheet] = {FrameCache::holdSheet(sheet), FrameCache::framesOf(sheet)}).frames;
}
