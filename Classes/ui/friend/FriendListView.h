#pragma once

#include "Classes/control/FriendControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/RecordList.h"
#include "Classes/widgets/Tabs.h"

class FriendItemCell;

// The friends page: friends, those who ask to be one, and others to ask, each under a tab of its own.
class FriendListView : public HomePage, public Shows<control::FriendScreen> {
public:
    static Ref<FriendListView> create() { return createWithInit<FriendListView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;

    // ---- For the controller
    void showFriends() override;
    void showFound(const gameobject::List<gameobject::Friend>& players) override;
    void getFriendsListSend() override;

    // ---- For the rows
    void verify(const char* agree, const gameobject::Friend& entry);
    void addFriendSend(int userId);

    // ---- For the pop-up
    void sendManual(const gameobject::Friend& entry);
    void getManual(const gameobject::Friend& entry);
    void askToDelete(const gameobject::Friend& entry);

private:
    void storeHero() { _tabs.choose(_storeHero); }
    void storeItem() { _tabs.choose(_storeItem); }
    void clickAddFriend() { _tabs.choose(_addFriend); }
    void addFriend();
    void refreshFriend();
    void showFriendChoice(FriendItemCell* row);

    Ref<RecordList> _listHero, _listItem, _listFindFriend;
    Ref<Node> _listFindFriendBtn;
    Ref<MenuItem> _storeHero, _storeItem, _addFriend;
    Ref<EditBox> _editBox;
    Tabs _tabs;
};
