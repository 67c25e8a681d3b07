/*
 * Holds the table of node kinds and the table of properties that a layout can set. A row of the
 * property table pairs a name with a function that checks the node's type, reads the JSON into the
 * type that the setter wants, and sets it. applyProperty tries the rows of one name in turn until
 * one fits the node. The place of a row thus matters twice: rankOf gives the reader the order for
 * setting properties, and among rows of one name the earlier goes first.
 */
#include "engine/layout/Properties.h"

#include "engine/layout/ReadValue.h"
#include "engine/scene/ControlButton.h"
#include "engine/scene/EditBox.h"
#include "engine/scene/Menu.h"
#include "engine/scene/Particles.h"
#include "engine/scene/StretchedSprite.h"

namespace engine::layout {

namespace {

// ---- What a row of the table is made of

struct Property {
    std::string_view name;
    // The result tells three cases apart: the node's type doesn't fit, the value can't be read, or
    // the property is set.
    std::function<Application(Node&, const Json::Value&, Size parent)> apply;
};

template <class T, class V, class F>
Property makeRow(const char* name, F set) {
    return {name, [set](Node& node, const Json::Value& json, Size parent) -> Application {
                auto* object = dynamic_cast<T*>(&node);
                // An empty Application means "not for this node", and applyProperty then looks for
                // a further row of that name.
                if (!object) return {};
                V value{};
                // The type fits but the value doesn't: this ends the search, and wanted<V> says in
                // the log what should have stood there.
                if (!read(json, value)) return {Applied::wrong, wanted<V>};
                // Setters that need the parent's size, for lengths relative to it, take it as a
                // third argument; the others are called without it.
                if constexpr (std::is_invocable_v<F, T&, const V&, Size>)
                    set(*object, value, parent);
                else
                    set(*object, value);
                return {Applied::done, ""};
            }};
}

// row("fontSize", &Label::setFontSize) or row("size", [](Label& label, const Lengths& size, Size parent) { ... })
template <class T, class A, class R>
Property row(const char* name, R (T::*setter)(A)) {
    // The value is read as the setter's argument without reference and const, so a setter that
    // takes const std::string& reads a std::string.
    return makeRow<T, std::decay_t<A>>(name, [setter](T& node, const auto& value) { (node.*setter)(value); });
}
// Finds the node and value types from the lambda's call operator. The lambda therefore has to name
// both types, return void and take the value by const reference, even a float or an int.
template <class F, class T, class V, class... P>
Property rowLike(const char* name, F set, void (F::*)(T&, const V&, P...) const) {
    return makeRow<T, V>(name, set);
}
template <class T, class V, class... P>
Property row(const char* name, void (*set)(T&, const V&, P...)) {
    return makeRow<T, V>(name, set);
}
// The default template argument rules out types without a single plain operator(), so function and
// member pointers go to the overloads above.
template <class F, class = decltype(&F::operator())>
Property row(const char* name, F set) {
    return rowLike(name, set, &F::operator());
}

// Same order as the values in States: index 0 is normal, 1 pressed, 2 disabled.
constexpr ControlButton::State buttonStates[] = {ControlButton::normal, ControlButton::highlighted,
                                                 ControlButton::disabled};
// States without a value are passed over and keep what the button has.
template <class V, class F>
void forStates(const States<V>& states, F&& set) {
    for (int i = 0; i < 3; ++i)
        if (states.values[i]) set(*states.values[i], buttonStates[i]);
}

// "name_z.png" is the normal look of a button; "_d" and "_s" are the pressed and the disabled one, where they exist.
Ref<SpriteFrame> siblingOf(const SpriteFrame& normal, int state) {
    constexpr std::string_view ending = "_z.png";
    if (state == 0 || !normal.name.ends_with(ending)) return nullptr;
    // "play_z.png" gives "play_d.png" for state 1 and "play_s.png" for state 2.
    std::string name = normal.name.substr(0, normal.name.size() - ending.size()) + (state == 1 ? "_d.png" : "_s.png");
    return FrameCache::has(name) ? FrameCache::find(name) : nullptr;
}

template <class F>
void forPictures(const States<Picture>& pictures, F&& set) {
    // Siblings are derived from the normal picture alone. Without one, just the states that are
    // given get a picture.
    const Ref<SpriteFrame> normal = pictures.values[0] ? pictures.values[0]->frame : nullptr;
    for (int i = 0; i < 3; ++i) {
        Ref<SpriteFrame> frame = pictures.values[i] ? pictures.values[i]->frame : nullptr;
        // A picture given for a state wins over the sibling found by name.
        if (!frame && normal) frame = siblingOf(*normal, i);
        if (frame) set(i, frame);
    }
}

void showPictures(ImageItem& item, const States<Picture>& pictures) {
    forPictures(pictures, [&](int state, const auto& frame) {
        // These are stretched sprites so that a later "size" can stretch them in resizeItem
        // instead of scaling them.
        const auto sprite = StretchedSprite::create(frame);
        if (state == 0) item.setNormal(sprite);
        if (state == 1) item.setSelected(sprite);
        if (state == 2) item.setDisabled(sprite);
    });
}

// Works on the pictures that are there by now, so the "picture" row has to come before "size". A
// missing picture is null, and the cast passes over it.
void resizeItem(ImageItem& item, const Lengths& lengths, Size parent) {
    const Size size = lengths.of(parent);
    for (Sprite* sprite : {item.normal(), item.selected(), item.disabled()})
        if (auto* stretched = dynamic_cast<StretchedSprite*>(sprite)) stretched->stretch(size);
    item.setContentSize(size);
}

// A sprite with a frame is scaled to the wanted size and keeps its content size: a picture of 50
// by 20 with size 100 by 60 gets the scales 2 and 3. Without a frame there is nothing to scale, so
// the content size is set. An empty picture is left alone, which avoids dividing by zero.
void resizeSprite(Sprite& sprite, const Lengths& lengths, Size parent) {
    const Size size = lengths.of(parent), picture = sprite.contentSize();
    if (!sprite.frame()) return sprite.setContentSize(size);
    if (picture.width > 0 && picture.height > 0)
        sprite.setScale(size.width / picture.width, size.height / picture.height);
}

void placeNode(Node& node, const Place& place, Size parent) {
    const Size size = node.contentSize();
    const auto along = [&](Length length, float room, float extent, float anchor, float scale) {
        const float point = length.of(room);
        // Without an edge the length is the position itself, wherever the anchor lies.
        if (!length.edge) return point;
        // Its own edge, or its middle, lies on the parent's; scaling works around the anchor in any case.
        const float fromEdge = node.ignoresAnchor() ? (scale - 1) * extent * anchor : scale * extent * anchor;
        // Take point 200, extent 50, part 1 and anchor 0.5. At scale 1 this gives 200 - 50 + 25 =
        // 175, and the far edge lies at 200. If the node ignores its anchor, scale 2 gives 200 -
        // 100 + 25 = 125: the scaling middle is then at 150, and the node reaches from 100 to 200.
        return point - scale * extent * length.part + fromEdge;
    };
    // A negative scale mirrors the node but covers the same extent, hence the absolute values.
    node.setPosition({along(place.x, parent.width, size.width, node.anchor().x, std::abs(node.scaleX())),
                      along(place.y, parent.height, size.height, node.anchor().y, std::abs(node.scaleY()))});
}

// ---- The properties, in the order in which they are set. Of rows with one name the first that fits the node holds.

const std::vector<Property>& properties() {
    // Rows that others build on come first: "size", "anchor" and "scale" before "at", and "at"
    // before "shift", which moves the node from where it was placed. Among rows of one name, those
    // for special nodes stand before the one for Node, which fits any node and would hide them.
    static const std::vector<Property> table{
        // Pictures
        row("picture", showPictures),
        row("picture", [](NineSlice& slice, const Picture& picture) { slice.setFrame(picture.frame); }),
        row("picture", [](Sprite& sprite, const Picture& picture) { sprite.setFrame(picture.frame); }),
        row("insets", [](NineSlice& slice, const Borders& borders) { slice.setInsets(borders.insets); }),
        row("insets", [](StretchedSprite& sprite,
                         const Borders& borders) { sprite.stretch(sprite.contentSize(), borders.insets); }),
        row("flip", [](Sprite& sprite, const Flip& flip) { sprite.setFlipX(flip.x), sprite.setFlipY(flip.y); }),
        row("blend", &Sprite::setBlend),
        row("blend", &ColorLayer::setBlend),

        // Texts
        row("font", &Label::setFont),
        row("font", &BitmapLabel::setFontFile),
        row("fontSize", &Label::setFontSize),
        row("text", &Label::setText),
        row("text", &BitmapLabel::setText),
        row("align",
            [](Label& label, const Alignment& align) {
                label.setAlign(align.across);
                label.setVerticalAlign(align.up);
            }),
        row("outline", [](Label& label, const Outline& line) { label.setOutline(line.width, line.color); }),
        row("room", [](Label& label, const Room& room, Size parent) { label.setRoom(room.of(parent)); }),
        row("room",
            [](BitmapLabel& label, const Room& room, Size parent) { label.setMostWidth(room.of(parent).width); }),
        row("shadow", [](Label& label, const Shadow& shadow) { label.setShadow(shadow.offset, shadow.color); }),

        // Buttons and menus
        row("title",
            [](ControlButton& button, const States<std::string>& titles) {
                forStates(titles, [&](const auto& title, auto state) { button.setTitle(title, state); });
            }),
        row("titleFont",
            [](ControlButton& button, const States<std::string>& fonts) {
                forStates(fonts, [&](const auto& font, auto state) { button.setTitleFont(font, state); });
            }),
        row("titleSize",
            [](ControlButton& button, const States<float>& sizes) {
                forStates(sizes, [&](float size, auto state) { button.setTitleSize(size, state); });
            }),
        row("titleColor",
            [](ControlButton& button, const States<Color>& colors) {
                forStates(colors, [&](Color color, auto state) { button.setTitleColor(color, state); });
            }),
        row("background",
            [](ControlButton& button, const States<Picture>& pictures) {
                // The frames found by name count here too, so one normal picture can dress three
                // states.
                forPictures(pictures,
                            [&](int i, const auto& frame) { button.setBackgroundFrame(frame, buttonStates[i]); });
            }),

        // Edit boxes
        row("placeholder", &EditBox::setPlaceholder),
        row("placeholderColor", &EditBox::setPlaceholderColor),
        row("background",
            [](EditBox& box, const Picture& picture) { box.setBackground(NineSlice::create(picture.frame)); }),
        row("fontSize",
            [](EditBox& box, const float& size) {
                // Text and placeholder get the same font and size, so the box looks alike whether
                // empty or filled.
                box.setFont(Label::usualFont, size);
                box.setPlaceholderFont(Label::usualFont, size);
            }),
        row("maxLength", &EditBox::setMaxLength),
        row("password", &EditBox::setPassword),

        row("enabled", &MenuItem::setEnabled),
        row("enabled", &ControlButton::setEnabled),
        row("enabled", &Menu::setEnabled),
        row("touchPriority", [](Layer& layer, const int& priority) { layer.setTouchPriority(priority); }),

        // Particles
        row("mode", &Particles::setMode),

        // All nodes
        row("ignoreAnchor", &Node::setIgnoreAnchor),
        row("anchor", [](Node& node, const Anchor& anchor) { node.setAnchor(anchor.parts); }),
        row("size", [](Label& label, const Lengths& size, Size parent) { label.setDimensions(size.of(parent)); }),
        row("size", resizeItem),
        row("size",
            [](StretchedSprite& sprite, const Lengths& size, Size parent) { sprite.setContentSize(size.of(parent)); }),
        row("size", resizeSprite),
        row("size", [](ScrollView& view, const Lengths& size, Size parent) { view.setViewSize(size.of(parent)); }),
        row("size", [](Node& node, const Lengths& size, Size parent) { node.setContentSize(size.of(parent)); }),
        row("direction", &ScrollView::setDirection),
        row("bouncing", &ScrollView::setBouncing),
        row("scrollSize", [](ScrollView& view, const Lengths& size) { view.setScrollSize(size.of(view.viewSize())); }),
        row("color",
            [](ColorLayer& layer, const Color4& color) {
                // The fourth part of the colour becomes the opacity. An "opacity" given as well is
                // set later and replaces it.
                layer.setColor({color.r, color.g, color.b});
                layer.setOpacity(color.a);
            }),
        row("color", &Node::setColor),
        row("opacity", &Node::setOpacity),
        row("scale", [](Node& node, const Scale& scale) { node.setScale(scale.x, scale.y); }),
        row("rotation", &Node::setRotation),
        row("at", placeNode),
        row("shift", [](Node& node, const Vec2& way) { node.setPosition(node.position() + way); }),
        row("z", &Node::setZ),
        row("tag", &Node::setTag),
        row("visible", &Node::setVisible),
    };
    return table;
}

const std::unordered_map<std::string_view, std::size_t>& ranks() {
    static const auto made = [] {
        std::unordered_map<std::string_view, std::size_t> first;
        // try_emplace keeps the first index of a name, so later rows of that name don't change its
        // rank. An edit box's "fontSize" is thus set at the place of the label's row.
        for (std::size_t i = 0; i < properties().size(); ++i) first.try_emplace(properties()[i].name, i);
        return first;
    }();
    return made;
}

}  // namespace

const std::vector<Kind>& kinds() {
    // Each row has the kind word, how to make the node, and the property that the value beside the
    // word stands for. A null function marks the kinds that LayoutReader::make builds from that
    // value itself.
    static const std::vector<Kind> table{
        {"node", [] { return Node::create(); }, "children"},
        {"layer", [] { return Ref<Node>(Layer::create()); }, "children"},
        {"fill", [] { return Ref<Node>(ColorLayer::create()); }, "color"},
        {"sprite", [] { return Ref<Node>(Sprite::create()); }, "picture"},
        {"slice", [] { return Ref<Node>(NineSlice::create()); }, "picture"},
        {"label", [] { return Ref<Node>(Label::create()); }, "text"},
        {"bitmapLabel", [] { return Ref<Node>(BitmapLabel::create("", "common.fnt")); }, "text"},
        {"menu", [] { return Ref<Node>(Menu::create()); }, "children"},
        {"button", [] { return Ref<Node>(ImageItem::create(nullptr)); }, "picture"},
        {"item", [] { return Ref<Node>(MenuItem::create()); }, "children"},
        {"control", [] { return Ref<Node>(ControlButton::create()); }, "title"},
        {"edit", [] { return Ref<Node>(EditBox::create({})); }, "placeholder"},
        {"scroll", [] { return Ref<Node>(ScrollView::create({})); }, "children"},
        {"particles", nullptr, "file"},
        {"layout", nullptr, "file"},
    };
    return table;
}

const Kind* kindNamed(std::string_view word) {
    for (const Kind& kind : kinds())
        if (kind.word == word) return &kind;
    return nullptr;
}

std::size_t rankOf(std::string_view property) {
    const auto found = ranks().find(property);
    // applyProperty starts its search at this number, so unknownProperty must not be smaller than
    // the size of the table.
    return found == ranks().end() ? unknownProperty : found->second;
}

Application applyProperty(Node& node, std::string_view property, const Json::Value& value, Size parent) {
    // Rows of one name needn't be neighbours, so the search runs on to the end of the table. For a
    // NineSlice, "picture" passes the row for ImageItem and is done by the next one.
    for (std::size_t i = rankOf(property); i < properties().size(); ++i) {
        if (properties()[i].name != property) continue;
        const Application applied = properties()[i].apply(node, value, parent);
        if (applied.result != Applied::unknown) return applied;
    }
    return {};
}

Size roomIn(const Node& node) {
    // Children of a scroll view are placed in its whole scrolled area, not in the part that shows.
    const auto* scroll = dynamic_cast<const ScrollView*>(&node);
    return scroll ? scroll->scrollSize() : node.contentSize();
}

}  // namespace engine::layout
