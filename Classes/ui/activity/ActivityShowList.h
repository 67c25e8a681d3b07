#pragma once

#include "Classes/object/Task.h"
#include "Classes/ui/activity/ActivityPage.h"
#include "Classes/widgets/RecordList.h"

// A banner with a picture from the web.
class ActivityShowItemCell : public RecordRow<gameobject::Activity> {
public:
    static Ref<ActivityShowItemCell> create() { return make<ActivityShowItemCell>(); }
    void bind(Binder& layout) override { layout.member("_imgSprite", _imgSprite); }
    void onInit(gameobject::Activity* activity) override;

private:
    Ref<Layer> _imgSprite;
    Ref<Node> _picture;
};

// Banners of what the server is running.
class ActivityShowList : public ActivityPage {
public:
    static Ref<ActivityShowList> create() { return createWithInit<ActivityShowList>(); }
    void bind(Binder& layout) override { layout.member("_listLayer", _listLayer); }
    void onLoaded() override;
    void shown(ActivityTab) override;
    void refresh() override;

private:
    void openBanner(ActivityShowItemCell* row);

    Ref<RecordList> _listLayer;
};
