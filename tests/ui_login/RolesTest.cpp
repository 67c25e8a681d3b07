#include <gtest/gtest.h>

#include "Classes/ui/login/LoginCreateLayer.h"

using namespace engine;

namespace {

TEST(LoginCreateLayer, OneOfThreeRolesIsChosen) {
    Files::setSearchFolders({Files::writableFolder(), SOURCE_DIR "/assets/"});
    Files::write("roles.ccbi",
                 R"({"class": "LoginCreateLayer", "sequences": {"select0": "fade in", "select1": "fade in",
        "select2": "fade in"}, "layer": [{"item": [], "name": "role", "tap": "selectRole:", "repeat": 4}]})");
    const auto screen =
        readLayoutAs<LoginCreateLayer>("roles.ccbi", LayoutClasses().add<LoginCreateLayer>("LoginCreateLayer"));
    ASSERT_TRUE(screen);
    std::vector<MenuItem*> roles;
    for (const auto& menu : screen->children()) roles.push_back(menu->childAs<MenuItem>(0));
    const auto enabled = [&] {
        std::string text;
        for (const auto* role : roles) text += role->isEnabled() ? '1' : '0';
        return text;
    };
    screen->begin();
    EXPECT_EQ(enabled(), "0111");
    roles[2]->activate();
    EXPECT_EQ(enabled(), "1101");
    EXPECT_EQ(SequencePlayer::of(screen.get())->running(), "select2");
    screen->selectRole(roles[3]);  // only three can be chosen; this one gives the choice back
    EXPECT_EQ(enabled(), "1111");
    EXPECT_EQ(screen->getSelectedRole(), 2);
}

}  // namespace
