#pragma once

#include "Classes/control/IconShowControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/tujian/HeroPicture.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/RecordList.h"

class IconShowHeroCell;

// The gallery of all heroes, with lamps for the qualities that the player has them in.
class IconShow : public HomePage, public Shows<control::GalleryScreen> {
public:
    static Ref<IconShow> create() { return createWithInit<IconShow>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;
    void setResponesData(const std::string& owned) override;

private:
    void showOwned(const std::string& owned);
    void openHero(IconShowHeroCell* cell);

    Ref<RecordList> _iconList;
    Ref<Node> _loading;
};

class IconShowHeroCell : public RecordRow<HeroPicture> {
public:
    static Ref<IconShowHeroCell> create() { return make<IconShowHeroCell>(); }
    void bind(Binder& layout) override;
    void onInit(HeroPicture* picture) override;

private:
    Ref<HeroCardIconItem> _icon;
    std::vector<Ref<Sprite>> _lampBase, _lamp;
};
