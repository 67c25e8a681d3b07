#include <json/json.h>

#include "Classes/util/Tool.h"

using util::Tool;

namespace {

TEST(Tool, TimeTexts) {
    const std::pair<int, const char*> cases[] = {{-5, "00:00"},       {0, "00:00"},         {59, "00:59"},
                                                 {599, "09:59"},      {3600, "01:00:00"},   {3661, "01:01:01"},
                                                 {86399, "23:59:59"}, {360000, "100:00:00"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(Tool::getTimeBySec(seconds), text);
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

}  // namespace
