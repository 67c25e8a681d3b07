#pragma once

#include "Classes/widgets/Common.h"

// Shows at a view's right edge how far it is scrolled down; not there while everything is in view.
//     add(ScrollBar::create(_tableView.get()), 1);
class ScrollBar : public Node {
public:
    static Ref<ScrollBar> create(ScrollView* view);
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

private:
    Weak<ScrollView> _view;
    Ref<NineSlice> _track, _thumb;
};
