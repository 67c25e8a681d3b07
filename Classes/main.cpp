/*
 * Starts the game in one of three modes: in a window, playing a road off screen, or showing
 * layouts. Options come first; the server and the clock take effect while they are read, the rest
 * waits in one struct. The writable folder and the game's files are settled before the application
 * is built, and only then is the mode chosen. A road is driven by commands registered here, which
 * answer with an empty text on success and otherwise with the problem. Every mode that gets that
 * far leaves through the same end, where stage, window and temporary folder are cleared away.
 */
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "Classes/FollowGuide.h"
#include "Classes/GameApplication.h"
#include "Classes/GameFiles.h"
#include "Classes/Trouble.h"
#include "Classes/control/MissionControl.h"
#include "Classes/net/ChatMessages.h"
#include "Classes/net/Servers.h"
#include "Classes/net/TcpSocket.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/WidgetClasses.h"
#include "engine/base/Clock.h"
#include "engine/base/Process.h"
#include "engine/base/WholeFile.h"
#include "engine/engine.h"
#include "engine/platform/Java.h"
#include "engine/platform/Play.h"

namespace {

constexpr const char* help =
    "game [--size 1136x640] [--data FOLDER]      opens the game in a window\n"
    "     [--server HOST:PORT]                   plays on that server\n"
    "game --play ROAD [--shots FOLDER] [...]     plays a road off screen; docs/plays.md\n"
    "     [--clock FILE]                         with the clock of a server that names the same file\n"
    "game --layout NAME [--shots FOLDER]         looks at a layout file, or at \"all\"; docs/layout.md\n";

// The server and the clock have no field here, because readOptions hands them on at once.
struct Options {
    engine::WindowOptions window{.title = "万灵谱", .icon = "game_icon.png"};
    std::string road;
    std::string layout;
    std::string shots;
    std::string data;
    std::string from;  // a line of the road
};

// Takes "1136x640" apart into 1136 and 640; "1136" alone yields one number and is refused. Both
// sides must lie between 100 and 8192. The window is written to only after these checks, so a
// refused size leaves it as it was.
bool readSize(const std::string& text, engine::WindowOptions& window) {
    int width = 0, height = 0;
    if (std::sscanf(text.c_str(), "%dx%d", &width, &height) != 2) return false;
    if (width < 100 || height < 100 || width > 8192 || height > 8192) return false;
    window.width = width;
    window.height = height;
    return true;
}

bool readOptions(const std::vector<std::string>& arguments, Options& options) {
    // Arguments come as name and value, so an odd count is refused here and the value at i + 1
    // exists for each name below. When a name comes twice, the later value overwrites the field,
    // which killGame relies on.
    if (arguments.size() % 2 != 0) return false;
    for (std::size_t i = 0; i < arguments.size(); i += 2) {
        const std::string &name = arguments[i], &value = arguments[i + 1];
        if (name == "--play")
            options.road = value;
        else if (name == "--layout")
            options.layout = value;
        else if (name == "--shots")
            options.shots = value;
        else if (name == "--data")
            options.data = value;
        else if (name == "--from")
            options.from = value;
        else if (name == "--server")
            servers::useServer(value);
        else if (name == "--clock")
            engine::Clock::share(value);
        else if (name != "--size" || !readSize(value, options.window))
            return false;
    }
    // Main also goes by this flag when it decides whether to make a temporary data folder.
    options.window.offscreen = !options.road.empty() || !options.layout.empty();
    return true;
}

// Somebody else comes into the chat, says it, and stays.
std::string say(const std::vector<std::string>& words) {
    if (words.size() != 3) return "user id, name and text are wanted";
    // Static, so the connections outlive the command and the speakers stay in the chat.
    static std::vector<std::unique_ptr<TcpSocket>> others;
    TcpSocket& other = *others.emplace_back(std::make_unique<TcpSocket>());
    other.setConnectIpAndPort(player().getChatIp(), player().getChatPort());
    auto status = other.ccConnect();
    while (status == TcpSocket::connecting) status = other.ccIsConnected();
    // A word that isn't a number becomes user 0.
    const int user = std::atoi(words[0].c_str());
    for (const std::string& message :
         {chat::loginMessage(user, 0, words[1]), chat::worldMessageOf(user, 0, words[2])}) {
        // The length travels ahead of the message as four bytes of its own. A login has 8 bytes of
        // header, 4 + 4 of numbers and 32 of name, so 48 is sent first, and the header says 48
        // again.
        const auto length = std::int32_t(message.size());
        other.ccWrite(reinterpret_cast<const char*>(&length), sizeof(length));
        // Fewer bytes taken than the message has count as a failure too.
        if (other.ccWrite(message.data(), message.size()) != length) return "nobody hears it";
    }
    return {};
}

// What happens around the game: the set-up file has another value, the phone calls; and pages that no button leads to.
void addRoadCommands() {
    using Words = std::vector<std::string>;
    engine::addRoadCommand("setup", [](const Words& words) -> std::string {
        if (words.size() != 2) return "name and value are wanted";
        engine::Setup::override(words[0], words[1]);
        return {};
    });
    engine::addRoadCommand("phone", [](const Words& words) -> std::string {
        if (words.size() != 1) return "the call's name is wanted";
        engine::java::receive(words[0]);
        return {};
    });
    engine::addRoadCommand("surface", [](const Words& words) -> std::string {
        // Serves only to run the text through readSize and its limits; the other fields stay
        // unused.
        engine::WindowOptions size;
        if (words.size() != 1 || !readSize(words[0], size)) return "a size is wanted";
        engine::Window::resize(size.width, size.height);
        engine::Play::run(0);
        return {};
    });
    engine::addRoadCommand("say", say);
    // Straight to a mission, without a way through map and list.
    const auto numbers = [](const Words& words) {
        std::vector<int> all;
        for (const auto& word : words) all.push_back(std::atoi(word.c_str()));
        return all;
    };
    // The helper is captured by value, because the command is called after addRoadCommands has
    // returned and its locals are gone.
    engine::addRoadCommand("mission", [=](const Words& words) -> std::string {
        if (words.size() != 2) return "map and mission are wanted";
        auto& target = battleTarget();
        target.setMapIndex(numbers(words)[0]);
        target.setMapLevel(numbers(words)[1]);
        GameSceneControl::getInstance().openFightPreparedLayer(fighttype::mission, 0);
        return {};
    });
    engine::addRoadCommand("sweep", [=](const Words& words) -> std::string {
        if (words.size() != 3) return "map, mission and times are wanted";
        const auto all = numbers(words);
        control::MissionControl::shareMissionControl().sweep(all[0], all[1], all[2]);
        return {};
    });
    // Both words may be left out: the first then counts as 0, and only the exact word "restarting"
    // in second place turns the flag on.
    engine::addRoadCommand("follow", [=](const Words& words) -> std::string {
        return followGuide(words.empty() ? 0 : numbers(words)[0], words.size() > 1 && words[1] == "restarting");
    });
    engine::addRoadCommand("open", [](const Words& words) -> std::string {
        HomeScene* home = HomeScene::getInstance();
        // A row whose page doesn't open doesn't end the search, so a later row with the same class
        // still gets its turn. Without a home scene no row matches and the problem is returned.
        for (const HomeScreenRow& row : homeScreenRows())
            if (home && words.size() == 1 && words[0] == row.className && home->open(row.slot)) return {};
        return "the class of a page is wanted, and the home scene";
    });
}

// The program is gone in the middle of what it did, as when the phone needs its memory, and begins again with what lies
// on its disk. The road goes on.
std::string killGame(std::vector<std::string> arguments, const std::string& data) {
    // Appended last, these win over the same options given at the start. Naming the data folder
    // keeps main from making a fresh one, so the new run finds what this one saved, and the road
    // goes on at its next line.
    arguments.insert(arguments.end(), {"--data", data, "--from", engine::nextRoadLine()});
    std::vector<char*> words;
    for (std::string& word : arguments) words.push_back(word.data());
    // execv finds the end of the list by a null pointer.
    words.push_back(nullptr);
    // On success execv doesn't return, so the line after it is reached only when the start has
    // failed.
    execv("/proc/self/exe", words.data());
    return "the program doesn't begin again";
}

int playAlone(GameApplication& application, const Options& options, const std::vector<std::string>& arguments) {
    if (!application.started()) return 1;
    addRoadCommands();
    // References are enough here, since the road is played before this function returns.
    engine::addRoadCommand("kill", [&](const auto&) { return killGame(arguments, options.data); });
    addTroubleCommands();
    engine::Clock::hold(double(engine::Clock::now()));
    const std::string problem = engine::playRoad(options.road, options.shots, options.from);
    if (problem.empty()) return 0;
    // A failed road prints its problem together with what was on show at that moment.
    std::fprintf(stderr, "%s\n\nOn show:\n%s", problem.c_str(), engine::Play::describe().c_str());
    return 1;
}

}  // namespace

// The exit code is 0 for success, 1 for a failed run, layout check or temporary folder, 2 for
// options that can't be read, and 3 for a window that doesn't open.
int main(int count, char** arguments) {
    Options options;
    if (!readOptions({arguments + 1, arguments + count}, options)) {
        std::fputs(help, stderr);
        return 2;
    }
    // Each play begins with a device that knows nothing.
    std::string temporary;
    if (options.window.offscreen && options.data.empty()) {
        temporary = (std::filesystem::temp_directory_path() / "game-play-XXXXXX").string();
        // mkdtemp writes the real name over the six X's in place, so the folder's name is known
        // only after this call.
        if (!mkdtemp(temporary.data())) return 1;
        options.data = temporary;
    }
    if (!options.data.empty()) engine::Files::setWritableFolder(options.data);
    findGameFiles(engine::programFolder());

    GameApplication application;
    int result = 0;
    if (!options.layout.empty()) {
        addScenes();
        result = engine::previewLayouts(options.layout, GAME_ASSETS "/ui", options.shots, widgetClasses(),
                                        GameSceneControl::screenClasses()) == 0
                     ? 0
                     : 1;
    } else if (!engine::Window::open(options.window)) {
        result = 3;
    } else if (options.road.empty()) {
        result = engine::Window::run(application) ? 0 : 1;
    } else {
        // The whole list goes along, program name included, because killGame hands it to execv as
        // it is; readOptions above starts after the name.
        result = playAlone(application, options, {arguments, arguments + count});
    }
    engine::Stage::get().reset();
    engine::Window::close();
    std::error_code error;
    // With an error code the removal doesn't throw, so a folder that can't be deleted leaves the
    // result as it is.
    if (!temporary.empty()) std::filesystem::remove_all(temporary, error);
    engine::endProcess(result);  // downloads and the chat may still run on their threads
}
