#include "engine/base/Notices.h"

#include <algorithm>

namespace engine {

Notices& Notices::center() {
    static auto& center = *new Notices;
    return center;
}

void Notices::observe(const std::string& name, const Handler& handler, Ref<Object> own) {
    std::erase_if(_observers, [](const auto& known) { return known->handler.targetGone(); });
    _observers.push_back(std::make_shared<Observer>(Observer{name, handler, std::move(own)}));
}

void Notices::post(const std::string& name, Object* object) {
    const Ref<Object> keep(object);
    const auto observers = _observers;  // who comes or goes meanwhile changes the list itself
    for (const auto& observer : observers) {
        if (observer->removed || observer->name != name) continue;
        observer->handler(observer->own ? observer->own.get() : object);
    }
}

void Notices::remove(const Object* target, const std::string& name) {
    removeWhere([&](const Observer& known) { return known.name == name && known.handler.target() == target; });
}

void Notices::removeAll(const Object* target) {
    removeWhere([&](const Observer& known) { return known.handler.target() == target; });
}

template <class Condition>
void Notices::removeWhere(Condition condition) {
    std::erase_if(_observers, [&](const auto& known) { return known->removed |= condition(*known); });
}

}  // namespace engine
