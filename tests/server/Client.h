#pragma once

#include <gtest/gtest.h>

#include "Classes/control/Control.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "server/Strength.h"
#include "tests/server/Server.h"

// A player's client beside his server. Whatever it does, it must have what a new login brings and what the server
// fights with.
struct Client : Server {
    explicit Client(const std::string& state) {
        engine::Files::setSearchFolders({SOURCE_DIR "assets"});
        DataManager::clearData();
        begin(state);
        player().readJson(userOf("1"));
        player().loadObjects();
    }
    ~Client() { DataManager::clearData(); }

    int act(control::Controller& feature, const std::string& command, const std::string& parameters) {
        Json::Value request;
        request["m"] = command;
        request["p"] = *engine::json::parse(parameters);
        const Json::Value reply = ask("10086", command, parameters);
        feature.receiveData(engine::json::write(reply), request);
        EXPECT_EQ(summary(player()), summary(*fresh())) << command << parameters;
        expectTheSameInBattle();
        return reply["e"].asInt();
    }
    engine::Ref<gameobject::User> fresh() {
        const auto user = gameobject::User::create();
        user->readJson(userOf("1"));
        user->loadObjects();
        return user;
    }

    static std::string summary(const gameobject::User& user) {
        using engine::format;
        const gameobject::Soul& souls = *user.getSoul();
        std::string text = format(
            "gold %d crystals %d points %d stamina %d leadership %d souls %d %d stones %d dragon %d/%d %d captain %d",
            user.getGold(), user.getTreasure(), user.getPoint(), user.getManual(), user.getLeaderShips(),
            souls.getUserUpgradeSoul(), souls.getUserGoldSoul(), user.getIntensive(), user.getDragonID(),
            user.getDragonLevel(), user.getDragonExp(), user.getHeroCaptain());
        for (const auto& card : user.getUserHeros())
            text += format("\ncard %d: %d %d/%d skills %d %d attack %d fight %d", card->getCardID(), card->getHeroID(),
                           card->getHeroLevel(), card->getHeroEXP(), card->getTalentSkillNO(), card->getActiveSkillNO(),
                           card->getAttackFinal(), int(card->getFightPoint()));
        for (const auto& member : user.getFighterMembers()) text += format("\nmember %d", member->getCardID());
        for (const auto& member : user.getDefendMembers()) text += format("\ndefender %d", member->getCardID());
        for (const auto& stack : souls.getCardSouls())
            text += format("\nsouls %d: %d", stack->getCard()->getHeroID(), stack->getCount());
        for (const auto& stack : user.getUserEquipDebrises())
            text += format("\nfragments %d: %d", stack->getDebris()->getDebrisID(), stack->getCount());
        for (const auto& piece : user.getUserEquipments()) {
            const gameobject::Equipment& kind = *piece->getEquipment();
            text += format("\nequipment %d: %d level %d of %d", piece->getEquipmentCardID(), kind.getEquipmentID(),
                           kind.getLevel(), wearer(piece->getUserHero()));
            for (const auto& stat : kind.getEqProperty()) text += format(" %d", stat->getPropertyValue());
        }
        for (const auto& item : user.getUserDestinys())
            text += format("\ndestiny %d: %d exp %d of %d", item->getUserDestinyId(),
                           item->getDestiny()->getDestinyID(), item->getExp(), wearer(item->getUserHero()));
        return text;
    }
    static int wearer(const engine::Weak<gameobject::UserHero>& card) { return card ? card->getCardID() : 0; }
    static gameobject::UserHero& card(int id) { return *player().getUserHeroByID(id); }

    void expectTheSameInBattle() {
        server::Player known;
        server::fromJson(userOf("1"), known);
        const server::LineUp team = server::teamOf(known, known.tactics);
        for (const server::Card* fights : team.cards) {
            const gameobject::UserHero& shown = card(fights->card_id);
            const auto fighter = server::fighterOf(team, *fights, 0);
            EXPECT_EQ(fighter.hp, shown.getHpFinal());
            EXPECT_EQ(fighter.attack, shown.getAttackFinal());
            EXPECT_EQ(fighter.physical, shown.getpDefFinal());
            EXPECT_EQ(fighter.dodge, shown.getDodgeAddPercent());
            EXPECT_EQ(fighter.talent->number, shown.getTalentSkillNO());
            EXPECT_EQ(fighter.active->number, shown.getActiveSkillNO());
        }
    }
};
