#include "Classes/widgets/ReadAhead.h"

#include "Classes/widgets/GameSceneControl.h"

namespace {

bool isPicture(const std::string& file) {
    return !file.ends_with(".ccbi") && !file.ends_with(".mp3");
}

}  // namespace

void ReadAhead::want(const std::vector<std::string>& files) {
    for (const std::string& file : files)
        if (!file.empty() && _known.insert(file).second) _rest.push_back(file);
    begin();
}

void ReadAhead::wantFirst(const std::vector<std::string>& files) {
    for (const std::string& file : files)
        if (!file.empty() && (_known.insert(file).second || std::erase(_rest, file) > 0)) _first.push_back(file);
    begin();
}

void ReadAhead::begin() {
    Stage::get().scheduler().schedule({this, &ReadAhead::readMore});
    readPictures();  // what somebody shows already is kept at once
}

void ReadAhead::read(const std::string& file) {
    if (file.ends_with(".mp3")) return GameSceneControl::getInstance().preloadEffect(file);
    Ref<Object> held;
    if (file.ends_with(".plist"))
        held = FrameCache::holdSheet(file);
    else if (file.ends_with(".ccbi"))
        held = readLayout(file, GameSceneControl::screenClasses());
    else
        held = TextureCache::load(file);
    if (held) _held.push_back(std::move(held));
}

std::deque<std::string>& ReadAhead::unread() {
    return _first.empty() ? _rest : _first;
}

void ReadAhead::readNext() {
    const std::string next = std::move(unread().front());
    unread().pop_front();
    read(next);
}

void ReadAhead::readPictures() {
    while (!unread().empty() && isPicture(unread().front()) && TextureCache::decodeAhead(unread().front())) readNext();
    std::size_t ahead = 0;
    for (const auto* files : {&_first, &_rest})
        for (auto file = files->begin(); file != files->end() && ahead < TextureCache::mostAhead; ++file, ++ahead)
            if (isPicture(*file)) TextureCache::decodeAhead(*file);
}

void ReadAhead::readMore(float) {
    readPictures();
    // All else takes this thread's time.
    if (!unread().empty() && !isPicture(unread().front())) readNext();
    if (unread().empty()) Stage::get().scheduler().unschedule({this, &ReadAhead::readMore});
}
