#include "Classes/widgets/PromptLayer.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/widgets/Order.h"

namespace {

// The features in the order in which they are told of. Those of the practice menu have a second picture with their own
// name.
struct Feature {
    gameobject::LockMenuType type;
    const char* picture;
    const char* practice;
};
constexpr const char* practiceMenu = "prompt_molian.png";
constexpr Feature features[] = {
    {gameobject::lm_Sea, practiceMenu, "molian_sea.png"},
    {gameobject::lm_CanWu, "prompt_canwu.png", nullptr},
    {gameobject::lm_ZhenFa, "prompt_zhenfa.png", nullptr},
    {gameobject::lm_DouFa, practiceMenu, "molian_doufa.png"},
    {gameobject::lm_PaTa, practiceMenu, "molian_pata.png"},
    {gameobject::lm_BaoKu, practiceMenu, "molian_baoku.png"},
    {gameobject::lm_Welkin, practiceMenu, "molian_welkin.png"},
    {gameobject::lm_Dragon, "prompt_longhun.png", nullptr},
};

// Where the mark "opened" stands: behind the text, or behind its second line.
constexpr Vec2 openedBesideOne{585, 360}, openedBesideTwo{646, 360};

// A feature that the table doesn't have is always open, so there is nothing to tell.
bool opens(const Feature& feature, int level) {
    const auto* lock = util::tables().getLockInfo(feature.type);
    return lock && level >= lock->getLevel();
}

}  // namespace

void PromptLayer::bind(Binder& layout) {
    layout.member("_promptSprite", _promptSprite).member("_molian", _molian).member("_opened", _opened);
}

void PromptLayer::onEnter() {
    setTouchPriority(order::menu, true);
    setTouchEnabled(true);
    Layer::onEnter();
}

bool PromptLayer::readData(gameobject::User* user) {
    FrameCache::holdSheet("prompt.plist");
    gameobject::User* current = DataManager::shareDataManager().getUser();
    if (!user) user = current;
    for (int number = std::size(features); number > current->getPromptFlag(); --number) {
        const Feature& feature = features[number - 1];
        if (!opens(feature, user->getLevel())) continue;
        current->setPromptFlag(number);
        _promptSprite->initWithFrameName(feature.picture);
        if (feature.practice) _molian->initWithFrameName(feature.practice);
        _molian->setVisible(feature.practice);
        _opened->setPosition(feature.practice ? openedBesideTwo : openedBesideOne);
        return true;
    }
    close();
    return false;
}

void PromptLayer::close() {
    removeFromParent();
}
