#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/layout/Binder.h"
#include "engine/layout/SequencePlayer.h"
#include "engine/scene/Layer.h"

namespace engine {

// The custom classes that a layout file may name, for one reading. The class that is made says which kind it builds
// on, so that kind's properties hold.
//     LayoutClasses classes;
//     classes.add<StoreMainView>("StoreMainView").add<StrokeLabel>("CCStrokeLabel");
class LayoutClasses {
public:
    using Factory = std::function<Ref<Node>()>;

    template <class T>
    LayoutClasses& add(const std::string& name) {
        return add(name, [] { return Ref<Node>(T::create()); });
    }
    LayoutClasses& add(const std::string& name, Factory factory) {
        _factories[name] = std::move(factory);
        return *this;
    }
    LayoutClasses& add(const LayoutClasses& others) {
        for (const auto& [name, factory] : others._factories) _factories[name] = factory;
        return *this;
    }
    // Classes that nobody registered are then what their kind word says, or layers: for looking at layouts alone.
    LayoutClasses& withStandIns() {
        _standIns = true;
        return *this;
    }
    bool hasStandIns() const { return _standIns; }
    const Factory* find(const std::string& name) const {
        const auto found = _factories.find(name);
        return found == _factories.end() ? nullptr : &found->second;
    }

private:
    std::map<std::string, Factory> _factories;
    bool _standIns = false;
};

// The root node of a layout file; null, and a log line, when the file is missing or broken. Its user object is the
// file's sequence player.
Ref<Node> readLayout(const std::string& file, const LayoutClasses& classes = {}, Node* owner = nullptr);
// The same as a scene whose first child is the root.
Ref<Scene> readLayoutScene(const std::string& file, const LayoutClasses& classes = {}, Node* owner = nullptr);

template <class T>
Ref<T> readLayoutAs(const std::string& file, const LayoutClasses& classes = {}, Node* owner = nullptr) {
    return cast<T>(readLayout(file, classes, owner));
}

}  // namespace engine
