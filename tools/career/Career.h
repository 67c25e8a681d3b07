#pragma once

#include <optional>

#include "server/Commands.h"

namespace career {

// Somebody who comes three times a day, does what the day offers, and raises his team with what that brings. He fights
// by the server's own commands; whatever they don't know yet he buys at the protocol's prices.
class Career {
public:
    explicit Career(unsigned seed);

    struct Map {
        int firstTries = 0, firstVictories = 0;  // of its missions
        int bossTries = 0, bossVictories = 0;
        double day = 0;  // when he left it
    };
    // Plays the next map to its end, or until the last day is over.
    Map playMap(double lastDay);

    const server::Player& player() const { return _player; }
    double day() const { return _spent / double(staminaADay); }

private:
    static constexpr int staminaADay = 400;

    // What the server answers; nothing when it refuses.
    std::optional<Json::Value> orders(server::Command function, const std::string& parameters);
    // The parameters without the line-up; answers whether the battle was won.
    bool fights(server::Command function, const std::string& parameters);
    bool tries(const Json::Value& mission);
    void passDays();
    void claimTasks();

    // ---- Raising.cpp: what he makes of it
    void raise();
    void assembleSouls();
    void drawCards();
    void chooseTeam();
    void feed();
    void evolve();
    void trainSkills();
    void wearEquipment();
    void learnFormation();
    void studyDestinies();
    void feedDragon();

    server::World _world;
    server::Player& _player;
    int _spent = 0, _today = 0;  // stamina, days begun
    std::vector<int> _claimed;
    const Json::Value* _last = nullptr;  // mission won
};

}  // namespace career
