#pragma once

#include <optional>

#include "server/World.h"
#include "server/battle/Roster.h"

namespace server {

// Lines of errors.txt that several commands refuse with; the others stand where they are used.
enum Refusal {
    serverFault = 1,
    incomplete = 10001,
    unknownCommand = 10002,
    wrongSignature = 10003,
    notLoggedIn = 10014,
    noGold = 20001,
    noCrystals = 20002,
    noStamina = 20003,
    noPoints = 20004,
    levelTooLow = 20009,
    nothingLeftToday = 20012,
    staminaFull = 20016,
    noSuchCard = 30001,
    cardFights = 30002,
    noSuchDestiny = 40004,
    coolingDown = 50004,
    alreadyClaimed = 60001,
    notEarned = 60002,
};

// One request on its way to its reply. A command reads the parameters, changes the player and writes the reply:
//     void sellCards(Call& call) {
//         const int price = ...call.numbers("cardId")...
//         if (nothing) call.refuse(30001);            // ends the command; the player stays as he was
//         call.player().gold += price;
//         call.reply("gold", price)("sellCardId", sold);
//     }
class Call {
public:
    Call(World& world, std::string userId, const Json::Value& parameters, std::string chatIp, int chatPort)
        : world(world),
          userId(std::move(userId)),
          chatIp(std::move(chatIp)),
          chatPort(chatPort),
          _parameters(parameters) {}

    World& world;
    const std::string userId;  // "c": who asks, or his device before the login
    const std::string chatIp;
    const int chatPort;

    // Who asks. A command of someone unknown is refused before it starts, but for the login and the
    // channel.
    Player& player() {
        if (_player) return *_player;
        _player = world.change(std::atoi(userId.c_str()));
        if (!_player) refuse(notLoggedIn);
        _player->catchUp();
        return *_player;
    }

    // ---- Parameters. A missing one, or one of the wrong kind, refuses the request.
    int number(const char* name) const;  // also out of a text: the protocol has both
    std::string text(const char* name) const;
    std::vector<int> numbers(const char* name) const;
    std::vector<std::string> texts(const char* name) const;
    bool has(const char* name) const { return !engine::json::member(_parameters, name).isNull(); }

    // ---- The reply. Numbers, texts, lists, the records of Player.h; no fractions, no true and false.
    struct Reply {
        Json::Value json{Json::objectValue};
        template <class T>
        Reply& operator()(const char* name, const T& value) {
            static_assert(!std::is_floating_point_v<T> && !std::is_same_v<T, bool>, "breaks the signature");
            if constexpr (std::is_same_v<T, Json::Value> || std::is_convertible_v<T, const char*>)
                json[name] = value;
            else
                json[name] = toJson(value);
            return *this;
        }
    } reply;
    // Who fought, when the reply tells a battle.
    struct Battle {
        battle::Team players;
        std::vector<battle::Team> waves;
    };
    std::optional<Battle> battle;
    // Several members of the player at once: call.replyUser({"gold", "exp"}).
    void replyUser(const std::set<std::string>& only = {}) { reply("User", player().user(only)); }

    struct Refused {
        int code;
    };
    [[noreturn]] void refuse(int code) const { throw Refused{code}; }

    // Takes it from the player, or refuses when he hasn't got so much.
    void spendGold(int gold) { spend(player().gold, gold, noGold); }
    void spendCrystals(int crystals) { spend(player().treasure, crystals, noCrystals); }
    void spendStamina(int points) { spend(player().manual, points, noStamina); }
    void spendPoints(int points) { spend(player().point, points, noPoints); }

private:
    const Json::Value& parameter(const char* name) const;
    void spend(int& owned, int amount, Refusal refusal) const {
        if (owned < amount) refuse(refusal);
        owned -= amount;
    }
    template <class T>
    std::vector<T> list(const char* name) const;

    const Json::Value& _parameters;
    Player* _player = nullptr;
};

}  // namespace server
