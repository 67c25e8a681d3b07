#include "engine/base/Ref.h"

namespace engine {

namespace {
std::size_t live = 0;
}

Object::Object() {
    ++live;
}

Object::~Object() {
    --live;
    if (!_watch) return;
    _watch->object = nullptr;
    if (--_watch->watchers == 0) delete _watch;
}

std::size_t Object::liveCount() {
    return live;
}

void Object::release() const {
    if (--_count > 0) return;
    // Whoever looks on sees it gone from here, and a destructor that hands out "this" once more doesn't end it twice.
    if (_watch) _watch->object = nullptr;
    _count = 1;
    delete this;
}

Object::Watch* Object::watch() const {
    if (!_watch) _watch = new Watch{const_cast<Object*>(this), 1};
    return _watch;
}

}  // namespace engine
