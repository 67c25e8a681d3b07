/*
 * Turns a layout written as JSON into a tree of nodes. readLayout sets up the Call that the
 * readers of one reading share, and a LayoutReader handles one layout: it fills in styles, makes a
 * node, sets its properties and handler, puts it into its parent and goes on to its children.
 * Names met on the way go to the binder and into a list, so that sequences can look up their nodes
 * once the tree stands. Then come the report on unmatched names and the onLoaded calls. An
 * embedded layout gets a reader of its own with the same Call.
 */
#include "engine/layout/LayoutReader.h"

#include <charconv>
#include <cstdarg>

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/layout/LayoutValue.h"
#include "engine/layout/Properties.h"
#include "engine/layout/ReadValue.h"
#include "engine/layout/Sequences.h"
#include "engine/scene/ControlButton.h"
#include "engine/scene/Menu.h"
#include "engine/scene/Particles.h"
#include "engine/scene/Stage.h"
#include "engine/scene/StretchedSprite.h"

namespace engine {

using namespace layout;

namespace {

constexpr int deepest = 64;  // nodes in nodes, through embedded layouts too

// Members of a node that aren't properties.
constexpr std::string_view words[] = {"caption", "children", "class",   "name",  "owner",     "repeat",
                                      "sheet",   "sheets",   "start",   "style", "sequences", "styles",
                                      "tap",     "values",   "columns", "step"};

// Names with a leading "$" count as words too, so setProperties passes over them instead of
// reporting them as unknown properties.
bool isWord(std::string_view name) {
    return name.starts_with('$') || std::find(std::begin(words), std::end(words), name) != std::end(words);
}

// Built once; the views point into the table of kinds(), which is static and so outlives them.
const std::vector<std::string_view>& kindWords() {
    static const auto made = [] {
        std::vector<std::string_view> all;
        for (const Kind& kind : kinds()) all.emplace_back(kind.word);
        return all;
    }();
    return made;
}

// A member that is absent gives an empty text, which the callers take as "not given".
std::string textIn(const Described& described, std::string_view name) {
    std::string text;
    if (const Json::Value* value = described.find(name)) read(*value, text);
    return text;
}

// For log lines: up to 60 bytes stay whole, and a longer text is cut at 57 to leave room for the
// three dots.
std::string shortened(const Json::Value& value) {
    std::string text = json::write(value);
    text.pop_back();  // its line feed
    return text.size() > 60 ? std::string(cutAtCharacter(text, 57)) + "..." : text;
}

}  // namespace

// Sheets stay in the frame cache as long as the layout's root.
void LayoutReader::addSheets(const Json::Value* value) {
    // Null is welcome, so callers can hand over what find() gave without a check.
    if (!value) return;
    std::string sheet;
    if (value->isArray()) {
        for (const auto& one : *value) addSheets(&one);
    } else if (read(*value, sheet)) {
        // What is held here moves into the sequence player's state in readSequences, and the
        // player hangs on the root.
        _sheets.push_back(FrameCache::holdSheet(sheet));
    }
}

// The count of lines belongs to the Call, so embedded layouts use up the same 20. Texts longer
// than the buffer are cut by vsnprintf.
void LayoutReader::complain(const char* problem, ...) {
    if (_call.problemsLeft-- <= 0) return;
    va_list arguments;
    va_start(arguments, problem);
    char text[400];
    std::vsnprintf(text, sizeof text, problem, arguments);
    va_end(arguments);
    std::string path;
    // With ten entries in the path this starts at index 2 and shows the last eight.
    const std::size_t first = _path.size() > 8 ? _path.size() - 8 : 0;  // the last nodes tell enough
    for (std::size_t i = first; i < _path.size(); ++i) path += (path.empty() ? "" : " > ") + _path[i];
    log("%s: %s%s%s", _file.c_str(), path.c_str(), path.empty() ? "" : ": ", text);
}

// Each file that is tried gets a new reader, so nodes and names of a failed try don't leak into
// the next one. The counters in the Call do carry on.
Ref<Node> LayoutReader::readNamed(Call& call, const std::string& file, int depth, Size room) {
    return Files::readFirst(file,
                            [&](const std::string& one) { return LayoutReader(call, one, depth).readFile(room); });
}

Ref<Node> LayoutReader::readFile(Size room) {
    const auto text = json::load(_file);
    return text ? readText(*text, room) : nullptr;
}

Ref<Node> LayoutReader::readText(const Json::Value& text, Size room) {
    if (!text.isObject()) {
        complain("a layout is one node in braces");
        return nullptr;
    }
    // A layout written inside another one builds on the styles around it; one from a file of its
    // own builds on the shared styles.
    _styles = std::make_shared<Styles>(text, _outerStyles ? _outerStyles : Styles::shared());
    const Json::Value filled = _styles->filled(text);
    readNode(filled, nullptr, room);
    if (_failed || !_root) return nullptr;
    _path.clear();
    // Sequences come before the report, because looking up a node for a sequence also marks its
    // name as used.
    readSequences(filled);
    reportNames();
    // Inner nodes first: the root then sees all of them finished.
    for (auto node = _custom.rbegin(); node != _custom.rend(); ++node) (*node)->onLoaded();
    return _root;
}

// ---- Nodes

Ref<Node> LayoutReader::readNode(const Json::Value& text, Node* parent, Size room) {
    // A null result drops this node and what is in it, while its siblings are still read. Only
    // _failed makes readText give up the whole layout.
    if (!text.isObject()) {
        complain("a node in braces is wanted, found %s", shortened(text).c_str());
        return nullptr;
    }
    // The path counts nodes within this reader and _depth those around it: a path of 60 at depth 4
    // still passes, one of 61 doesn't. The exchange lets one reader complain about this just once,
    // though the failure unwinds through many levels.
    if (_call.nodesLeft-- <= 0 || static_cast<int>(_path.size()) + _depth > deepest) {
        if (!std::exchange(_failed, true)) complain("too many nodes: does a style or layout contain itself?");
        return nullptr;
    }
    Described described(text);
    // Styles are worked in before anything else looks at the members, since kind, class and name
    // are read from the completed description.
    const std::string wrong = _styles->complete(described, kindWords());
    if (!wrong.empty()) complain("%s", wrong.c_str());

    // When two kinds are named, the later one in the table holds: "sprite" together with "label"
    // is reported and becomes a label.
    const Kind* kind = nullptr;
    for (const Kind& one : kinds()) {
        if (!described.find(one.word)) continue;
        if (kind) complain("is both %s and %s", kind->word, one.word);
        kind = &one;
    }
    // Sheets come before the node and its properties, because setting pictures looks up frames in
    // the frame cache.
    addSheets(described.find("sheet"));
    addSheets(described.find("sheets"));
    const std::string name = textIn(described, "name");
    // From here on messages show the name instead of something like "sprite 3". The root has no
    // entry in the path.
    if (!name.empty() && !_path.empty()) _path.back() = name;
    Ref<Node> node = make(described, kind, room);
    if (!node || _failed) return nullptr;
    if (!name.empty()) node->setName(name);
    // The root comes first, so the binder knows what is asked for before any child offers its
    // name.
    if (!parent) {
        _root = node;
        _binder.emplace(node.get());
        node->bind(*_binder);
    }
    setProperties(*node, described, kind, room);
    // Done after the properties, so that a given "size" counts, and before the children, whose
    // room is the scroll size.
    if (auto* view = dynamic_cast<ScrollView*>(node.get());
        view && described.find("scroll") && !described.find("scrollSize"))
        view->setScrollSize(view->viewSize());
    const Binder& binder = binderOf(described);
    setHandler(*node, described, binder);
    if (parent) putInto(*parent, node, room);
    if (!name.empty()) {
        _named.push_back(node);
        const bool isSelf = !parent && &binder == &*_binder;  // the root needn't hold itself
        // Names with a leading "_" that the binder doesn't want wait in _unused until a sequence
        // asks for them or reportNames lists them.
        if (!isSelf && !binder.offer(name, node.get()) && name.starts_with('_')) _unused.insert(name);
    }

    // For such kinds the value beside the kind word is itself the list, as in "menu": [...]. Those
    // children come before the ones under "children", and the caption comes last.
    const bool hasChildren = kind && std::string_view(kind->mainProperty) == "children";
    if (hasChildren) readChildren(*described.find(kind->word), *node);
    if (const Json::Value* children = described.find("children")) readChildren(*children, *node);
    if (const Json::Value* caption = described.find("caption")) readCaption(*caption, *node);
    return node;
}

Ref<Node> LayoutReader::make(Described& described, const Kind* kind, Size room) {
    std::string className = textIn(described, "class");
    if (kind && !kind->create && !className.empty()) {
        complain("\"%s\" takes no class: what it names is made as its own file says", kind->word);
        className.clear();
    }
    Ref<Node> node;
    const auto* factory = _call.classes.find(className);
    const bool standsIn = !factory && _call.classes.hasStandIns();
    if (!className.empty() && !(standsIn && kind)) {
        static const LayoutClasses::Factory layer = [] { return Ref<Node>(Layer::create()); };
        if (standsIn) factory = &layer;
        if (!factory) {
            complain("nobody knows the class \"%s\"", className.c_str());
            _failed = true;
            return nullptr;
        }
        node = (*factory)();
        if (!node) complain("the class \"%s\" made no node", className.c_str());
    } else if (!kind) {
        complain("has no kind: one of node, layer, fill, sprite, slice, label, menu, button, ... is wanted");
        return nullptr;
    } else if (kind->word == std::string_view("sprite") && described.find("insets")) {
        // The "insets" property needs a StretchedSprite here, as a plain sprite has no row for it.
        node = StretchedSprite::create();
    } else if (kind->create) {
        node = kind->create();
    } else if (kind->word == std::string_view("particles")) {
        node = Particles::create(textIn(described, kind->word));
    } else {
        // An embedded root leaves here: its own reader has already set its class name and called
        // onLoaded. The properties around it are still set on it by readNode.
        return makeEmbedded(*described.find(kind->word), room);
    }
    if (!node) return nullptr;
    node->setClassName(className);
    if (!className.empty()) _custom.push_back(node);
    // What is made as large as the window is as large as its parent here.
    if (dynamic_cast<Layer*>(node.get()) && room != Size{} && node->contentSize() == Stage::get().windowSize())
        node->setContentSize(room);
    // A starting size, which a "size" among the properties replaces later.
    if (auto* view = dynamic_cast<ScrollView*>(node.get()); view && view->viewSize() == Size{}) view->setViewSize(room);
    return node;
}

Ref<Node> LayoutReader::makeEmbedded(const Json::Value& value, Size room) {
    // At depth 0 with two entries in the path, the inner reader starts at depth 3, so nesting adds
    // up across layouts.
    const int depth = _depth + static_cast<int>(_path.size()) + 1;
    std::string file;
    // A broken file of its own just leaves this node out; the layout around it goes on.
    if (read(value, file)) return readNamed(_call, file, depth, room);
    LayoutReader inner(_call, _file, depth);
    inner._outerStyles = _styles;
    Ref<Node> root = inner.readText(value, room);
    _failed = _failed || inner._failed;  // it is the same file
    return root;
}

void LayoutReader::putInto(Node& parent, Ref<Node> node, Size room) {
    if (!dynamic_cast<MenuItem*>(node.get()) || dynamic_cast<Menu*>(&parent)) return parent.add(std::move(node));
    // Only menus hand touches to items, so one that stands alone gets a menu of its own.
    auto menu = Menu::create();
    menu->setContentSize(room);
    menu->setPosition({0, 0});
    // The menu takes over the item's z, so the item keeps its order among its siblings. This has
    // to come before the item is moved away.
    menu->setZ(node->z());
    menu->add(std::move(node));
    parent.add(std::move(menu));
}

void LayoutReader::readChildren(const Json::Value& list, Node& parent) {
    if (!list.isArray()) {
        // "menu": true and the like stand for an empty one.
        if (!list.isBool() && !list.isNull()) complain("a list of nodes is wanted, found %s", shortened(list).c_str());
        return;
    }
    // The parent's properties are set by now, so its size is final for placing the children.
    const Size room = roomIn(parent);
    int number = 0;
    const auto readOne = [&](const Json::Value& child) {
        std::string word = "node";
        for (const Kind& kind : kinds())
            if (!json::member(child, kind.word).isNull()) word = kind.word;
        // The number runs on through repeated nodes: a sprite repeated three times gives "sprite
        // 1" to "sprite 3".
        _path.push_back(word + " " + std::to_string(++number));
        readNode(child, &parent, room);
        _path.pop_back();
    };
    for (const auto& child : list) {
        if (_failed) return;
        if (json::member(child, "repeat").isNull()) {
            readOne(child);
        } else if (const auto repeat = Repeat::of(child)) {
            for (int i = 0; i < repeat->count && !_failed; ++i) readOne(repeat->at(i));
        } else {
            complain("\"repeat\" wants a number up to 1000 or a list, \"columns\" a number, \"step\" two");
        }
    }
}

// A text in the middle of its node: "caption": "OK", or a label with whatever it needs.
void LayoutReader::readCaption(const Json::Value& caption, Node& node) {
    // The plain caption "OK" becomes {"label": "OK", "at": "center", "z": 1} and is then read like
    // any other child. It works on a copy, as the description must stay as it is.
    Json::Value text = caption;
    if (!caption.isObject()) {
        text = Json::Value(Json::objectValue);
        text["label"] = caption;
    }
    if (!text.isMember("at")) text["at"] = "center";
    if (!text.isMember("z")) text["z"] = 1;  // above the pictures of a button
    if (!text.isMember("style") && _styles->has("caption")) text["style"] = "caption";
    Json::Value list(Json::arrayValue);
    list.append(text);
    readChildren(list, node);
}

// ---- Properties

void LayoutReader::setProperties(Node& node, const Described& described, const Kind* kind, Size room) {
    struct Given {
        std::size_t rank;
        std::string_view name;
        const Json::Value* value;
    };
    std::vector<Given> given;
    for (const auto& [word, value] : described.members()) {
        const bool isKind = kind && word == kind->word;
        const std::string_view name = isKind ? kind->mainProperty : word;
        // A kind without a create function has used its value in make already, and the word of
        // another kind has been reported in readNode.
        if (isWord(name) || (isKind && !kind->create) || (!isKind && kindNamed(word))) continue;
        if (isKind && (value->isBool() || value->isNull())) continue;
        given.push_back({rankOf(name), name, value});
    }
    // The order in the file doesn't matter: "at" may stand before "size", yet the size is set
    // first, because placing a node needs it.
    std::stable_sort(given.begin(), given.end(), [](const Given& a, const Given& b) { return a.rank < b.rank; });
    for (const auto& [rank, name, value] : given) setProperty(node, name, *value, room);
}

void LayoutReader::setProperty(Node& node, std::string_view name, const Json::Value& value, Size room) {
    const std::string word(name);
    if (namesParameter(value)) return complain("\"%s\": nothing is given for %s", word.c_str(), value.asCString());
    // The node itself is asked first, so a custom class can take a property, even one that the
    // table knows.
    if (node.takeProperty(name, LayoutValue(value))) return;
    const Application applied = applyProperty(node, name, value, room);
    const bool mayBeKnown = _call.classes.hasStandIns() && !node.className().empty();
    if (applied.result == Applied::unknown && !mayBeKnown)
        complain("\"%s\" isn't a property of this node", word.c_str());
    if (applied.result == Applied::wrong)
        complain("\"%s\" wants %s, found %s", word.c_str(), applied.wanted, shortened(value).c_str());
}

const Binder& LayoutReader::binderOf(const Described& described) {
    const Json::Value* owner = described.find("owner");
    if (!owner || !owner->isBool() || !owner->asBool() || !_call.owner) return *_binder;
    // The owner is bound on first need, and once for the whole Call.
    if (!_call.ownerBinder) {
        _call.ownerBinder.emplace(_call.owner.get());
        _call.owner->bind(*_call.ownerBinder);
    }
    return *_call.ownerBinder;
}

void LayoutReader::setHandler(Node& node, const Described& described, const Binder& binder) {
    const std::string selector = textIn(described, "tap");
    if (selector.empty()) return;
    auto* item = dynamic_cast<MenuItem*>(&node);
    auto* button = dynamic_cast<ControlButton*>(&node);
    if (!item && !button) return complain("\"tap\" is for buttons");
    const auto handler = item ? binder.handlerFor(selector) : binder.controlFor(selector);
    if (!handler && !_call.classes.hasStandIns()) complain("nobody handles \"%s\"", selector.c_str());
    if (item) item->setHandler(handler);
    if (button) button->setHandler(handler);
}

// A misspelt name must not go unnoticed. Names without a leading "_" are for whoever plays the game in a test, and a
// layout without a class of its own binds nothing.
void LayoutReader::reportNames() {
    // By now nodes and sequences have been read, so a name still missing or unused won't turn up
    // any more.
    _binder->fillGaps([this](const std::string& name) { complain("nothing is named \"%s\"", name.c_str()); });
    if (_call.classes.hasStandIns() || _root->className().empty()) return;
    for (const std::string& name : _unused) complain("nobody asks for \"%s\"", name.c_str());
}

// ---- Sequences

std::vector<Node*> LayoutReader::nodesNamed(const std::string& name) {
    // A sequence without a node name means the root.
    if (name.empty()) return {_root.get()};
    _unused.erase(name.substr(0, name.find('[')));
    // "_star[2]" is the second one of that name.
    std::size_t wantedNumber = 0;
    const std::size_t bracket = name.find('[');
    // from_chars stops at the closing bracket. Without a bracket the number stays 0, which stands
    // for all nodes of that name.
    if (bracket != name.npos) std::from_chars(&name[bracket] + 1, name.data() + name.size(), wantedNumber);
    std::vector<Node*> found;
    std::size_t number = 0;
    for (const auto& node : _named)
        if (node->name() == name.substr(0, bracket) && (++number == wantedNumber || wantedNumber == 0))
            found.push_back(node.get());
    return found;
}

void LayoutReader::readSequences(const Json::Value& text) {
    // The player is made even when there are no sequences, as it also keeps the sheets.
    auto player = engine::make<SequencePlayer>();
    SequencePlayer::State& state = *player->_state;
    state.file = _file;
    state.root = _root;
    state.sheets = std::move(_sheets);
    const Json::Value& sequences = json::member(text, "sequences");
    if (!sequences.isNull() && !sequences.isObject()) complain("\"sequences\" wants names with what they do");
    if (sequences.isObject()) {
        for (const auto& name : sequences.getMemberNames()) {
            // Messages about a sequence show its name where a node's path would stand.
            _path = {"sequence " + name};
            const SequenceSource source{[this](const std::string& node) { return nodesNamed(node); },
                                        [this](const std::string& problem) { complain("%s", problem.c_str()); }};
            state.sequences.emplace(name, readSequence(sequences[name], source));
        }
        _path.clear();
    }
    _root->setUserObject(player);
    std::string start;
    const Json::Value& first = json::member(text, "start");
    if (first.isNull()) return;
    if (read(first, start) && player->has(start))
        player->run(start);
    else
        complain("\"start\" wants the name of a sequence, found %s", shortened(first).c_str());
}

// ---- The two calls

Ref<Node> readLayout(const std::string& file, const LayoutClasses& classes, Node* owner) {
    // The counters start anew with each call of readLayout. The readers refer to this Call, so it
    // must outlive them.
    LayoutReader::Call call{classes, owner};
    return LayoutReader::readNamed(call, file, 0, Stage::get().windowSize());
}

Ref<Scene> readLayoutScene(const std::string& file, const LayoutClasses& classes, Node* owner) {
    auto root = readLayout(file, classes, owner);
    if (!root) return nullptr;
    auto scene = Scene::create();
    scene->add(root);
    return scene;
}

}  // namespace engine
