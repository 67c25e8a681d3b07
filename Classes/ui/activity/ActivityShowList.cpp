#include "Classes/ui/activity/ActivityShowList.h"

#include "Classes/control/ActivityControl.h"
#include "Classes/widgets/ImageDownloader.h"

// A picture that comes late, when the row shows another banner, finds its own place gone.
void ActivityShowItemCell::onInit(gameobject::Activity* activity) {
    if (_picture) _picture->removeFromParent();
    _picture = Node::create();
    _imgSprite->add(_picture);
    ImageDownloader::getInstance().SendHttpRequest(activity->getPicture(), _picture,
                                                   format("activityShow%d.png", index()));
}

void ActivityShowList::onLoaded() {
    _listLayer->onTap(this, &ActivityShowList::openBanner);
}

void ActivityShowList::shown(ActivityTab) {
    if (player().getCurrentActivities().empty())
        control::ActivityControl::shareActivityControl().ask("activity.getActivity");
}

void ActivityShowList::refresh() {
    _listLayer->show<ActivityShowItemCell>(player().getCurrentActivities());
}

void ActivityShowList::openBanner(ActivityShowItemCell* row) {
    log("cell touched at index: %i", row->index());
    util::Tool::openURL(row->record()->getUrl());
}
