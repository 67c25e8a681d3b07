#include "Classes/object/Reward.h"

#include "Classes/util/Row.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/base/Trace.h"

namespace json = engine::json;

namespace gameobject {

void Item::read(Row& row) {
    row.whole("item_id", _ItemID);
    row("item_title", _Title);
    row("item_des", _Des);
    row("item_img", _ItemIMG);
    row("item_type", _Type);
    row("item_num", _Num);
    row("item_ext", _Ext);
}

void addRewards(int id, const Json::Value& value, List<RewardItem>& rewards) {
    const auto add = [&] {
        rewards.push_back(RewardItem::create());
        rewards.back()->setID(id);
        return rewards.back();
    };
    if (value.type() == Json::intValue) add()->setNum(json::integer(value));
    if (!value.isArray()) return;
    for (const Json::Value& pair : value) {
        const auto reward = add();
        reward->setCardId(json::integer(json::element(pair, 0)));
        reward->setHeroId(json::integer(json::element(pair, 1)));
    }
}

void Reward::read(Row& row) {
    _Details.clear();
    row("id", _ID);
    row("type", _Type);
    row("day", _Day);
    row.filled("detail").numbered("detail", [this](int id, const Json::Value& count) {
        _Details.push_back(RewardItem::create());
        _Details.back()->setID(id);
        _Details.back()->setNum(json::looseInteger(count));
    });
}

void OpposeItem::read(Row& row) {
    row("id", _OpposeItemID);
    row("type", _OpposeItemType);
    row.filled("detail").numbered("detail", [this](int id, const Json::Value& count) {
        engine::trace("%d,%d", id, json::looseInteger(count));
        if (!count.isArray()) addRewards(id, count, _OpposeItemDetail);
    });
    row("level", _OpposeItemLevel);
}

void Vip::read(Row& row) {
    row("vip_level", _VipLevel);
    row("upgrade_exp", _UpgradeExp);
    row("discription", _Discription);
    engine::trace("discription:%s", _Discription.c_str());
    row.filled("upgrade_award").numbered("upgrade_award", [this](int id, const Json::Value& value) {
        engine::trace("%d,%d", id, json::looseInteger(value));
        addRewards(id, value, _Rewards);
    });
    engine::trace("_rewards->count():%d", int(_Rewards.size()));
}

}  // namespace gameobject

gameobject::List<gameobject::RewardItem> util::Tool::readJsonRewardItem(const Json::Value& rewards) {
    gameobject::List<gameobject::RewardItem> items;
    if (!rewards.isObject()) return items;
    for (const std::string& id : rewards.getMemberNames()) addRewards(getIntValue(id), rewards[id], items);
    return items;
}
