#include "Classes/ui/friend/FriendChoice.h"
#include "Classes/ui/friend/FriendItemCell.h"
#include "Classes/ui/friend/FriendListView.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openFriend() {
    open(HomeSlot::friendListView);
}

void addFriendScreens() {
    GameSceneControl::screenClasses()
        .add<FriendListView>("FriendListView")
        .add<FriendItemCell>("FriendItemCell")
        .add<FriendChoice>("FriendChoice");
}
