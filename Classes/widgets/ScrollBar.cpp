#include "Classes/widgets/ScrollBar.h"

namespace {
constexpr float inset = 10;       // of its middle, from the view's right edge
constexpr float overhang = 10;    // of the track above the view
constexpr float trackExtra = 15;  // longer than the view
constexpr float shortestThumb = 170;
}  // namespace

Ref<ScrollBar> ScrollBar::create(ScrollView* view) {
    const auto bar = make<ScrollBar>();
    bar->_view = view;
    bar->_track = NineSlice::create("scrollbar_di.png");
    bar->_thumb = NineSlice::create("scrollbar_tiao.png");
    for (const auto& part : {bar->_track, bar->_thumb}) {
        part->setAnchor({0.5f, 1});
        bar->add(part);
    }
    return bar;
}

void ScrollBar::visit(Renderer& renderer, const Transform& parentToWorld) {
    const Ref<ScrollView> view = _view.lock();
    if (!view) return;
    const Size size = view->viewSize();
    const float all = view->scrollSize().height;
    if (all <= size.height) return;
    const float x = size.width - inset;
    _track->setPosition(x, size.height + overhang);
    _track->setHeight(size.height + trackExtra);

    const float length = std::max(size.height * size.height / all, shortestThumb);
    const float scrolled = std::clamp(1 + view->offset().y / (all - size.height), 0.0f, 1.0f);
    _thumb->setPosition(x, size.height - (size.height - length) * scrolled);
    _thumb->setHeight(length);
    Node::visit(renderer, parentToWorld);
}
