#include <gtest/gtest.h>

#include "engine/base/Json.h"
#include "server/ReplyCheck.h"

namespace {

// The player has card 501 and got card 502 by the command.
std::string faultOf(const char* command, const std::string& reply) {
    server::World world;
    const Json::Value none;
    server::Call call(world, "1", none, "", 0);
    call.reply.json = *engine::json::parse(reply);
    call.reply("e", 0);
    server::Player before, after;
    for (server::Player* player : {&before, &after}) {
        player->lastOwnId = 500;
        player->addCard(1);
    }
    after.addCard(102);
    return server::faultIn(command, call, &before, &after);
}

TEST(ReplyCheck, WithholdsWhatTheClientWouldMisread) {
    const struct {
        const char *command, *good, *broken;
    } replies[] = {
        {"hero.refine", R"({"lv":"8","exp":"40","aInt":[504],"gold":300})",
         R"({"lv":8,"exp":"40","aInt":[504],"gold":300})"},
        {"hero.refine", R"({"lv":"8","exp":"40","aInt":[],"gold":300})", R"({"lv":"8","exp":"40","aInt":[]})"},
        {"hero.setMember", R"({"hero_team":[502]})", R"({"hero_team":[7]})"},
        {"hero.upgrade", R"({"cardId":501,"heroId":2})", R"({"cardId":501,"heroId":99999})"},
        {"award.getMonthlyAward", R"({"treasure":100})", R"({"treasure":100,"User":{"treasure":300}})"},
        {"award.getMonthlyAward", R"({"treasure":100})", R"({"treasure":1.5})"},
        {"award.getMonthlyAward", R"({"treasure":100,"User":{"level":100}})",
         R"({"treasure":100,"User":{"level":101}})"},
        {"award.getMonthlyAward", R"({"treasure":100})", R"({"treasure":100,"crystals":100})"},
        {"gift.exchange", R"({"items":[{"52":5,"4106":[[502,106]]}]})", R"({"items":[{"52":5,"4106":[[501,106]]}]})"},
        {"gift.exchange", R"({"items":[{"52":5}],"User":{"exp":1}})", R"({"items":[{"52":5}],"User":{"gold":1}})"},
        {"gift.exchange", R"({"items":[{"52":5}]})", R"({"items":[{"51":5}]})"},
        {"gift.exchange", R"({"items":[{"52":5}],"cards":[[502,102]]})",
         R"({"items":[{"4106":[[502,106]]}],"cards":[[502,102]]})"},
        {"user.GetManual", R"({"manual":7,"lefttime":300})", R"({"manual":7,"lefttime":0})"},
        {"tactics.upgrade", R"({"level":10001,"gold":5,"treasure":0})",
         R"({"level":10001,"gold":5,"treasure":0,"tacticsId":1})"},
        {"friend.changeFriendstatus", "{}", R"({"User":{"newbie":5}})"},
        {"friend.recommendList", R"({"list":{}})", R"({"list":{"a~b":{}}})"},
        {"tower.fight", R"({"fightData":"1:1;f:1","tacticsId":1})", R"({"fightData":"1:1","tacticsId":1})"},
    };
    for (const auto& [command, good, broken] : replies) {
        EXPECT_EQ(faultOf(command, good), "") << good;
        EXPECT_NE(faultOf(command, broken), "") << broken;
    }
}

}  // namespace
