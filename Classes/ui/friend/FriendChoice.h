#pragma once

#include "Classes/object/Social.h"
#include "Classes/widgets/PopUp.h"

class FriendListView;

// What can be done with a friend: give him stamina, take his, part from him. Each choice closes it.
class FriendChoice : public PopUp {
public:
    static Ref<FriendChoice> create() { return createWithInit<FriendChoice>(); }
    void bind(Binder& layout) override;
    // The page does what is chosen.
    void setFriend(FriendListView* page, gameobject::Friend* entry);

private:
    template <auto action>
    void choose();

    Weak<FriendListView> _page;
    Ref<gameobject::Friend> _friend;
    Ref<MenuItem> _sendManualBtn, _getManualBtn;
};
