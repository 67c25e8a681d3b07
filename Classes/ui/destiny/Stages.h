#pragma once

#include "Classes/widgets/Common.h"

// The marks of the stages at which destinies are drawn, of which one is lit: 灵气, 人性, 仙道, 神格 and 佛缘.
class StageMarks {
public:
    static constexpr int count = 5;

    void bind(Binder& layout) {
        constexpr const char* names[count] = {"_lqSprite", "_rxSprite", "_xdSprite", "_sgSprite", "_fySprite"};
        for (int i = 0; i < count; ++i) layout.member(names[i], _marks[i]);
    }
    // From 1 on; any other number leaves all of them dark.
    void light(int stage) {
        for (int i = 0; i < count; ++i) _marks[i]->setVisible(i + 1 == stage);
    }
    bool isLit(int stage) const { return stage >= 1 && stage <= count && _marks[stage - 1]->isVisible(); }
    const Node* lit() const {
        for (const auto& mark : _marks)
            if (mark->isVisible()) return mark.get();
        return nullptr;
    }

private:
    Ref<Sprite> _marks[count];
};
