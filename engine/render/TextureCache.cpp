#include <array>
#include <atomic>
#include <ctime>
#include <future>
#include <map>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Plist.h"
#include "engine/render/Pages.h"

namespace engine {

namespace {

std::map<std::string, Ref<Texture>>& textures() {
    static auto* all = new std::map<std::string, Ref<Texture>>;  // static nodes may ask late
    return *all;
}

Image readImage(const std::string& file) {
    return Files::readFirst(file, [](const std::string& one) { return Image::decode(Files::read(one)); });
}

// What another thread decodes or has decoded; the main thread alone looks at it.
struct Ahead {
    std::string wanted;  // a picture or a sheet; empty: free for the next one
    int order = 0;       // a higher one for each: a name can be wanted again, when its file has changed
    bool isThere = false;
    std::string picture;  // what was found, if anything
    Image image;
    std::future<void> thread;

    void want(const std::string& file) {
        static int last = 0;
        wanted = file;
        order = ++last;
        isThere = false;
        image = {};
    }
    void forget() { want({}); }
    bool isBusy() const {
        return thread.valid() && thread.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
    }
};
// Never destroyed: the program may end meanwhile.
std::array<Ahead, TextureCache::mostAhead>& ahead() {
    static auto* all = new std::array<Ahead, TextureCache::mostAhead>;
    return *all;
}

void forgetAhead() {
    for (Ahead& one : ahead()) one.forget();
}

std::atomic<double> decodingTime = 0;

void decode(Ahead& place, const std::string& wanted, int order) {
    std::string picture = wanted;
    const auto image = std::make_shared<Image>();
    try {
        if (wanted.ends_with(".plist"))
            if (const auto sheet = Plist::parse(Files::read(wanted)))
                picture = TextureAccess::pictureOf(wanted, *sheet);
        *image = readImage(picture);
    } catch (const std::bad_alloc&) {  // whoever loads it tries again
    }
    timespec worked{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &worked);
    decodingTime += double(worked.tv_sec) * 1e3 + double(worked.tv_nsec) / 1e6;
    onMainThread([&place, order, picture, image] {
        if (place.order != order) return;  // nobody waits for it any more
        place.isThere = true;
        place.picture = picture;
        if (!textures().contains(picture)) place.image = std::move(*image);
    });
}

// One that nobody uses, or else what was decoded first and never fetched.
Ahead* freePlace() {
    Ahead* oldest = nullptr;
    for (Ahead& one : ahead()) {
        if (one.isBusy()) continue;
        if (one.wanted.empty()) return &one;
        if (one.isThere && (!oldest || one.order < oldest->order)) oldest = &one;
    }
    return oldest;
}

// Placing pictures takes time, too: what is beyond this many pixels waits for the next frame.
constexpr int pixelsInFrame = 1 << 18;
int pixelsNow = 0;  // in this frame

Image takeImage(const std::string& file) {
    for (Ahead& one : ahead()) {
        if (!one.image || one.picture != file) continue;
        Image image = std::move(one.image);
        one.forget();
        if (pixelsNow == 0) onMainThread([] { pixelsNow = 0; });
        pixelsNow += image.width * image.height;
        return image;
    }
    return readImage(file);
}

}  // namespace

bool TextureCache::decodeAhead(const std::string& file) {
    if (textures().contains(file) || TextureAccess::hasSheet(file)) return true;
    for (const Ahead& one : ahead())
        if (one.wanted == file) return one.isThere && (!one.image || pixelsNow < pixelsInFrame);
    Ahead* place = freePlace();
    if (!place) return false;
    place->want(file);
    try {
        place->thread = std::async(std::launch::async, decode, std::ref(*place), file, place->order);
    } catch (const std::system_error&) {  // there are no more threads: whoever loads it decodes it
        place->forget();
        return true;
    }
    return false;
}

TextureCache::Together::Together() : _before(std::exchange(TextureAccess::pages().together, true)) {}
TextureCache::Together::~Together() {
    TextureAccess::pages().together = _before;
}

void TextureCache::waitForDecoding() {
    for (const Ahead& one : ahead())
        if (one.thread.valid()) one.thread.wait();
}

double TextureCache::timeOfDecoding() {
    return decodingTime;
}

Ref<Texture> TextureCache::load(const std::string& file) {
    const auto texture = TextureAccess::load(file);
    if (texture) TextureAccess::place(*texture);  // its pixels' memory is free for the next one
    return texture;
}

Ref<Texture> TextureAccess::load(const std::string& file) {
    if (file.empty()) return nullptr;
    const auto known = textures().find(file);
    if (known != textures().end()) return known->second;

    auto texture = Texture::fromSource([file] { return takeImage(file); });
    if (texture) {
        textures()[file] = texture;
        return texture;
    }
    // Names are tried on purpose, again and again.
    static auto* complained = new std::set<std::string>;
    if (complained->insert(file).second)
        log("%s: picture %s", file.c_str(), Files::exists(file) ? "can't be read" : "missing");
    return nullptr;
}

void TextureCache::remove(const std::string& file) {
    forgetAhead();
    textures().erase(file);
}

void TextureCache::clear() {
    forgetAhead();
    textures().clear();
}

void TextureCache::removeUnused() {
    forgetAhead();
    TextureAccess::leaveUnheldSheets();
    for (auto entry = textures().begin(); entry != textures().end();) {
        const Weak<Texture> look(entry->second);
        entry->second = nullptr;
        entry->second = look.lock();
        entry = entry->second ? std::next(entry) : textures().erase(entry);
    }
}

void TextureCache::logContent() {
    double bytes = 0;
    for (const auto& [file, texture] : textures()) {
        const Size size = texture->size();
        bytes += size.width * size.height * 4;
        log("%s: %g x %g", file.c_str(), size.width, size.height);
    }
    log("%zu textures, %.1f MB", textures().size(), bytes / (1 << 20));
}

std::size_t TextureCache::count() {
    return textures().size();
}

}  // namespace engine
