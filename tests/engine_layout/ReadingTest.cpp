#include <filesystem>
#include <fstream>

#include "tests/engine_layout/Layouts.h"

namespace {

using namespace engine;

class Screen : public Layer {
public:
    static Ref<Screen> create() { return createWithInit<Screen>(); }
    void bind(Binder& layout) override {
        layout.member("_title", title).member("_stars", stars).member("_wrong", wrong).member("_icon", icon);
        layout.handler("close:", &Screen::onClose).control("back:", &Screen::onBack);
    }
    bool takeProperty(std::string_view name, const LayoutValue& value) override {
        if (name != "s") return false;
        special = value.real();
        return true;
    }
    void onLoaded() override { starsWhenLoaded = stars.size(); }
    void onClose(Node* sender) { closedBy = sender; }
    void onBack() { ++backs; }

    Ref<Label> title;
    std::vector<Ref<Sprite>> stars;
    Ref<Menu> wrong;
    Ref<Node> icon;
    Weak<Node> closedBy;
    std::size_t starsWhenLoaded = 0;
    float special = 0;
    int backs = 0;
};

const LayoutClasses classes =
    LayoutClasses().add<Screen>("Screen").add("OddLabel", [] { return Ref<Node>(Label::create()); });

TEST_F(Layouts, PlaceNodesInTheirParents) {
    struct Case {
        const char* node;
        Rect box;  // in a parent of 400 x 200
    };
    const Case cases[] = {
        {R"({"layer": [], "at": [10, 20], "size": [40, 30]})", {10, 20, 40, 30}},
        {R"({"layer": []})", {0, 0, 400, 200}},
        {R"({"layer": [], "size": ["50%", "100%-20"]})", {0, 0, 200, 180}},
        {R"({"sprite": "", "size": [40, 30], "at": ["50%", "25%+10"]})", {180, 45, 40, 30}},
        {R"({"sprite": "", "size": [40, 30], "at": "top right"})", {360, 170, 40, 30}},
        {R"({"sprite": "", "size": [40, 30], "at": ["right-10", "top-5"]})", {350, 165, 40, 30}},
        {R"({"sprite": "", "size": [40, 30], "at": "bottom", "scale": 2})", {160, 0, 80, 60}},
        {R"({"layer": [], "size": [40, 30], "at": "center"})", {180, 85, 40, 30}},
        {R"({"layer": [], "size": [40, 30], "at": "top right", "scale": 0.5})", {380, 185, 20, 15}},
        {R"({"node": [], "size": [40, 30], "at": [100, 100], "anchor": "left"})", {100, 85, 40, 30}},
        {R"({"label": "仙侠", "fontSize": 20, "size": [100, 50], "at": [0, 0], "anchor": "bottom left"})",
         {0, 0, 100, 50}},
        {R"({"label": "太上老君炼丹", "fontSize": 20, "room": 60, "at": [0, 0], "anchor": "bottom left"})",
         {0, 0, 60, 12}},
    };
    for (const auto& [node, box] : cases) {
        auto root = read(std::string(R"({"layer": [)") + node + R"(], "size": [400, 200]})");
        ASSERT_TRUE(root) << node;
        ASSERT_EQ(root->children().size(), 1u) << node << _log;
        const Rect found = root->childAt(0)->boundingBox();
        EXPECT_NEAR(found.x, box.x, 0.01) << node;
        EXPECT_NEAR(found.y, box.y, 0.01) << node;
        EXPECT_NEAR(found.width, box.width, 0.01) << node;
        EXPECT_NEAR(found.height, box.height, 0.01) << node;
    }
    EXPECT_EQ(_log, "");
}

TEST_F(Layouts, BindMembersAndHandlers) {
    auto screen = cast<Screen>(show(R"({
        "class": "Screen", "s": 2.5, "sequences": {"begin": "_shine fade in"},
        "layer": [
            {"label": "商店", "name": "_title", "class": "OddLabel"},
            {"sprite": "", "name": "_stars", "tag": "$i", "z": "$it", "repeat": [3, 1, 2]},
            {"sprite": "", "name": "_wrong"},
            {"label": "x", "name": "_nobodyAsks"},
            {"sprite": "", "name": "_shine"},
            {"menu": [{"item": [], "name": "_close", "size": [50, 50], "at": [200, 200], "tap": "close:"}]},
            {"item": [], "name": "_alone", "size": [50, 50], "at": [400, 200], "tap": "close:"},
            {"item": [], "name": "_idle", "size": [50, 50], "at": [600, 200], "tap": "nobody:"},
            {"control": "返回", "name": "_back", "size": [50, 50], "at": [500, 300], "tap": "back:"}
        ]})",
                                    classes));
    ASSERT_TRUE(screen) << _log;
    EXPECT_EQ(screen->title->text(), "商店");
    EXPECT_FLOAT_EQ(screen->special, 2.5f);
    // Members come in the file's order, whatever the drawing order is.
    ASSERT_EQ(screen->stars.size(), 3u);
    EXPECT_EQ(screen->starsWhenLoaded, 3u);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(screen->stars[i]->tag(), i + 1);
    ASSERT_TRUE(screen->wrong) << "code needn't ask whether it is there";
    EXPECT_TRUE(screen->wrong->children().empty());
    for (const char* fault : {"nothing is named \"_icon\"", "nothing is named \"_wrong\"",
                              "nobody asks for \"_nobodyAsks\"", "nobody handles \"nobody:\""})
        EXPECT_TRUE(heard(fault)) << fault;
    EXPECT_FALSE(heard("_shine")) << "an effect asks for it";

    for (const char* name : {"_close", "_alone"}) {
        ASSERT_TRUE(Play::tap(name)) << name;
        EXPECT_TRUE(screen->closedBy == Play::find(name)) << name;
    }
    EXPECT_TRUE(Play::tap("_idle"));
    EXPECT_TRUE(Play::tap("_back"));
    EXPECT_EQ(screen->backs, 1);
}

TEST_F(Layouts, EmbeddedOnesHaveMembersOfTheirOwn) {
    write("icon.ccbi", R"({"class": "Screen", "layer": [{"label": "内", "name": "_title"}], "size": [100, 100]})");
    auto screen = cast<Screen>(read(R"({
        "class": "Screen",
        "layer": [
            {"label": "外", "name": "_title"},
            {"layout": "icon.ccbi", "name": "_icon", "at": [30, 40], "tag": 7},
            {"layout": {"class": "Screen", "layer": [{"label": "深", "name": "_title"}]}, "name": "_inPlace"},
            {"layout": "missing.ccbi", "name": "_icon"},
            {"label": "last"}
        ]})",
                                    classes));
    ASSERT_TRUE(screen) << _log;
    EXPECT_EQ(screen->title->text(), "外");
    const auto icon = cast<Screen>(screen->icon);
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->title->text(), "内");
    EXPECT_EQ(icon->tag(), 7);
    EXPECT_EQ(icon->position(), (Vec2{30, 40}));
    EXPECT_TRUE(SequencePlayer::of(icon.get()));
    EXPECT_NE(SequencePlayer::of(icon.get()), SequencePlayer::of(screen.get()));
    EXPECT_EQ(screen->children().size(), 4u);  // only the missing one is left out
    EXPECT_TRUE(heard("missing.ccbi"));
}

TEST_F(Layouts, OwnersBindWhatIsMeantForThem) {
    auto owner = Screen::create();
    auto root = cast<Screen>(read(R"({"class": "Screen", "layer": [{"label": "主", "name": "_title", "owner": true},
                                      {"sprite": "", "name": "_stars"}]})",
                                  classes, owner.get()));
    ASSERT_TRUE(root);
    EXPECT_EQ(owner->title->text(), "主");
    EXPECT_EQ(root->title->text(), "");
    EXPECT_EQ(root->stars.size(), 1u);

    // It gathers from all layouts of the call, roots too, and keeps what an earlier one has given it.
    const Ref<Label> title = owner->title;
    write("row.ccbi", R"({"sprite": "", "name": "_stars", "owner": true})");
    root = cast<Screen>(read(R"({"class": "Screen", "name": "_icon", "owner": true, "layer": [
                                 {"sprite": "", "name": "_stars", "owner": true}, {"layout": "row.ccbi"}]})",
                             classes, owner.get()));
    EXPECT_EQ(owner->icon, root);
    EXPECT_EQ(owner->stars.size(), 2u);
    EXPECT_EQ(owner->title, title);
}

TEST_F(Layouts, MistakesNameFileNodeAndProperty) {
    struct Case {
        const char* child;
        const char* line;
    };
    const Case cases[] = {
        {R"({"label": "x", "name": "_gold", "fontSize": "big"})",
         R"(test.ccbi: _gold: "fontSize" wants a number, found "big")"},
        {R"({"layer": [{"label": "x", "colour": "#ffffff"}]})",
         R"(test.ccbi: layer 1 > label 1: "colour" isn't a property)"},
        {R"({"label": "x", "at": [1]})", R"(label 1: "at" wants a place)"},
        {R"({"label": "x", "color": "#12"})", R"("color" wants a colour)"},
        {R"({"sprite": "nowhere.png"})", R"(sprite 1: "picture" wants the name of a frame or picture that is there)"},
        {R"({"sprite": "", "text": "x"})", R"("text" isn't a property of this node)"},
        {R"({"label": "x", "style": "unheard"})", R"(there is no style "unheard")"},
        {R"({"label": "$text"})", R"("text": nothing is given for $text)"},
        {R"({"label": "x", "menu": []})", "is both label and menu"},
        {R"({"name": "_gold"})", "_gold: has no kind"},
        {R"({"layout": {"layer": []}, "class": "Screen"})", "\"layout\" takes no class"},
        {R"({"label": "x", "tap": "close:"})", "\"tap\" is for buttons"},
        {R"({"label": "x", "repeat": -1})", "\"repeat\" wants"},
        {"5", "a node in braces is wanted, found 5"},
    };
    for (const auto& [child, line] : cases) {
        _log.clear();
        EXPECT_TRUE(read(std::string(R"({"layer": [)") + child + R"(, {"label": "still there", "name": "_last"}]})"));
        EXPECT_TRUE(heard(line)) << child << "\nsays: " << _log;
    }
}

TEST_F(Layouts, FailAsAWholeOrNotAtAll) {
    EXPECT_FALSE(read(R"({"layer": [{"layer": [{"label": "x", "class": "Unknown"}]}]})"));
    EXPECT_TRUE(heard("nobody knows the class \"Unknown\""));
    EXPECT_FALSE(readLayout("nowhere.ccbi"));
    EXPECT_FALSE(read(R"({"layer": [)"));
    EXPECT_FALSE(read("[]"));
    EXPECT_FALSE(readLayoutScene("nowhere.ccbi"));
    // What contains itself ends.
    EXPECT_FALSE(read(R"({"layer": [{"style": "a"}], "styles": {"a": {"node": [{"style": "a"}, {"style": "a"}]}}})"));
    write("loop.ccbi", R"({"layer": [{"layout": "loop.ccbi"}]})");
    EXPECT_TRUE(readLayout("loop.ccbi") == nullptr || heard("too many nodes"));
}

TEST_F(Layouts, StylesTemplatesAndRepeatsSaveWords) {
    write("styles.json",
          R"({"values": {"gold": "#ffcc00"}, "styles": {"label": {"fontSize": 18}, "big": {"fontSize": 40}}})");
    auto root = read(R"({
        "values": {"left": 50},
        "styles": {
            "title": {"style": "big", "color": "$gold"},
            "row": {"node": [{"label": "$caption："}, {"label": "$text", "name": "$value"}], "$text": "0"}
        },
        "layer": [
            {"label": "a"},
            {"label": "b", "style": "title", "fontSize": 30},
            {"label": "c", "style": "title"},
            {"style": "row", "at": ["$left", 300], "step": [0, -30],
             "repeat": [{"$caption": "生命", "$value": "_hp"}, {"$caption": "攻击", "$value": "_attack", "$text": "7"}]},
            {"node": [], "repeat": 9, "columns": 3, "step": [10, -20], "at": [100, 100], "name": "_cell$i"}
        ]})");
    ASSERT_TRUE(root);
    EXPECT_EQ(_log, "");
    const auto label = [&](std::size_t i) { return root->childAs<Label>(i); };
    EXPECT_FLOAT_EQ(label(0)->fontSize(), 18);
    EXPECT_FLOAT_EQ(label(1)->fontSize(), 30);
    EXPECT_EQ(label(1)->color(), (Color{255, 204, 0}));
    EXPECT_FLOAT_EQ(label(2)->fontSize(), 40);
    Node* second = root->childAt(4);
    EXPECT_EQ(second->position(), (Vec2{50, 270}));
    EXPECT_EQ(second->childAs<Label>(0)->text(), "攻击：");
    EXPECT_EQ(second->childAs<Label>(1)->text(), "7");
    EXPECT_EQ(second->childAs<Label>(1)->name(), "_attack");
    EXPECT_EQ(root->childAt(3)->childAs<Label>(1)->text(), "0");
    EXPECT_EQ(root->childAt(5 + 5)->position(), (Vec2{120, 80}));
    EXPECT_EQ(root->childAt(5 + 5)->name(), "_cell6");
    std::filesystem::remove(Files::writableFolder() + "styles.json");
}

// What the authors of all screens read has to work.
TEST_F(Layouts, TheExampleInTheManualReadsWithoutComplaint) {
    std::ifstream file(SOURCE_DIR "/docs/layout.md");
    const std::string page{std::istreambuf_iterator<char>(file), {}};
    const std::size_t begin = page.find("```jsonc") + 8, end = page.find("```", begin);
    ASSERT_LT(end, page.size());
    Files::setSearchFolders({Files::writableFolder(), SOURCE_DIR "/assets/", ART_DIR "/"});
    auto shop = read(page.substr(begin, end - begin), LayoutClasses().withStandIns());
    ASSERT_TRUE(shop);
    EXPECT_EQ(_log, "");
    _scene->add(shop);
    Play::run(1);
    EXPECT_EQ(Play::text("_gold"), "1200");
    EXPECT_TRUE(Play::tap("buy"));
}

}  // namespace
