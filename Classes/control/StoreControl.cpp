#include "Classes/control/StoreControl.h"

#include "Classes/control/UserControl.h"

namespace control {

namespace {

void takeGoods(const Answer& answer) {
    const ReplyList& reply = answer.reply;
    using gameobject::User;
    takeTotals(reply, {{"point", &User::setPoint}, {"treasure", &User::setTreasure}, {"gold", &User::setGold}});
    UserControl::takeItems(reply, "购买成功");
}

}  // namespace

StoreControl::StoreControl() : Controller({{"mall.buyItem", takeGoods}}) {}

StoreControl& StoreControl::shareStoreControl() {
    static auto& instance = *new StoreControl;
    return instance;
}

}  // namespace control
