#pragma once

#include "Classes/widgets/Common.h"

// Heroes to draw: one for gold, one for crystals, ten at once. The single ones are free from time to time.
class StoreHeroCardView : public Layer {
public:
    static Ref<StoreHeroCardView> create() { return createWithInit<StoreHeroCardView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void onEnter() override;

    bool isFreeDraw(int index) const;  // 0 for gold, 1 for crystals
    void showRechargeView();

private:
    void freeLuckyDraw1();
    void freeLuckyDraw2();
    void freeLuckyDraw3();
    void buy(int kind, bool canPay);
    void uptime(float);

    Ref<ImageItem> _freeLuckyBTN1, _freeLuckyBTN2, _freeLuckyBTN3;
    Ref<Label> _normal_time, _specialTime;
    std::vector<Ref<Label>> _prices;
    std::vector<Ref<Node>> _timesLayer, _freeLayer, _usedUp;  // for gold, for crystals
};
