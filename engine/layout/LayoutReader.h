#pragma once

#include <set>

#include "engine/base/Log.h"
#include "engine/layout/Layout.h"
#include "engine/layout/Styles.h"

namespace engine {

namespace layout {
struct Kind;
}

// Reads one layout: a file, or one that is embedded in another and has members, handlers and sequences of its own.
class LayoutReader {
public:
    // What all layouts of one call share.
    struct Call {
        const LayoutClasses& classes;
        Ref<Node> owner;
        std::optional<Binder> ownerBinder = {};  // one for all: the owner may gather nodes from several layouts
        int nodesLeft = 20000;                   // a file that repeats itself without end stops here
        int problemsLeft = 20;                   // lines in the log
    };

    LayoutReader(Call& call, std::string file, int depth) : _call(call), _file(std::move(file)), _depth(depth) {}
    // Of the files with this name, the first that gives a node. Room is what the root is placed in.
    static Ref<Node> readNamed(Call& call, const std::string& file, int depth, Size room);
    Ref<Node> readFile(Size room);
    Ref<Node> readText(const Json::Value& text, Size room);

private:
    Ref<Node> readNode(const Json::Value& text, Node* parent, Size room);
    Ref<Node> make(layout::Described& described, const layout::Kind* kind, Size room);
    Ref<Node> makeEmbedded(const Json::Value& value, Size room);
    void setProperties(Node& node, const layout::Described& described, const layout::Kind* kind, Size room);
    void setProperty(Node& node, std::string_view name, const Json::Value& value, Size room);
    void setHandler(Node& node, const layout::Described& described, const Binder& binder);
    void putInto(Node& parent, Ref<Node> node, Size room);
    void readChildren(const Json::Value& list, Node& parent);
    void readCaption(const Json::Value& caption, Node& node);
    void readSequences(const Json::Value& text);
    void addSheets(const Json::Value* value);
    const Binder& binderOf(const layout::Described& described);
    std::vector<Node*> nodesNamed(const std::string& name);
    void reportNames();
    void complain(const char* problem, ...) ENGINE_PRINTF(2, 3);

    Call& _call;
    std::string _file;
    int _depth;
    bool _failed = false;
    std::shared_ptr<const layout::Styles> _outerStyles;  // of the file that this one stands in
    std::shared_ptr<const layout::Styles> _styles;
    Ref<Node> _root;
    std::optional<Binder> _binder;
    std::vector<Ref<Node>> _named;
    std::set<std::string> _unused;  // member names that neither code nor a sequence has asked for yet
    std::vector<Ref<Object>> _sheets;
    std::vector<Ref<Node>> _custom;
    std::vector<std::string> _path;  // from the root to the node that is being read
};

}  // namespace engine
