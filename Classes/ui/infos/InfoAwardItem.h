#pragma once

#include "Classes/widgets/HeroCardIconItem.h"

// What comes with a mail: a small picture, and how many.
class InfoAwardItem : public Layer {
public:
    static Ref<InfoAwardItem> create() { return createWithInit<InfoAwardItem>(); }
    void bind(Binder& layout) override;
    void setMailAward(const gameobject::RewardItem& entry);

private:
    Ref<HeroCardIconItem> _itemSprite;
    Ref<Label> _numLabel;
};
