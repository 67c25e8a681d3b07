#include "Classes/object/Social.h"

#include "Classes/util/Row.h"
#include "engine/base/Json.h"

namespace json = engine::json;

namespace gameobject {

void Friend::read(Row& row) {
    row("id", _ID)("user_id", _UserID)("friend_id", _FriendID)("invite", _Invite)("nickname", _Nickname);
    row("level", _Level)("hero_id", _HeroID);
    row.mark("s", _Send);
    row.mark("r", _Receive);
}

void Mail::read(Row& row) {
    row("id", _ID)("discription", _Discription);
    // {"item id": count} as a text.
    row.withNested("award", [this](const Json::Value& items) {
        if (!items.isObject()) return;
        for (const std::string& id : items.getMemberNames()) {
            _Award.push_back(RewardItem::create());
            _Award.back()->setID(json::looseInteger(id));
            _Award.back()->setNum(json::looseInteger(items[id]));
        }
    });
}

}  // namespace gameobject
