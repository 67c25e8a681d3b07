#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Callback.h"

namespace engine {

// Notices inside the program. Posting calls all observers at once, on the main thread.
class Notices {
public:
    using Handler = Callback<void(Object*)>;

    static Notices& center();
    virtual ~Notices() = default;

    // The handler gets its own object when it has one, else the posted one.
    virtual void observe(const std::string& name, const Handler& handler, Ref<Object> own = nullptr);
    virtual void post(const std::string& name, Object* object = nullptr);
    virtual void remove(const Object* target, const std::string& name);
    void removeAll(const Object* target);

private:
    struct Observer {
        std::string name;
        Handler handler;
        Ref<Object> own;
        bool removed = false;
    };
    template <class Condition>
    void removeWhere(Condition condition);

    std::vector<std::shared_ptr<Observer>> _observers;
};

}  // namespace engine
