#include "Classes/fight/BattlePictures.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Classes/fight/RoleWidget1.h"
#include "Classes/fight/SpecialSkillView.h"
#include "Classes/util/Tool.h"
#include "Classes/widgets/DialogLayer.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/Order.h"
#include "engine/base/MainQueue.h"

namespace {

constexpr int usualSpell = 1, spellCount = 1000;  // a skill's number ends with that of its looks

Weak<BattlePictures> instance;

constexpr int mapCount = 13;

// The battle is paid for: nothing may come in between.
struct Cover : DialogLayer {
    bool onInitDialog() override { return true; }
};

}  // namespace

BattlePictures::BattlePictures() : anyMap(util::Tool::randomBetweenInt(mapCount, 1)) {
    // Every figure stands on these, every battle shows the others.
    wantFirst({"yingying.png", "dizuo.plist", "anisprite_effect.plist", "ani_aura.plist"});
    want({"general1.plist", "barrier.plist", "enter_action.plist", "redNO.png", "greenNO.png", "critNO.png", "miss.png",
          RoleWidget1::weaponArc});
}

Ref<BattlePictures> BattlePictures::current() {
    if (const auto kept = instance.lock()) return kept;
    const auto fresh = make<BattlePictures>();
    instance = fresh;
    return fresh;
}

Ref<BattlePictures> BattlePictures::take() {
    auto taken = current();
    instance = nullptr;
    return taken;
}

const SpellEffectInfo* BattlePictures::looksOf(int skill) {
    const auto& tables = util::tables();
    const SpellEffectInfo* looks = tables.getSpellEffectInfoByID(skill % spellCount);
    return looks ? looks : tables.getSpellEffectInfoByID(usualSpell);
}

void BattlePictures::wantSpell(int skill) {
    const SpellEffectInfo* looks = looksOf(skill);
    if (!looks) return;
    if (looks->getHasFeature()) SpecialSkillView::wantPictures(*this, looks->getFeature());
    if (looks->getHasXufa()) want({looks->getXufa()});
    if (looks->getHasFly()) want({looks->getFlyAnimationSprite(), looks->getFlySprite()});
    if (looks->getHasOutCome()) want(looks->getOutCome());
    want({looks->getOutComeSound()});
}

void BattlePictures::wantFigure(const gameobject::Hero& hero) {
    wantFirst({format("animation_avatar_%d.png", hero.getHeroIMGID())});
}

void BattlePictures::read(const std::string& file) {
    const TextureCache::Together together;
    ReadAhead::read(file);
}

void BattlePictures::whenFirstIsThere(const std::function<void()>& begin) {
    if (isFirstThere()) return begin();
    const auto cover = createWithInit<Cover>();
    cover->setTouchPriority(order::first, true);
    Stage::get().touches().cancelAll();
    waitForFirst(begin, cover, Weak<Object>(&player()));
}

void BattlePictures::waitForFirst(const std::function<void()>& begin, const Ref<Node>& cover,
                                  const Weak<Object>& player) {
    if (!isFirstThere())
        return onMainThread(
            [self = Ref<BattlePictures>(this), begin, cover, player] { self->waitForFirst(begin, cover, player); });
    cover->removeFromParent();
    if (player) begin();  // he may have been sent away meanwhile
}
