#include "Classes/widgets/GraySprite.h"

void GraySprite::setIsGray(int flag) {
    _isGray = flag;
    setGrey(flag == 1);
}

void GraySprite::draw(Renderer& renderer, const Transform& toWorld) {
    if (!frame()) return;
    const Size size = contentSize();
    const Look look{.blend = blend(), .grey = isGrey(), .flipX = isFlippedX(), .flipY = isFlippedY()};
    renderer.picture(*frame(), {0, 0, size.width, size.height}, toWorld, look);
}
