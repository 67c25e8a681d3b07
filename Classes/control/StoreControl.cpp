#include "Classes/control/StoreControl.h"

#include "Classes/control/UserControl.h"

namespace control {

namespace {

void takeGoods(const ReplyList& reply) {
    gameobject::User& user = player();
    user.setPoint(reply.integer("point", user.getPoint()));
    user.setTreasure(reply.integer("treasure", user.getTreasure()));
    user.setGold(reply.integer("gold", user.getGold()));
    refreshMainMenu();
    if (reply.has("items")) UserControl::getItems(reply.records<gameobject::RewardItem>("items"), "购买成功");
}

}  // namespace

StoreControl::StoreControl() : Controller({{"mall.buyItem", takeGoods}}) {}

StoreControl& StoreControl::shareStoreControl() {
    static auto& instance = *new StoreControl;
    return instance;
}

}  // namespace control
