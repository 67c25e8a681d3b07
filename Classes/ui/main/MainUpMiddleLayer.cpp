#include "Classes/ui/main/MainUpMiddleLayer.h"

#include "Classes/control/UserControl.h"
#include "Classes/data/DataManager.h"
#include "Classes/object/Rules.h"

namespace {

constexpr int hour = 3600;
constexpr float fillSeconds = 2;
constexpr Vec2 energyInset{3, 4};

float staminaPercent() {
    return static_cast<float>(player().getManual()) * 100 / static_cast<float>(player().getMaxManual());
}

}  // namespace

void MainUpMiddleLayer::bind(Binder& layout) {
    layout.member("_expBar", _expBar)
        .member("_energyBar", _energyBar)
        .member("_expFullBar", _expFullBar)
        .member("_strength", _strength)
        .member("_remainTime", _remainTime)
        .member("_exp", _exp);
}

void MainUpMiddleLayer::onEnter() {
    Layer::onEnter();
    _strength->setZ(1);
    if (_expProgress) _expProgress->removeFromParent();
    add(_expProgress = ProgressBar::create(Sprite::fromFrameName("hud_exp.png").get()));
    if (!_energyProgress) {
        add(_energyProgress = ProgressBar::create(Sprite::fromFrameName("hud_energy.png").get()));
        _energyProgress->setPosition(_energyBar->position() + energyInset);
        _energyProgress->setPercent(staminaPercent());
    }
    if (_fullWidth == 0) _fullWidth = _expFullBar->contentSize().width;
    const Size window = Stage::get().windowSize(), size = contentSize();
    setAnchor({0, 0});
    setPosition((window.width - size.width) / 2, window.height - size.height);
}

void MainUpMiddleLayer::refresh() {
    const gameobject::User& user = player();
    const int needed = user.getCurrentLevelMAXEXP();
    if (_expProgress) {
        _expProgress->setPosition(_expBar->position());
        _expProgress->run(progressTo(fillSeconds, 100));
    }
    if (_energyProgress) _energyProgress->setPercent(staminaPercent());
    if (_expFullBar->frame() && needed > 0) {
        Rect shown = _expFullBar->frame()->rect;
        shown.width = _fullWidth * static_cast<float>(user.getExp()) / static_cast<float>(needed);
        _expFullBar->setTextureRect(shown);
    }
    _exp->setText(format("%d / %d", user.getExp(), needed));
    _strength->setText(format("%d / %d", user.getManual(), user.getMaxManual()));
    const auto left = static_cast<int>((user.getUpdateManualTime() - util::Tool::currentTimeNow()) % hour);
    _remainTime->setText(format("%02d:%02d", std::max(left, 0) / 60, std::max(left, 0) % 60));
}

void MainUpMiddleLayer::timeUpdate(float) {
    gameobject::User& user = player();
    const int now = util::Tool::currentTimeNow();
    if (user.getManual() < user.getMaxManual() && user.getUpdateManualTime() < now) {
        user.setUpdateManualTime(now + rules::secondsForStamina);
        loadManual();
    }
    refresh();
}

void MainUpMiddleLayer::loadManual() {
    control::UserControl::shareUserControl().ask("user.GetManual");
}
