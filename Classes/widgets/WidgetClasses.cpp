#include "Classes/widgets/WidgetClasses.h"

#include "Classes/widgets/ChoiceList.h"
#include "Classes/widgets/EquipmentInfoAlert.h"
#include "Classes/widgets/Widgets.h"

const LayoutClasses& widgetClasses() {
    static const LayoutClasses classes = LayoutClasses()
                                             .add<StrokeLabel>("CCStrokeLabel")
                                             .add<StrokeControlButton>("CCStrokControlButton")
                                             .add<GraySprite>("CCGraySprite")
                                             .add<DragSprite>("DragSprite")
                                             .add<DragSprite>("DragSpriteLoader")
                                             .add<GuideMenu>("GuideMenu")
                                             .add<WorldCCMenu>("WorldCCMenu")
                                             .add<GameScrollView>("GameScrollView")
                                             .add<ChoiceList>("ChoiceList")
                                             .add<RecordList>("RecordList")
                                             .add<HeroCardIconItem>("HeroCardIconItem")
                                             .add<EquipmentDetail>("EquipmentDetail")
                                             .add<EquipmentInfoAlert>("EquipmentInfoAlert");
    return classes;
}
