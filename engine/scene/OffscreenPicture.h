#pragma once

#include "engine/scene/Sprite.h"

namespace engine {

// A picture that other nodes are drawn into, with an alpha of its own. Stands with its middle on its position.
//     picture->begin({0, 0, 0, 180}); picture->paint(hole); picture->end();
class OffscreenPicture : public Node {
public:
    // In points, cut to whole numbers.
    static Ref<OffscreenPicture> create(float width, float height);

    void begin(Color4 clear);
    // Any tree; it needn't be on the stage.
    void paint(Node* node);
    void end();
    Sprite* sprite() const { return _sprite.get(); }

    void visit(Renderer& renderer, const Transform& parentToWorld) override;

private:
    struct Painted {
        Weak<Node> node;
        Ref<Node> kept;
    };
    Ref<Sprite> _sprite;
    std::vector<Painted> _painted;  // painted again after a lost drawing context
    Color4 _clear{0, 0, 0, 0};
    bool _open = false;
};

}  // namespace engine
