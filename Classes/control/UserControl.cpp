#include "Classes/control/UserControl.h"

#include <array>

#include "Classes/control/Screens.h"
#include "Classes/net/NetHooks.h"
#include "Classes/util/RewardGain.h"
#include "Classes/util/Tool.h"

using namespace gameobject;
using util::Tool;

namespace control {

namespace {

void updateStamina(const ReplyList& reply) {
    player().setManual(reply.integer("manual"));
    player().setUpdateManualTime(Tool::timeAfter(reply.integer("lefttime")));
}

void claimDay(const ReplyList& reply) {
    player().setMonthawardTimes(player().getMonthawardTimes() + 1);
    onScreen(&SignInScreen::getSuccess);
    if (reply.has("items")) UserControl::getDailyItem(reply.records<RewardItem>("items"));
    refreshMainMenu();
    onScreen(&SignInScreen::initSelect);
}

void showMails(const ReplyList& reply) {
    player().setMailList(reply.records<Mail>("mails"));
    onScreen(&InfosScreen::refresh);
}

void claimMail(const ReplyList& reply) {
    List<Mail>& mails = player().getMailList();
    const auto claimed = std::find_if(mails.begin(), mails.end(),
                                      [&](const Ref<Mail>& mail) { return mail->getID() == reply.integer("id"); });
    if (reply.integer("id") >= 0 && claimed != mails.end()) mails.erase(claimed);
    if (reply.has("items")) UserControl::getItems(reply.records<RewardItem>("items"), "领取成功");
    onScreen(&InfosScreen::refresh);
    refreshMainMenu();
}

void clearMails(const ReplyList&) {
    std::erase_if(player().getMailList(), [](const Ref<Mail>& mail) { return mail->getAward().empty(); });
    onScreen(&InfosScreen::clearAllInfos);
    onScreen(&InfosScreen::refresh);
}

}  // namespace

UserControl::UserControl()
    : Controller({
          {"user.GetManual", updateStamina, Runs::always},
          {"award.getLoginAward", claimDay},
          {"msg.getMails", showMails},
          {"msg.getaward", claimMail},
          {"msg.destroyMails", clearMails},
      }) {}

UserControl& UserControl::shareUserControl() {
    static auto& instance = *new UserControl;
    return instance;
}

void UserControl::getMailList() {
    send("msg.getMails");
}

void UserControl::getMailAward(int mailId) {
    Json::Value parameters;
    parameters["mailId"] = mailId;
    send("msg.getaward", parameters);
}

void UserControl::destroyMails(const List<Mail>& mails) {
    Json::Value parameters;
    Json::Value& ids = parameters["mailIds"] = Json::Value(Json::arrayValue);
    for (const auto& mail : mails) ids.append(mail->getID());
    send("msg.destroyMails", parameters);
}

List<Mail> UserControl::getNeedDestroyMails() {
    List<Mail> mails = player().getMailList();
    std::erase_if(mails, [](const Ref<Mail>& mail) { return !mail->getAward().empty(); });
    return mails;
}

std::string UserControl::addItem(const RewardItem& reward) {
    return util::addReward(reward);
}

std::string UserControl::addHerdCard(int heroId, int cardId) {
    return util::addHeroCard(heroId, cardId);
}

void UserControl::getItems(const List<RewardItem>& rewards, const std::string& title, const std::string& prefix) {
    // Told at the end, as so many gifts, whatever the count in each.
    struct {
        int item;
        const char* name;
        int gifts = 0;
    } gathered[] = {{38, "仙丹"}, {39, "蟠桃"}, {40, "人参果"}};

    std::string text;
    const auto append = [&](const std::string& piece) {
        if (!piece.empty()) text += (text.empty() ? "" : ",") + piece;
    };
    for (const auto& reward : rewards) {
        const std::string piece = addItem(*reward);
        const auto own = std::find_if(std::begin(gathered), std::end(gathered),
                                      [&](const auto& one) { return one.item == reward->getID(); });
        if (own != std::end(gathered))
            ++own->gifts;
        else
            append(piece);
    }
    for (const auto& one : gathered)
        if (one.gifts > 0) append(one.name + ("x" + std::to_string(one.gifts)));
    refreshMainMenu();
    if (!text.empty()) text.insert(0, prefix.empty() ? "获得" : prefix);
    NetHooks::shareHooks().showAlert(title.empty() ? "领取成功" : title, text, {});
}

void UserControl::getDailyItem(const List<RewardItem>& rewards) {
    const auto shown = Reward::create();
    for (const auto& reward : rewards) addItem(*reward);
    shown->setDetails(rewards);
    refreshMainMenu();
    onScreen(&HomeScreens::openDailyView, shown);
}

}  // namespace control
