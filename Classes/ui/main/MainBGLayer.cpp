#include "Classes/ui/main/MainBGLayer.h"

#include "Classes/data/DataManager.h"
#include "Classes/ui/main/WorldMap.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

constexpr float frameSeconds = 0.15f;
constexpr float mouseRestSeconds = 2;
constexpr int mouseRestFrame = 7;
constexpr int birdStep = 4;  // so that they don't flap in step

// The marks of a place.
enum Mark { doneLeft = 101, doneRight, here };

// Where the map has to lie for the player to see each place.
constexpr Vec2 mapOffsets[] = {{-614, 3}, {-614, -98}, {-614, -131}, {-328, -131}, {3, -131}, {-311, -22}, {-123, 127},
                               {3, -3},   {-193, 3},   {-577, 2},    {-513, 3},    {-177, 3}, {20, 17}};
constexpr int mapCount = std::size(mapOffsets);

}  // namespace

void MainBGLayer::bind(Binder& layout) {
    layout.member("_selectes", _Selectes)
        .member("_levelLayer", _LevelLayers)
        .member("_whirlpoolSprite", _whirlpoolSprite)
        .member("_waterfallSprite", _waterfallSprite)
        .member("_runningwaterSprite", _runningwaterSprite)
        .member("_starSprite", _starSprite)
        .member("_mouseSprite", _mouseSprite)
        .member("_birdSprite", _birdSprites)
        .member("_ghostCCB", _ghostCCB)
        .optional("_particle", _particle);
    for (int map = 1; map <= mapCount; ++map)
        layout.handler("selectMap" + std::to_string(map) + ":", &MainBGLayer::openMap);
}

void MainBGLayer::onEnter() {
    Layer::onEnter();
    if (_particle) _particle->setMode(Particles::Mode::grouped);
    reflashMapLevel();
    initEffects();
}

void MainBGLayer::reflashMapLevel() {
    const int next = player().getNextMission() / gameobject::User::missionStep;
    const int current = std::min(next, mapCount);
    const WorldMap* world = WorldMap::getInstance();
    if (world && world->_world && current > 0) world->_world->setOffset(mapOffsets[current - 1]);

    for (std::size_t i = 0; i < _Selectes.size(); ++i) {
        const int map = static_cast<int>(i) + 1;
        if (map <= current) _Selectes[i]->setEnabled(true);
        if (i >= _LevelLayers.size()) continue;
        for (const Mark mark : {doneLeft, doneRight, here}) {
            Node* node = _LevelLayers[i]->childByTag(mark);
            if (node && (mark == here || map >= current)) node->setVisible(mark == here && map == current);
        }
    }
}

void MainBGLayer::openMap(Node* place) {
    const auto found = std::find(_Selectes.begin(), _Selectes.end(), dynamic_cast<MenuItem*>(place));
    WorldMap* world = WorldMap::getInstance();
    if (found == _Selectes.end() || !world) return;
    const int map = static_cast<int>(found - _Selectes.begin()) + 1;
    battleTarget().setMapIndex(map);
    battleTarget().setMaptype(fighttype::mission);
    world->openSelectMap(map, 0);
}

std::vector<Ref<SpriteFrame>> MainBGLayer::creatFrameAnimations(const std::string& sheet, int start) {
    auto frames = FrameCache::framesOf(sheet);
    if (!frames.empty()) std::rotate(frames.begin(), frames.begin() + start % std::ssize(frames), frames.end());
    return frames;
}

void MainBGLayer::creatFrameEffect(Sprite* sprite, const std::string& sheet, int start) {
    const auto frames = creatFrameAnimations(sheet, start);
    if (!sprite || frames.empty()) return;
    sprite->stopActions();
    sprite->setFrame(frames.front());
    sprite->run(repeatForever(play({frames, frameSeconds})));
}

void MainBGLayer::initEffects() {
    creatFrameEffect(_whirlpoolSprite.get(), "world_whirlpool.plist", 0);
    creatFrameEffect(_waterfallSprite.get(), "world_waterfall.plist", 0);
    creatFrameEffect(_runningwaterSprite.get(), "world_runningwater.plist", 0);
    creatFrameEffect(_starSprite.get(), "world_star.plist", 0);
    initMouse();
    for (std::size_t i = 0; i < _birdSprites.size(); ++i)
        creatFrameEffect(_birdSprites[i].get(), "world_bird.plist", birdStep * static_cast<int>(i));
    if (!_ghostCCB) return;
    for (const auto& ghost : _ghostCCB->ghosts) creatFrameEffect(ghost.get(), "world_ghost.plist", 0);
    if (auto* player = SequencePlayer::of(_ghostCCB.get())) player->onEnd({this, &MainBGLayer::reflashGhost});
    reflashGhost();
}

void MainBGLayer::initMouse() {
    const auto frames = creatFrameAnimations("world_mouse.plist", 0);
    if (!_mouseSprite || frames.size() <= mouseRestFrame) return;
    _mouseSprite->stopActions();
    _mouseSprite->setFrame(frames[mouseRestFrame]);
    _mouseSprite->run(repeatForever(sequence({play({frames, frameSeconds}), wait(mouseRestSeconds)})));
}

void MainBGLayer::reflashGhost() {
    runSequence(_ghostCCB.get(), "begin");
}
