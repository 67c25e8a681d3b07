#pragma once

#include "Classes/widgets/RecordList.h"

// What a tab of the activity centre shows.
struct ActivityTabLook : Object {
    bool chosen = false;
    bool marked = false;  // something waits there
};

// A tab. Its place in the list picks its pictures.
class ActivityViewCell : public RecordRow<ActivityTabLook> {
public:
    static Ref<ActivityViewCell> create() { return make<ActivityViewCell>(); }
    void bind(Binder& layout) override;
    void onInit(ActivityTabLook* look) override;

private:
    Ref<Sprite> _selector_img, _unselector_img, _infoSprite;
};
