#pragma once

#include <random>

#include "server/Fields.h"

// What a new server offers its players: a wheel, hosts to meet, and a card to turn.
namespace server {

struct OpenServer {
    static constexpr int crystalsForSpin = 300;

    int freeSpins = 1, boughtSpins = 0;
    int crystals = 0;                // bought since the last spin for them
    int bookings = 1, cards = 1;     // left today
    int wonBookings = 0;             // at the wheel
    std::vector<int> hosts, booked;  // on offer; today's
    std::vector<int> luckyPlayers;   // by the numbers of their names

    void fields(auto& f) {
        f("freeSpins", freeSpins)("boughtSpins", boughtSpins)("crystals", crystals);
        f("bookings", bookings)("wonBookings", wonBookings)("cards", cards)("hosts", hosts)("booked", booked)(
            "luckyPlayers", luckyPlayers);
    }
    void beginDay() {
        freeSpins = bookings = cards = 1;
        booked.clear();
        luckyPlayers.clear();
    }

    int spins() const { return freeSpins + boughtSpins; }
    // The player has paid for so many.
    void buyCrystals(int count) {
        crystals += count;
        boughtSpins += crystals / crystalsForSpin;
        crystals %= crystalsForSpin;
    }
    // Brings other hosts than those on offer.
    void offerHosts(std::mt19937& random);
    // Hosts and lucky players who aren't there yet today come.
    void open(std::mt19937& random);
};

}  // namespace server
