#pragma once

#include "Classes/ui/destiny/Stages.h"

// The stages of the extraction, and the ways to draw.
class DestinyMainLayer : public Layer {
public:
    static Ref<DestinyMainLayer> create() { return createWithInit<DestinyMainLayer>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void setMeunEnable(int stage);
    const Node* litMark() const { return _marks.lit(); }

private:
    enum Draw { one = 1, summon, ten };
    template <Draw type>
    void send();
    void getcallDestiny();

    StageMarks _marks;
    std::vector<Ref<Label>> _prices;
    Ref<Label> _summonPrice;
};
