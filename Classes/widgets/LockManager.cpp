#include "Classes/widgets/LockManager.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/PopLayerManager.h"

using gameobject::LockMenuType;

namespace {

constexpr Color lockedColor{102, 102, 102};
constexpr int blinkDepth = 153;  // how much darker
constexpr float halfBlink = 0.5f, burstSeconds = 0.5f, burstScale = 1.5f;

bool isReached(const gameobject::LockInfo& lock) {
    return player().getLevel() >= lock.getLevel();
}

}  // namespace

LockManager::LockManager() {
    for (const auto& [type, info] : util::tables().lockInfoMap()) _locks.push_back({info});
}

bool LockManager::isUnLock(LockMenuType type) {
    const gameobject::LockInfo* lock = util::tables().getLockInfo(type);
    return !lock || isReached(*lock);
}

LockManager::Lock* LockManager::find(LockMenuType type) {
    const auto found =
        std::find_if(_locks.begin(), _locks.end(), [type](const Lock& lock) { return lock.info->getType() == type; });
    return found == _locks.end() ? nullptr : &*found;
}

void LockManager::timeUpdate(float) {
    for (Lock& lock : _locks) {
        const auto item = lock.item.lock();
        if (!item) continue;
        if (lock.state == State::waiting && !isReached(*lock.info)) {
            lock.state = State::locked;
            cover(lock);
        } else if (lock.state == State::locked && isReached(*lock.info)) {
            lock.state = State::ready;
            item->setColor({});
            if (auto* tooltips = GameSceneControl::getInstance().getPopManager())
                tooltips->unregister(lock.padlock.get());
            blink(lock);
        }
    }
}

void LockManager::setMenuItem(LockMenuType type, MenuItem* item) {
    Lock* lock = find(type);
    if (!lock || lock->state == State::gone) return;
    lock->item = item;
    if (!item || lock->state == State::waiting) return;
    cover(*lock);
    if (lock->state == State::ready) blink(*lock);
}

void LockManager::cover(Lock& lock) {
    const auto item = lock.item.lock();
    const bool isLocked = lock.state == State::locked;
    item->setColor(isLocked ? lockedColor : Color{});
    if (!item->parent()) return;
    const auto padlock =
        ImageItem::create(Sprite::fromFrameName("genera_lock_d.png"), Sprite::fromFrameName("genera_lock_z.png"));
    padlock->setAnchor(item->anchor());
    padlock->setIgnoreAnchor(item->ignoresAnchor());
    padlock->setPosition(item->position());
    item->parent()->add(padlock, item->z() + 1);
    lock.padlock = padlock;
    if (auto* tooltips = GameSceneControl::getInstance().getPopManager(); tooltips && isLocked)
        tooltips->registerCCMenuItem(padlock.get(), PopKind::menuItem, this, &LockManager::fillTooltip);
}

void LockManager::blink(const Lock& lock) const {
    const auto padlock = lock.padlock.lock();
    if (!padlock) return;
    padlock->run(repeatForever(sequence({tintBy(halfBlink, -blinkDepth, -blinkDepth, -blinkDepth),
                                         tintBy(halfBlink, blinkDepth, blinkDepth, blinkDepth)})));
}

bool LockManager::isClickReadyUnlock(LockMenuType type) {
    Lock* lock = find(type);
    if (!lock || lock->state != State::ready) return false;
    const auto padlock = lock->padlock.lock();
    if (!padlock) {  // it went with its screen
        lock->state = State::gone;
        return false;
    }
    padlock->stopActions();
    padlock->run(together(
        {fadeOut(burstSeconds), sequence({scaleTo(burstSeconds, burstScale), call(this, &LockManager::burst)})}));
    return true;
}

void LockManager::burst(Node* padlock) {
    for (Lock& lock : _locks)
        if (lock.padlock == padlock) lock.state = State::gone;
    padlock->removeFromParent();
}

void LockManager::fillTooltip(Node* tooltip, Node* padlock) {
    for (const Lock& lock : _locks)
        if (lock.padlock == padlock && lock.state == State::locked) PopLayer::addText(tooltip, lock.info->getText());
}
