#include "Classes/fight/BattlePictures.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/fight/RoleWidget1.h"
#include "Classes/fight/SpecialSkillView.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

constexpr int usualSpell = 1, spellCount = 1000;  // a skill's number ends with that of its looks

Weak<BattlePictures> instance;

Ref<Object> read(const std::string& file) {
    if (file.ends_with(".plist")) return FrameCache::holdSheet(file);
    if (file.ends_with(".ccbi")) return readLayout(file, GameSceneControl::screenClasses());
    if (!file.ends_with(".mp3")) return TextureCache::load(file);
    GameSceneControl::getInstance().preloadEffect(file);
    return nullptr;
}

}  // namespace

BattlePictures::BattlePictures() {
    // Every battle shows these.
    for (const char* file : {"general1.plist", "barrier.plist", "yingying.png", "enter_action.plist", "redNO.png",
                             "greenNO.png", "critNO.png", "miss.png", RoleWidget1::weaponArc})
        want(file);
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

void BattlePictures::want(const std::string& file) {
    if (!file.empty() && _known.insert(file).second) _wanted.push_back(file);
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
    if (looks->getHasXufa()) want(looks->getXufa());
    if (looks->getHasFly()) {
        want(looks->getFlyAnimationSprite());
        want(looks->getFlySprite());
    }
    if (looks->getHasOutCome())
        for (const std::string& sheet : looks->getOutCome()) want(sheet);
    want(looks->getOutComeSound());
}

void BattlePictures::wantFigure(const gameobject::Hero& hero) {
    want(format("animation_avatar_%d.png", hero.getHeroIMGID()));
}

bool BattlePictures::readNext() {
    if (_read == _wanted.size()) return false;
    const std::string& next = _wanted[_read];
    const bool isPicture = !next.ends_with(".ccbi") && !next.ends_with(".mp3");
    if (isPicture && !TextureCache::decodeAhead(next)) return true;
    ++_read;
    if (auto held = read(next)) _held.push_back(std::move(held));
    return true;
}
