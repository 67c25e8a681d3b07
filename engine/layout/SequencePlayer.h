#pragma once

#include <memory>
#include <string>

#include "engine/base/Callback.h"

namespace engine {

class Node;

// Plays the named sequences of one layout file while its root is on the stage.
class SequencePlayer : public Object {
public:
    // The player of a root node; null when it has none.
    static SequencePlayer* of(const Node* root);

    // From its start, replacing the running one, whose end is never reported. An unknown name logs one line, and its
    // end is reported in the next frame.
    void run(const std::string& name);
    bool has(const std::string& name) const;
    // The sequence that runs or loops; empty when none does.
    const std::string& running() const;

    // Called at the end of every sequence until it is replaced or cleared. A looping sequence never ends.
    void onEnd(Callback<void(const std::string&)> handler);

    SequencePlayer();
    ~SequencePlayer() override;

private:
    friend class LayoutReader;
    void tick(float seconds);
    struct State;
    bool advance(float seconds);
    std::unique_ptr<State> _state;
};

// Runs a sequence of the root's player, when it has one.
void runSequence(Node* root, const std::string& name);

}  // namespace engine
