#pragma once

#include "Classes/control/Control.h"
#include "Classes/object/Social.h"

namespace control {

// Stamina, daily sign-in and mails, and the rewards of every reply.
class UserControl : public Controller {
public:
    static UserControl& shareUserControl();

    void getMailList();
    void getMailAward(int mailId);
    void destroyMails(const gameobject::List<gameobject::Mail>& mails);
    // Mails without an award.
    static gameobject::List<gameobject::Mail> getNeedDestroyMails();

    // ---- Rewards. The first two answer how the player reads it: "金币x100".
    static std::string addItem(const gameobject::RewardItem& reward);
    static std::string addHerdCard(int heroId, int cardId);
    // Adds all rewards and tells so in one alert. Without a title it is "领取成功", without a prefix "获得".
    static void getItems(const gameobject::List<gameobject::RewardItem>& rewards, const std::string& title = {},
                         const std::string& prefix = {});
    // The same for the "items" of a reply; nothing happens without them.
    static void takeItems(const ReplyList& reply, const std::string& title = {}, const std::string& prefix = {});
    // Adds what a day of the sign-in brought and shows it.
    static void getDailyItem(const gameobject::List<gameobject::RewardItem>& rewards);

private:
    UserControl();
    void apply(const Answer& answer, bool complete) override;
};

}  // namespace control
