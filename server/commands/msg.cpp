#include "server/Commands.h"
#include "server/Rewards.h"

namespace server {

void getMails(Call& call) {
    call.reply("mails", call.player().mails);
}

void claimMail(Call& call) {
    constexpr int gone = 60008;
    auto& mails = call.player().mails;
    const Mail* mail = find(mails, &Mail::id, call.number("mailId"));
    if (!mail) call.refuse(gone);
    const Mail claimed = *mail;
    std::erase_if(mails, [&](const Mail& one) { return one.id == claimed.id; });
    call.reply("id", claimed.id)("items", grant(call.world, call.player(), claimed.award));
}

// The client clears the others as well, but what has an award can still be claimed.
void destroyMails(Call& call) {
    const std::vector<int> ids = call.numbers("mailIds");
    std::erase_if(call.player().mails, [&](const Mail& mail) { return mail.award.empty() && contains(ids, mail.id); });
}

}  // namespace server
