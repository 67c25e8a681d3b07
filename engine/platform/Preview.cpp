#include <filesystem>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/layout/Layout.h"
#include "engine/platform/Application.h"
#include "engine/platform/Play.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

constexpr Color4 backdrop{72, 84, 98, 255};  // light and dark parts both show on it

// Binds a layout to its real class, which tells of misspelt names. On the stage that would want a whole game around it.
bool bindsWell(const std::string& file, const LayoutClasses& screens) {
    const auto text = json::load(file);
    const std::string className = text ? json::text(json::member(*text, "class")) : "";
    if (className.empty() || screens.find(className)) return readLayout(file, screens) != nullptr;
    std::fprintf(stderr, "%s: the game has no %s yet\n", file.c_str(), className.c_str());
    return true;
}

// Rows and pop-ups stand in the middle, screens fill the window.
bool showAlone(const std::string& file, const LayoutClasses& widgets) {
    const auto root = readLayout(file, LayoutClasses(widgets).withStandIns());
    if (!root) return false;
    const Size window = Stage::get().windowSize(), size = root->contentSize();
    auto scene = Scene::create();
    scene->add(ColorLayer::create(backdrop));
    scene->add(root);
    const Vec2 anchor = root->ignoresAnchor() ? Vec2{} : root->anchor();
    if (root->position() == Vec2{})
        root->setPosition((window.width - size.width) / 2 + anchor.x * size.width,
                          (window.height - size.height) / 2 + anchor.y * size.height);
    Stage::get().show(scene);
    Play::run(0);
    auto* player = SequencePlayer::of(root.get());
    if (player && player->running().empty() && player->has("begin")) player->run("begin");
    Play::run(2);
    return true;
}

}  // namespace

int previewLayouts(const std::string& name, const std::string& layoutFolder, const std::string& screenshotFolder,
                   const LayoutClasses& widgets, const LayoutClasses& screens) {
    std::vector<std::string> files{name};
    std::error_code error;
    if (name == "all") {
        files.clear();
        for (const auto& entry : std::filesystem::directory_iterator(layoutFolder, error))
            if (entry.path().extension() == ".ccbi") files.push_back(entry.path().filename().string());
        std::sort(files.begin(), files.end());
    }
    if (!screenshotFolder.empty()) std::filesystem::create_directories(screenshotFolder, error);

    std::map<std::string, bool> wrong;
    for (const Size size : {Size{1136, 640}, Size{960, 640}, Size{1024, 768}}) {
        const int width = static_cast<int>(size.width), height = static_cast<int>(size.height);
        if (!Window::open({"Layouts", width, height, true})) return 1;
        for (const std::string& file : files) {
            int lines = 0;
            // Real screens tell of other things as well.
            setLogHook([&lines](const std::string& line) { lines += line.find(".ccbi: ") != line.npos; });
            const bool bound = bindsWell(file, screens);
            setLogHook([&lines](const std::string&) { ++lines; });
            const bool shown = bound && showAlone(file, widgets);
            if (!shown || lines > 0) wrong[file] = true;
            if (shown && !screenshotFolder.empty())
                Play::screenshot(screenshotFolder + "/" + file + format("_%dx%d.png", width, height));
            setLogHook({});
        }
        Stage::get().reset();
        Window::close();
    }
    return static_cast<int>(wrong.size());
}

}  // namespace engine
