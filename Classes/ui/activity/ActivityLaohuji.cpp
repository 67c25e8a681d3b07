#include "Classes/ui/activity/ActivityLaohuji.h"

#include "Classes/control/ActivityControl.h"
#include "Classes/control/UserControl.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/GameSceneControl.h"

using control::UserControl;

namespace {

constexpr int icons[] = {1, 3, 4, 6, 5, 11, 2, 4, 3, 10, 11, 1, 4, 9, 3, 7, 11, 2, 4, 8, 3, 11};
constexpr int cells = std::size(icons);
constexpr int fastRounds = 3;
constexpr int hostIcon = 11;

// Where the light may stop, by the prize's kind from 1. All places of a kind show the same icon.
const std::vector<int> stopCells[] = {{12, 1}, {18, 7}, {2, 9, 15, 21}, {3, 8, 13, 19}, {5}, {6, 11, 17, 22}};

}  // namespace

void LaohujiCell::bind(Binder& layout) {
    layout.member("_selected", _selected).member("_laohuji_Icon", _laohuji_Icon);
}

void LaohujiCell::setIcon(int number) {
    _laohuji_Icon->setFrame(FrameCache::find(format("laohuji_icon_%d.png", number)));
}

void ActivityLaohuji::bind(Binder& layout) {
    layout.member("_cellNodes", _cellNodes).member("_count", _count);
    layout.handler("Rotation:", &ActivityLaohuji::send);
}

void ActivityLaohuji::onEnter() {
    Layer::onEnter();
    const auto& nodes = _cellNodes->children();
    for (std::size_t i = 0; i < std::min(nodes.size(), std::size(icons)); ++i)
        if (auto* cell = dynamic_cast<LaohujiCell*>(nodes[i].get())) cell->setIcon(icons[i]);
    showCount();
}

// The scene ends, and boxes with it: nothing is told.
void ActivityLaohuji::onExit() {
    for (const auto& item : std::exchange(_awardItems, {})) UserControl::addItem(*item);
    Layer::onExit();
}

void ActivityLaohuji::showCount() {
    if (!_isSpinning) _count->setText(std::to_string(player().getDialTimes()));
}

void ActivityLaohuji::light(int cell) {
    const auto& nodes = _cellNodes->children();
    for (std::size_t i = 0; i < nodes.size(); ++i)
        if (auto* one = dynamic_cast<LaohujiCell*>(nodes[i].get())) one->light(int(i) == cell % cells);
}

// ---- A spin

void ActivityLaohuji::send() {
    if (std::exchange(_isSpinning, true)) return;
    control::ActivityControl::shareActivityControl().claim("dial.getDial");
}

void ActivityLaohuji::setAward_num(int kind) {
    if (kind < 1 || kind > int(std::size(stopCells))) return;
    const auto& places = stopCells[kind - 1];
    _stopCell = places[std::size_t(lrand48() % 100) % places.size()];
}

// Goes on from where it stopped last.
void ActivityLaohuji::Rotation() {
    _isSpinning = true;
    _firstStep = _step = _stopCell;
    _waited = 0;
    schedule(&ActivityLaohuji::advance, 0);
}

int ActivityLaohuji::lastStep() const {
    return fastRounds * cells - 1 + _stopCell;
}

// How long the light stays where it is: it runs up over the first steps and slows down over the last ones.
float ActivityLaohuji::pause() const {
    constexpr float cruising = 0.02f, starting = 0.14f, ending = 0.32f, standing = 0.7f;
    constexpr int runUp = 9, slowDown = 16;
    const int left = lastStep() - _step;
    if (left <= 0) return standing;
    const float early = float(std::max(runUp - (_step - _firstStep), 0)) / runUp;
    const float late = float(std::max(slowDown - left, 0)) / slowDown;
    return cruising + starting * early * early + ending * late * late;
}

void ActivityLaohuji::advance(float seconds) {
    _waited += seconds;
    _sinceClick += seconds;
    for (float rest = pause(); _waited >= rest; rest = pause()) {
        if (_step >= lastStep()) return stop();
        _waited -= rest;
        light(++_step);
        click();
    }
}

void ActivityLaohuji::click() {
    constexpr float shortest = 0.05f;  // faster ones would be a hum
    GameSceneControl& sounds = GameSceneControl::getInstance();
    if (_step == lastStep()) {
        sounds.playEffect("fx_chime.mp3");
        runSequence(_cellNodes->children()[std::size_t(_step % cells)].get(), "won");
    } else if (_sinceClick >= shortest) {
        _sinceClick = 0;
        sounds.playEffect("fx_tick.mp3");
    }
}

void ActivityLaohuji::stop() {
    unschedule(&ActivityLaohuji::advance);
    _isSpinning = false;
    if (_stopCell > 0 && icons[_stopCell - 1] == hostIcon)
        Alert::create()->showAlert(ALERT_TYPE::ok, "恭喜你", "您可至越夜越嗨活动中预约一位美女主播", {});
    settle();
    showCount();
}

void ActivityLaohuji::setAwardItems(const gameobject::List<gameobject::RewardItem>& items) {
    _awardItems = items;
    if (_isLeft) settle();
}

void ActivityLaohuji::leave() {
    _isLeft = true;
    settle();
}

void ActivityLaohuji::settle() {
    if (const auto items = std::exchange(_awardItems, {}); !items.empty()) UserControl::getItems(items);
}
