#pragma once

#include "Classes/data/UserHero.h"
#include "Classes/widgets/Common.h"
#include "engine/base/Plist.h"

// A hero in full figure, as battles and many screens show him: a body on the pedestal of his quality, with what floats
// around it. All of that comes from his role file; without one he is a still picture. It stands around its origin and
// has no size.
class AnimationSprite : public Node {
public:
    // Null when there isn't even a still picture.
    static Ref<AnimationSprite> create(const gameobject::UserHero* hero);
    static Ref<AnimationSprite> create(int imageId);
    // Without pedestal and decorations; anybody's when he has none.
    static Ref<SpriteFrame> stillPicture(int imageId);
    AnimationSprite();
    ~AnimationSprite() override;

    // Shows another hero, or the same one after a change.
    bool resetFundus(const gameobject::UserHero* hero);
    // From what a role file holds; false when something is missing.
    bool initWithRole(const Plist& role, int quality);
    // Tints the body and all that repeats it.
    void tintBody(float delay, float seconds, Color color);
    // The body alone, about its feet; the pedestal stays.
    void lean(float degrees);

    bool isAnimated = false;  // else the still picture, which screens show larger
    const Ref<Sprite> roleSprite = Sprite::create();
    const Ref<Sprite> fundusSprite = Sprite::create();

private:
    bool initWithFile(const gameobject::Hero& hero);
    bool addAnimateSprite(const Plist& entry);
    Ref<Sprite> makeSprite(const std::string& name, int kind);
    bool initSprite(int role, int type);
    template <class F>
    void eachOtherBody(F&& change);
    bool init(int imageId);
    void removeAllAnimateSprite();

    std::vector<Ref<Sprite>> _decorations;
    std::vector<Ref<Object>> _sheets;  // held for the decorations
};
