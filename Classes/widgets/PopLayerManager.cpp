#include "Classes/widgets/PopLayerManager.h"

#include "Classes/widgets/Order.h"

// ---- Tooltip

namespace {
constexpr float growSeconds = 0.1f;
}

bool PopLayer::init() {
    if (!Layer::init()) return false;
    setScale(0);
    if (Scene* scene = Stage::get().sceneForBoxes()) scene->add(this, order::tooltipDepth);
    return true;
}

void PopLayer::showPop() {
    run(scaleTo(growSeconds, 1));
}

void PopLayer::hidePop() {
    stopActions();  // it may still be growing
    run(sequence({scaleTo(growSeconds, 0), call(this, &PopLayer::close)}));
}

void PopLayer::addText(Node* tooltip, const std::string& text) {
    const auto label = Label::create(text, 30);
    const Size inner = label->contentSize(), outer{inner.width + 40, inner.height + 20},
               window = Stage::get().windowSize();
    const auto box = ColorLayer::create({0, 0, 0, 180}, outer);
    box->setIgnoreAnchor(false);
    box->setAnchor({0.5f, 0.5f});
    box->setPosition(Vec2{window.width / 2, window.height / 2});
    label->setPosition(outer.width / 2, outer.height / 2);
    box->add(label);
    tooltip->add(box);
}

// ---- Registry

bool PopLayerManager::init() {
    if (!Layer::init()) return false;
    setTouchPriority(order::tooltips, true);
    setTouchEnabled(true);
    return true;
}

void PopLayerManager::registerCCMenuItem(Node* node, PopKind kind, Fill fill) {
    std::erase_if(_entries, [](const Entry& entry) { return !entry.node; });
    if (node && !isRegister(node)) _entries.push_back({node, kind, std::move(fill)});
}

void PopLayerManager::registerText(Node* node, const std::string& text) {
    registerCCMenuItem(node, PopKind::sprite,
                       Fill::always([text](Node* tooltip, Node*) { PopLayer::addText(tooltip, text); }));
}

void PopLayerManager::unregister(const Node* node) {
    std::erase_if(_entries, [node](const Entry& entry) { return !entry.node || entry.node == node; });
}

bool PopLayerManager::isRegister(const Node* node) const {
    return node && std::any_of(_entries.begin(), _entries.end(), [node](const Entry& e) { return e.node == node; });
}

bool PopLayerManager::isUnderABox() {
    const Scene* scene = Stage::get().runningScene();
    if (!scene) return false;
    return std::any_of(scene->children().begin(), scene->children().end(), [](const Ref<Node>& child) {
        const auto* box = dynamic_cast<const Layer*>(child.get());
        return box && box->z() == order::boxDepth && box->isVisible() && box->isTouchEnabled();
    });
}

bool PopLayerManager::touchBegan(const Touch& touch) {
    if (_tooltip || isUnderABox() || (parent() && !parent()->isVisibleWithAncestors())) return false;
    for (const Entry& entry : _entries) {
        const Node* node = entry.node.get();
        if (!node) continue;
        if (!node->isVisible()) return false;  // also for those that come after it
        if (!node->parent()) continue;
        const Size size = node->contentSize();
        Vec2 corner = node->position();
        if (!node->ignoresAnchor()) corner -= Vec2{size.width * node->anchor().x, size.height * node->anchor().y};
        corner = node->parent()->nodeToWorld(corner);
        if (!Rect{corner.x, corner.y, size.width, size.height}.contains(touch.location)) continue;
        hold(Entry(entry), touch);
        return true;
    }
    return false;
}

void PopLayerManager::hold(const Entry& entry, const Touch& touch) {
    const Ref<Node> self(this), node = entry.node.lock();
    _held = entry;
    const Ref<PopLayer> tooltip = _tooltip = PopLayer::create();
    tooltip->showPop();
    entry.fill(tooltip.get(), node.get());
    if (entry.kind != PopKind::menuItem || !node->parent()) return;
    const Ref<Node> menu = node->parent();
    menu->touchBegan(touch);
    if (auto* item = dynamic_cast<MenuItem*>(node.get())) item->select();
}

void PopLayerManager::release(const Touch& touch, void (TouchHandler::*step)(const Touch&)) {
    const Ref<Node> self(this);
    if (const Ref<PopLayer> tooltip = std::exchange(_tooltip, nullptr)) tooltip->hidePop();
    const Entry held = std::exchange(_held, {});
    const Ref<Node> node = held.node.lock();
    if (!node || !node->parent() || !isRegister(node.get())) return;
    const Ref<Node> parent = node->parent();
    TouchHandler& handler = *parent;
    (handler.*step)(touch);
    auto* item = dynamic_cast<MenuItem*>(node.get());
    if (item && held.kind == PopKind::menuItem) item->unselect();
}

// The manager goes to another scene, and the tooltip with the old one.
void PopLayerManager::onExit() {
    if (const Ref<PopLayer> tooltip = std::exchange(_tooltip, nullptr)) tooltip->close();
    _held = {};
    Layer::onExit();
}
