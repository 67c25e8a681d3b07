// The open-server activity: wheel, hosts and a card to turn.
#include <algorithm>

#include "server/Commands.h"
#include "server/Rewards.h"

namespace server {

namespace {

enum Refusal { nobodyThere = 60003, alreadyBooked = 60009 };
using namespace rules::item;

std::vector<int> someOf(int most, std::size_t count, const std::vector<int>& without, std::mt19937& random) {
    std::vector<int> numbers;
    for (int number = 1; number <= most; ++number)
        if (!contains(without, number)) numbers.push_back(number);
    std::shuffle(numbers.begin(), numbers.end(), random);
    numbers.resize(std::min(count, numbers.size()));
    return numbers;
}

void replyHosts(Call& call) {
    OpenServer& offers = call.player().openServer;
    offers.open(call.world.random);
    call.reply("anchor", offers.hosts)("luckUser", offers.luckyPlayers);
}

}  // namespace

void OpenServer::offerHosts(std::mt19937& random) {
    constexpr int known = 30, shown = 5;
    hosts = someOf(known, shown, hosts, random);
}

void OpenServer::open(std::mt19937& random) {
    constexpr int names = 100, shown = 8;
    if (hosts.empty()) offerHosts(random);
    if (luckyPlayers.empty()) luckyPlayers = someOf(names, shown, {}, random);
}

void spinWheel(Call& call) {
    // By the kinds of prizes, from 1: how many of a hundred spins bring it, and what it is.
    static const struct {
        int chance;
        Gifts gifts;
    } prizes[] = {{35, {{gold, 10000}}},    {15, {{crystals, 20}}}, {22, {{upgradeSouls, 100}}},
                  {20, {{goldSouls, 100}}}, {3, {{heroCard, 1}}},   {5, {{crystals, 10}}}};
    constexpr int hostBooking = 6;

    Player& player = call.player();
    OpenServer& offers = player.openServer;
    if (offers.spins() <= 0) call.refuse(nothingLeftToday);
    --(offers.freeSpins > 0 ? offers.freeSpins : offers.boughtSpins);

    int kind = 1;
    for (int drawn = int(call.world.random() % 100); drawn >= prizes[kind - 1].chance; ++kind)
        drawn -= prizes[kind - 1].chance;
    if (kind == hostBooking) ++offers.wonBookings;
    call.reply("awardId", kind)("items", grant(call.world, player, prizes[kind - 1].gifts));
    call.reply("dialTimes", offers.spins());
}

void changeHosts(Call& call) {
    call.spendCrystals(rules::newHosts);
    call.player().openServer.offerHosts(call.world.random);
    replyHosts(call);
    call.reply("treasure", call.player().treasure);
}

void bookHost(Call& call) {
    Player& player = call.player();
    OpenServer& offers = player.openServer;
    const int host = call.number("anchorId");
    if (!contains(offers.hosts, host)) call.refuse(nobodyThere);
    if (contains(offers.booked, host)) call.refuse(alreadyBooked);
    if (offers.bookings + offers.wonBookings <= 0) call.refuse(nothingLeftToday);
    --(offers.bookings > 0 ? offers.bookings : offers.wonBookings);
    offers.booked.push_back(host);
    player.sendMail("您预约的主播已收到帖子。今晚戌时，昆仑台上备好清茶，恭候仙驾。");
    replyHosts(call);
    call.reply("result", 1);
}

void turnCard(Call& call) {
    constexpr int least = 3000, most = 10000, step = 500;
    Player& player = call.player();
    if (player.openServer.cards <= 0) call.refuse(nothingLeftToday);
    --player.openServer.cards;
    const int won = least + int(call.world.random() % ((most - least) / step + 1)) * step;
    call.reply("items", grant(call.world, player, {{gold, won}}));
}

}  // namespace server
