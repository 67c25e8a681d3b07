#pragma once

#include "Classes/ui/tujian/HeroPicture.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/PopUp.h"

// A hero of the gallery, with a button for each quality that there is of him. It leads to all about him.
class IconShowHeroInfo : public PopUp {
public:
    static Ref<IconShowHeroInfo> create() { return createWithInit<IconShowHeroInfo>(); }
    void bind(Binder& layout) override;
    void show(const HeroPicture& picture);

private:
    template <int quality>
    void clickPinZhi();

    Ref<const HeroPicture> _picture;
    Ref<HeroCardIconItem> _icon;
    Ref<Label> _nameTTF;
    Ref<Sprite> _heroAttr;
    std::array<Ref<MenuItem>, HeroPicture::qualities> _buttons;
};
