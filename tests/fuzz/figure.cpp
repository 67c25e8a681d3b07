/*
 * Builds figures from role lists and plays each for a moment on the shared stage. Every input goes
 * two ways: first parsed as a list itself, then as the seed for changes to a built-in list. So
 * bytes that are no list at all still lead to the code of the figure.
 */
#include <random>

#include "Classes/widgets/AnimationSprite.h"

namespace {

// The second sprite holds the extremes: an alpha beyond any 64-bit integer, an alpha action that
// reaches 1e30, a rotation of nan, and a frame that names none.png.
constexpr const char* everything =
    R"(<plist><dict><key>role</key><integer>1</integer><key>roleZ</key><integer>4</integer>
<key>fundusZ</key><integer>1</integer><key>type0</key><array><dict><key>sprit</key><string>animation_avatar_1</string>
<key>spritType</key><integer>1</integer><key>zOrder</key><integer>5</integer><key>x</key><real>0</real><key>y</key>
<real>-290</real><key>ax</key><real>0.5</real><key>ay</key><real>0.09</real><key>color</key><integer>16777215</integer>
<key>alpha</key><real>255</real><key>scale</key><real>2</real><key>src</key><integer>1</integer><key>dst</key>
<integer>771</integer><key>actionsizes</key><array><dict><key>type</key><integer>3</integer><key>value1</key>
<real>3</real><key>value2</key><real>2.04</real></dict></array></dict><dict><key>sprit</key><string>ani_ring.png</string>
<key>alpha</key><real>99999999999999999999</real><key>actionalphas</key><array><dict><key>type</key><integer>1</integer>
<key>value1</key><real>-1</real><key>value2</key><real>1e30</real></dict></array><key>actioncolors</key><array><dict>
<key>type</key><integer>2</integer><key>value1</key><real>0</real></dict></array><key>actionrotates</key><array><dict>
<key>type</key><integer>4</integer><key>value2</key><real>nan</real></dict></array><key>actionframes</key><array><dict>
<key>type</key><integer>5</integer><key>filename</key><string>ani_aura</string><key>imagenames</key><array>
<string>aura_01.png</string><string>none.png</string></array></dict></array></dict></array></dict></plist>)";

// Texts between tags trade places: changed letters mostly break the list.
std::string mixed(std::string text, std::size_t seed) {
    // The same seed makes the same changes, so a failing input fails again when it is repeated.
    std::minstd_rand random(static_cast<unsigned>(seed));
    const auto textAt = [&](std::size_t from) {
        // Takes the text behind the next '>' up to the '<' after it. In "<a>5</a>", from 1 leads
        // to the '>' at 2 and the '<' at 4, which gives start 3 and length 1. Neighbouring tags
        // give length 0.
        const std::size_t begin = text.find('>', from % text.size()), end = text.find('<', begin);
        // Behind the last tag no '<' follows. The end of the text with length 0 is still a valid
        // place: taking from it gives nothing, and replacing there appends.
        return end == std::string::npos ? std::pair{text.size(), std::size_t(0)}
                                        : std::pair{begin + 1, end - begin - 1};
    };
    for (auto changes = 1 + random() % 8; changes > 0; --changes) {
        const auto [from, length] = textAt(random());
        // A copy, so the source keeps its text and one value can end up in several places. The
        // second place is looked up in the still unchanged text, hence its bounds hold for the
        // replacement.
        const std::string taken = text.substr(from, length);
        const auto [to, oldLength] = textAt(random());
        text.replace(to, oldLength, taken);
    }
    return text;
}

void show(const std::string& text) {
    const auto role = engine::Plist::parse(text);
    if (!role) return;
    for (int quality = 0; quality < 4; ++quality) {
        const auto figure = make<AnimationSprite>();
        figure->initWithRole(*role, quality);
        figure->tintBody(0, 0.1f, {});
        const auto scene = engine::Scene::create();
        scene->add(figure);
        engine::Stage::get().show(scene);
        for (int i = 0; i < 4; ++i) engine::Stage::get().update(0.3f);
        // Reset within the loop, because the next quality shows its own scene on the same stage.
        engine::Stage::get().reset();
    }
}

}  // namespace

// A role file may hold anything: the figure stands it.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    // The comma expression sets the folders once, at the first input, before any picture is looked
    // for.
    static const bool ready = (engine::Files::setSearchFolders({GAME_ART "/"}), true);
    (void)ready;
    const std::string input(reinterpret_cast<const char*>(bytes), size);
    show(input);
    show(mixed(everything, std::hash<std::string>()(input)));
    return 0;
}
