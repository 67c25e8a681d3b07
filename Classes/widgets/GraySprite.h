#pragma once

#include "Classes/widgets/Common.h"

// A picture that can turn grey. It always shows the picture's own colours and alpha: tint and opacity have no effect.
class GraySprite : public Sprite {
public:
    static Ref<GraySprite> create() { return createWithInit<GraySprite>(); }

    // 1 is grey, any other value isn't.
    void setIsGray(int flag);
    int getIsGray() const { return _isGray; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    int _isGray = 0;
};
