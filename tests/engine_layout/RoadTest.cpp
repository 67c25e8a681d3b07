/*
 * Writes short command scripts into a file, plays them against a small layout and checks the text
 * that comes back, which is empty when a script went through. The fixture puts the layout on show
 * first, so a script can ask about its rows, its disabled item and its hidden label straight away.
 * Failures answer with file, line and reason, and the tests look for these as parts of a longer
 * text.
 */
#include <fstream>

#include "tests/engine_layout/Layouts.h"

namespace {

using namespace engine;

class Roads : public Layouts {
protected:
    void SetUp() override {
        Layouts::SetUp();
        show(R"({"layer": [
            {"node": [{"label": "一", "name": "_name"}], "name": "_row"},
            {"node": [{"label": "二", "name": "_name"}, {"label": "only here", "name": "_extra"}], "name": "_row"},
            {"item": [], "name": "_off", "enabled": false, "size": [20, 20]},
            {"label": "away", "name": "_hidden", "visible": false}
        ]})");
        Play::run(0);
    }
    // The stream is a temporary and closes at the end of its statement, so the text is in the file
    // before `playRoad` reads it. Each call overwrites the script before.
    static std::string play(const std::string& lines) {
        const std::string file = Files::writableFolder() + "test.road";
        std::ofstream(file) << lines;
        return playRoad(file, "");
    }
};

TEST_F(Roads, SeeWhatIsOnShow) {
    EXPECT_EQ(play("# a comment\n\n"
                   "expect _row _name \"一\"   # the first one\n"
                   "expect _row[2] _name \"二\"\n"
                   "expect _row _extra\n"  // under whichever row has it
                   "expect \"only here\" visible\n"
                   "expect _off disabled\n"
                   "expect _hidden hidden\n"
                   "expect no _hidden\n"
                   "expect batches below 1\n"  // nothing is drawn without a window
                   "wait 0.1\n"),
              "");
}

TEST_F(Roads, TellLineAndReasonOfAFailure) {
    const std::pair<const char*, const char*> cases[] = {
        {"expect _row _name \"二\"", "says \"一\""},
        {"expect _row[3]", "there is no _row[3]"},
        {"expect _off enabled", "isn't enabled"},
        {"expect no _row _name \"一\"", "shows"},
        {"expect no _off disabled", "shows"},
        {"expect _hidden", "is hidden"},
        {"tap _hidden", "is hidden"},
        {"tap _nobody", "there is no _nobody"},
        {"until _nobody within 0.1", "still after 0.1 seconds"},
        {"expect objects below 1", "there are "},
        {"log \"never said\"", "no such line"},
        {"type x", "no edit box is open"},
        {"jump", "there is no command \"jump\""},
        {"include nowhere.road", "can't be read"},
    };
    for (const auto& [line, reason] : cases) {
        // The tested command stands second, after a wait that succeeds, so the place has to read
        // `test.road:2: `.
        const std::string problem = play(std::string("wait 0.02\n") + line + "\nwait 1\n");
        EXPECT_NE(problem.find("test.road:2: "), problem.npos) << line;
        EXPECT_NE(problem.find(reason), problem.npos) << problem;
    }
}

TEST_F(Roads, TakeCommandsOfTheGame) {
    std::vector<std::string> heard;
    // The command's own name isn't among the words: `gift gold 100` hands over two. An empty
    // answer means success, any other text fails the script.
    addRoadCommand("gift", [&](const std::vector<std::string>& words) {
        heard = words;
        return words.size() == 2 ? "" : "two words are wanted";
    });
    EXPECT_EQ(play("gift gold 100"), "");
    EXPECT_EQ(heard, (std::vector<std::string>{"gold", "100"}));
    EXPECT_NE(play("gift"), "");
}

}  // namespace
