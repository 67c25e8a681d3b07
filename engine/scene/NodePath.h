#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

class Node;

// Names a node from the outside in, by classes, member names and quoted texts; parts in between may be left out:
//     NodePath("StoreMainView _buy")   NodePath("HeroCardItemCell[2] _icon")   NodePath("\"购买\"")
// An index counts among equals. Reading the text once and looking often costs no memory.
class NodePath {
public:
    NodePath(const std::string& text);
    NodePath(const char* text) : NodePath(std::string(text)) {}
    // The first one in drawing order, hidden ones too; null when there is none.
    Node* under(const Node& top) const;
    Node* onStage() const;  // in the running scene
    Node* shown() const;    // the first one there that isn't hidden, by itself or by what it stands in

private:
    // With a number when it isn't the first of its kind.
    struct Part {
        std::string name;
        bool isText = false;
        int number = 0;  // 0: any
    };
    static bool fits(const Node& node, const Part& part);
    Node* find(const Node& node, std::size_t next, int& seen, bool hiddenToo) const;

    std::vector<Part> _parts;
};

// What a node is called in paths: its class in the layout file, else in the program.
const std::string& kindOf(const Node& node);
// What the node itself says; none when it isn't made to say anything.
std::optional<std::string> ownText(const Node& node);

}  // namespace engine
