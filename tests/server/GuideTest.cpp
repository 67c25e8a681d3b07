#include <gtest/gtest.h>

#include "Server.h"

namespace {

// Fragments for step 201, souls for step 104, however the server hears of them.
TEST(GuideSteps, GiveTheirGiftsOnce) {
    Server server;
    server.begin(R"({"account":"a","registered":1,"user_id":11,"nickname":"a","newbie":103})");
    const auto fragments = [&] { return server.userOf("a")["UserEquipDebris"][0]["num"].asInt(); };
    const auto souls = [&] { return server.userOf("a")["UserSoul"]["user_goldsoul"].asInt(); };

    EXPECT_EQ(server.ask("11", "task.submitNewbieTask", R"({"taskId":201})")["items"][0]["6011"], 5);
    EXPECT_FALSE(server.ask("11", "task.submitNewbieTask", R"({"taskId":201})").isMember("items"));
    EXPECT_EQ(fragments(), 5);

    EXPECT_EQ(server.ask("11", "user.GetManual", R"({"newbie":104})")["newbie"][0]["53"], 10);
    EXPECT_FALSE(server.ask("11", "user.GetManual", R"({"newbie":104})").isMember("newbie"));
    EXPECT_EQ(souls(), 10);
    EXPECT_EQ(server.userOf("a")["newbie"], 104);
    EXPECT_FALSE(server.ask("11", "task.submitNewbieTask", R"({"taskId":9999})").isMember("items"));
}

}  // namespace
