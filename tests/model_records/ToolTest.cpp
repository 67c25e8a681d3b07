#include <json/json.h>

#include <ctime>

#include "Classes/object/Reward.h"
#include "Classes/object/WarSteps.h"
#include "Classes/util/Tool.h"
#include "engine/base/Clock.h"

using util::Tool;

namespace {

TEST(Tool, TimeTexts) {
    const std::pair<int, const char*> cases[] = {{-5, "00:00"},       {0, "00:00"},         {59, "00:59"},
                                                 {599, "09:59"},      {3600, "01:00:00"},   {3661, "01:01:01"},
                                                 {86399, "23:59:59"}, {360000, "100:00:00"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(Tool::getTimeBySec(seconds), text);
}

TEST(Tool, DaysAndHoursAreThoseOfTheDevice) {
    std::tm local{};
    local.tm_year = 113, local.tm_mon = 11, local.tm_mday = 31;
    local.tm_hour = 8, local.tm_min = 5, local.tm_sec = 3;
    local.tm_isdst = -1;
    const std::time_t time = std::mktime(&local);
    engine::Clock::hold(double(time));
    EXPECT_EQ(Tool::currentDateNow(), 20131231);
    EXPECT_EQ(Tool::longToTime(time), "[08:05:03]");
    EXPECT_EQ(Tool::timeAfter(60), time + 60);
    engine::Clock::release();
}

TEST(Tool, CutsAndTrimsTexts) {
    EXPECT_EQ(Tool::split(",a,,b,", ","), (std::vector<std::string>{"a", "b"}));
    EXPECT_TRUE(Tool::split(",,,", ",").empty());
    EXPECT_EQ(Tool::splitToIntger("3;x;5", ";"), (std::vector<int>{3, 0, 5}));
    EXPECT_EQ(Tool::trim(" \nword\n "), "\nword\n");
    EXPECT_EQ(Tool::trim("\t\tword"), "word");
    EXPECT_EQ(Tool::trim("   "), "");
}

TEST(Tool, RequestsCarryTheDeviceUntilLogin) {
    Tool::clearInstance();
    const std::string device = Tool::shareTool().getUID();
    EXPECT_FALSE(device.empty());
    Tool::shareTool().setUID("10086");
    EXPECT_EQ(Tool::shareTool().getUID(), "10086");
    Tool::clearInstance();
    EXPECT_EQ(Tool::shareTool().getUID(), device);
}

TEST(Tool, RandomNumbersStayInTheirBounds) {
    for (int i = 0; i < 200; ++i) {
        const int drawn = Tool::randomBetweenInt(13, 1);
        EXPECT_TRUE(drawn >= 1 && drawn <= 12) << drawn;
    }
    EXPECT_EQ(Tool::randomBetweenInt(5, 5), 5);
}

TEST(Tool, ReadsBattleRecords) {
    const std::string text = "|1:1;2:1;3:4;4:2;5:0,,3;6:152,98;8:0,1;9:1,0;11:101;7:5;x:5|2:0||1:3:9;2;s:1;f:1;:5|";
    for (int again = 0; again < 2; ++again) {
        const auto steps = Tool::parseWarSteps(text);
        ASSERT_EQ(steps.size(), 3u);
        const WarSteps &hit = *steps[0], &wave = *steps[1], &end = *steps[2];
        EXPECT_EQ((std::vector{hit.getRound(), hit.getAttackTeamIndex(), hit.getAttackRoleCardIndex(),
                               hit.getBeHurtTeamIndex(), hit.getSkillID()}),
                  (std::vector{1, 1, 4, 2, 101}));
        EXPECT_EQ(hit.getBeHurtRoleCardIndex(), (std::vector{0, 3}));
        EXPECT_EQ(hit.getAttack(), (std::vector{152, 98}));
        EXPECT_EQ(hit.getDead(), (std::vector{0, 1}));
        EXPECT_EQ(hit.getCrit(), (std::vector{1, 0}));
        EXPECT_EQ(wave.getAttackTeamIndex(), 0);
        EXPECT_EQ((std::vector{end.getRound(), end.getAttackTeamIndex(), end.getSuccess(), end.getBeDefeated()}),
                  (std::vector{3, 0, 1, 1}));
    }
    EXPECT_TRUE(Tool::parseWarSteps("|;|").empty());
}

}  // namespace
