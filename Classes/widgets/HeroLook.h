#pragma once

#include <array>

#include "Classes/data/UserHero.h"
#include "Classes/widgets/Common.h"

// How screens tell what a hero is.
struct QualityLook {
    const char* word;
    Color color;
    Color name;  // the same, quieter: for names on dark ground
};
const QualityLook& qualityLook(int quality);  // an unknown one has no word

void showElement(Sprite& sprite, int element);
void showOccupation(Sprite& sprite, int job);
void showStars(const std::vector<Ref<Sprite>>& stars, int count);
// The living figure in its holder, which has room for nobody else.
void showFigure(Node& holder, const gameobject::UserHero& hero);
// For the stories that layouts tell of him: pedestal and body are the node's first two sprites.
void showStoryFigure(Node& node, const gameobject::Hero& hero);

// How a page about one hero names him. The parts are members of its layout: picture, stars, job, element, name, level,
// leadership and quality.
class HeroHeader {
public:
    void bind(Binder& layout);
    void show(const gameobject::UserHero& hero);
    void clear();  // while none is chosen

private:
    Ref<Label> _name, _lvValue, _leaderValue, _qualityValue;
    Ref<Sprite> _occupation, _nature, _bodybackSprite;
    std::vector<Ref<Sprite>> _stars;
};

// What a piece of equipment, a set or the dragon adds, by EqProperty's kinds: "攻击"; destinies count theirs
// differently. An unknown one has no name.
std::string statName(int kind);
std::string destinyStatName(int kind);
std::string destinyText(const gameobject::Destiny& destiny);  // "增加生命 40" or "增加生命 3%"
// "攻击: +12" or "攻击: +12%". Rates have no points: such a stat has no text.
std::string statText(const gameobject::EqProperty& stat);

// The card as it would be, with all that it wears.
Ref<gameobject::UserHero> cardAs(const gameobject::UserHero& card, int heroId, int level);

// The eight numbers that make a hero strong, in the order in which screens name them.
struct HeroStat {
    float (*base)(const gameobject::UserHero& hero);
    float (*total)(const gameobject::UserHero& hero);  // with all that is added
    bool isRate;

    std::string text(float value) const { return format(isRate ? "%.0f%%" : "%.0f", double(value)); }
};
constexpr std::size_t heroStatCount = 8;
extern const HeroStat heroStats[heroStatCount];

using StatLabels = std::array<Ref<Label>, heroStatCount>;
using StatValues = std::array<float, heroStatCount>;
using StatNames = std::array<const char*, heroStatCount>;
constexpr StatNames statNames{"hp", "att", "pDef", "mDef", "crit", "hit", "dodge", "tenacity"};
constexpr StatNames pageStatNames{"hp", "attack", "wufang", "fafang", "crit", "hit", "dodge", "renxing"};
// "_hpValue", "_attValue", ... with the ending "Value".
void bindStats(Binder& layout, StatLabels& labels, const char* ending, const StatNames& names = statNames);
// What one source adds to the hero, such as all of his destinies: "+120", "+3%". Points hide percents.
void showBonus(const StatLabels& labels, const gameobject::UserHero& hero, const gameobject::HeroBonus& bonus);
// What is added stands right behind the value, and only when it is anything.
void showGain(const HeroStat& stat, const Label& value, Label& gain, float amount);
