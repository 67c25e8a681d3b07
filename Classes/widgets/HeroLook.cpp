#include "Classes/widgets/HeroLook.h"

#include "Classes/widgets/AnimationSprite.h"

const QualityLook& qualityLook(int quality) {
    static constexpr QualityLook looks[] = {
        {"", {0, 0, 0}, {246, 234, 208}},       {"白", {243, 239, 224}, {242, 242, 238}},
        {"绿", {147, 255, 6}, {126, 217, 87}},  {"蓝", {6, 225, 225}, {93, 184, 255}},
        {"紫", {239, 0, 254}, {210, 139, 255}}, {"橙", {255, 229, 1}, {255, 177, 61}},
    };
    return looks[quality >= 1 && quality < int(std::size(looks)) ? quality : 0];
}

void showElement(Sprite& sprite, int element) {
    sprite.setFrameName(format("wuxing_%d.png", std::max(element, 1)));
}

void showOccupation(Sprite& sprite, int job) {
    sprite.setFrameName(format("hero_occupation_%d.png", std::max(job, 0)));
}

void showStars(const std::vector<Ref<Sprite>>& stars, int count) {
    for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->setVisible(int(i) < count);
}

void showFigure(Node& holder, const gameobject::UserHero& hero) {
    constexpr float stillScale = 1.5f;
    Ref<AnimationSprite> figure(holder.childAs<AnimationSprite>(0));
    if (figure) {
        figure->setVisible(figure->resetFundus(&hero));
    } else {
        figure = AnimationSprite::create(&hero);
        if (!figure) return;
        holder.add(figure);
    }
    figure->setScale(figure->isAnimated ? 1 : stillScale);
}

void showStoryFigure(Node& node, const gameobject::Hero& hero) {
    FrameCache::holdSheet("dizuo.plist");
    if (auto* pedestal = node.childAs<Sprite>(0))
        pedestal->setFrameName(format("fundus_%d.png", std::max(hero.getHeroQuality() - 1, 0)));
    if (auto* body = node.childAs<Sprite>(1))
        body->initWithFile(format("animation_avatar_%d.png", hero.getHeroIMGID()));
}

void HeroHeader::bind(Binder& layout) {
    layout.member("_name", _name).member("_lvValue", _lvValue).member("_leaderValue", _leaderValue);
    layout.member("_qualityValue", _qualityValue).member("_bodybackSprite", _bodybackSprite);
    layout.member("_occupation", _occupation).member("_nature", _nature).member("_stars", _stars);
}

void HeroHeader::show(const gameobject::UserHero& hero) {
    constexpr float pictureScale = 0.7f;
    const gameobject::Hero& kind = *hero.getHero();
    _name->setText(kind.getHeroName());
    _lvValue->setText(format(": %d", hero.getHeroLevel()));
    _leaderValue->setText(std::to_string(kind.getHeroLeaderships()));
    const QualityLook& quality = qualityLook(kind.getHeroQuality());
    _qualityValue->setText(quality.word);
    _qualityValue->setColor(quality.color);
    _bodybackSprite->initWithFile(format("sample_%d.png", kind.getHeroIMGID()));
    _bodybackSprite->setScale(pictureScale);
    showOccupation(*_occupation, kind.getHeroOccupation());
    showElement(*_nature, hero.getAttr());
    showStars(_stars, kind.getHeroStar());
    for (const auto& picture : {_bodybackSprite, _occupation, _nature}) picture->setVisible(true);
}

void HeroHeader::clear() {
    for (const auto& text : {_name, _lvValue, _leaderValue, _qualityValue}) text->setText("");
    for (const auto& picture : {_bodybackSprite, _occupation, _nature}) picture->setVisible(false);
    showStars(_stars, 0);
}

namespace {

std::string nameIn(std::initializer_list<const char*> names, int kind) {
    return kind >= 1 && kind <= int(names.size()) ? names.begin()[kind - 1] : "";
}

}  // namespace

std::string statName(int kind) {
    return nameIn({"攻击", "血量", "物防", "法防", "暴击", "命中", "韧性", "闪避"}, kind);
}

std::string destinyStatName(int kind) {
    return nameIn({"生命", "攻击", "暴击", "韧性", "命中", "闪避", "物防", "法防"}, kind);
}

std::string destinyText(const gameobject::Destiny& destiny) {
    using Stat = gameobject::EqProperty;
    const int type = destiny.getValueType();
    if (type != Stat::Flat && type != Stat::Percent) return "";
    return format("增加%s %d%s", destinyStatName(destiny.getPropertyType()).c_str(), destiny.getPropertyValue(),
                  type == Stat::Percent ? "%" : "");
}

std::string statText(const gameobject::EqProperty& stat) {
    using Stat = gameobject::EqProperty;
    const bool isFlat = stat.getValueType() == Stat::Flat;
    const std::string name = statName(stat.getPropertyType());
    if (name.empty() || (isFlat && stat.getPropertyType() >= Stat::Crit)) return "";
    return name + format(isFlat ? ": +%d" : ": +%d%%", stat.getPropertyValue());
}

using gameobject::UserHero;

Ref<UserHero> cardAs(const UserHero& card, int heroId, int level) {
    const auto changed = UserHero::create();
    changed->clone(card);
    changed->setHeroEquipses(card.getHeroEquipses());
    changed->setHeroID(heroId);
    changed->setHeroLevel(level);
    changed->loadObjects();
    return changed;
}

const HeroStat heroStats[heroStatCount] = {
    {[](const UserHero& hero) { return float(hero.getHP()); },
     [](const UserHero& hero) { return float(hero.getHpFinal()); }, false},
    {[](const UserHero& hero) { return float(hero.getAttack()); },
     [](const UserHero& hero) { return float(hero.getAttackFinal()); }, false},
    {[](const UserHero& hero) { return hero.getpDef(); }, [](const UserHero& hero) { return hero.getpDefFinal(); },
     false},
    {[](const UserHero& hero) { return hero.getmDef(); }, [](const UserHero& hero) { return hero.getmDefFinal(); },
     false},
    {[](const UserHero& hero) { return float(hero.getHero()->getHeroCrit()); },
     [](const UserHero& hero) { return hero.getCritAddPercent(); }, true},
    {[](const UserHero& hero) { return float(hero.getHero()->getHeroBatting()); },
     [](const UserHero& hero) { return hero.getBattingAddPercent(); }, true},
    {[](const UserHero& hero) { return float(hero.getHero()->getHeroDodge()); },
     [](const UserHero& hero) { return hero.getDodgeAddPercent(); }, true},
    {[](const UserHero& hero) { return float(hero.getHero()->getHeroToughness()); },
     [](const UserHero& hero) { return hero.getToughnessAddPercent(); }, true},
};

void bindStats(Binder& layout, StatLabels& labels, const char* ending, const StatNames& names) {
    for (std::size_t i = 0; i < heroStatCount; ++i) layout.member(format("_%s%s", names[i], ending), labels[i]);
}

void showBonus(const StatLabels& labels, const UserHero& hero, const gameobject::HeroBonus& bonus) {
    const auto whole = [](int base, int points, int percent) {
        return float(points >= 1 ? points : percent >= 1 ? std::int64_t(base) * percent / 100 : 0);
    };
    const auto part = [](float base, float points, float percent) {
        return points >= 1 ? points : percent >= 1 ? base * percent / 100 : 0;
    };
    const StatValues values{whole(hero.getHP(), bonus.HP, bonus.HPPercent),
                            whole(hero.getAttack(), bonus.Attack, bonus.AttackPercent),
                            part(hero.getpDef(), bonus.pDef, bonus.PDefAddPercent),
                            part(hero.getmDef(), bonus.mDef, bonus.MDefAddPercent),
                            bonus.CritAddPercent,
                            bonus.BattingAddPercent,
                            bonus.DodgeAddPercent,
                            bonus.ToughnessAddPercent};
    for (std::size_t i = 0; i < heroStatCount; ++i) labels[i]->setText("+" + heroStats[i].text(values[i]));
}

void showGain(const HeroStat& stat, const Label& value, Label& gain, float amount) {
    gain.setText("+" + stat.text(amount));
    gain.setVisible(amount > 0 && stat.text(amount) != stat.text(0));
    gain.setX(value.position().x + value.contentSize().width);
}
