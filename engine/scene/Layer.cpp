#include "engine/scene/Layer.h"

#include "engine/scene/Stage.h"

namespace engine {

namespace {
// As large as the window, scaling from its middle.
void fillWindow(Node& node) {
    node.setAnchor({0.5f, 0.5f});
    node.setIgnoreAnchor(true);
    node.setContentSize(Stage::get().windowSize());
}
}  // namespace

bool Layer::init() {
    fillWindow(*this);
    return true;
}

void Layer::setTouchEnabled(bool enabled) {
    if (_touchEnabled == enabled) return;
    _touchEnabled = enabled;
    if (!isOnStage()) return;
    if (enabled) {
        registerTouch();
    } else {
        Stage::get().touches().remove(this);
    }
}

void Layer::setTouchPriority(int priority, bool swallows) {
    _touchPriority = priority;
    _swallows = swallows;
    Stage::get().touches().setPriority(this, priority, swallows);
}

void Layer::registerTouch() {
    Stage::get().touches().add(this, _touchPriority, _swallows);
}

void Layer::onEnter() {
    if (_touchEnabled) registerTouch();
    Node::onEnter();
}

void Layer::onExit() {
    if (_touchEnabled) Stage::get().touches().remove(this);
    Node::onExit();
}

bool Scene::init() {
    fillWindow(*this);
    return true;
}

}  // namespace engine
