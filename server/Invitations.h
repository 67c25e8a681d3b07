#pragma once

#include "Classes/object/Rules.h"
#include "server/Fields.h"

// Gift codes: each player has one, for those who begin because of him.
namespace server {

struct Invitations {
    int invitedBy = 0;  // whose code he used: one in a life
    int friends = 0;    // who used his
    int claimed = 0;    // stages, a bit for each
    void fields(auto& f) { f("invitedBy", invitedBy)("friends", friends)("claimed", claimed); }

    // The stages that can be claimed now, a bit for each.
    int waiting() const {
        int reached = 0;
        for (std::size_t i = 0; i < rules::invitedFriends.size(); ++i)
            if (friends >= rules::invitedFriends[i]) reached |= 1 << i;
        return reached & ~claimed;
    }
};

}  // namespace server
