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
    std::string wanted;  // a picture or a sheet
    int order = 0;       // a name can be wanted again, when its file has changed
    bool isThere = false;
    std::string picture;  // what was found, if anything
    Image image;
    std::future<void> thread;
};
// Never destroyed: the program may end meanwhile.
Ahead& ahead() {
    static auto* one = new Ahead;
    return *one;
}

void forgetAhead() {
    Ahead& one = ahead();
    one.wanted.clear();
    ++one.order;
    one.image = {};
}

void decode(const std::string& wanted, int order) {
    std::string picture = wanted;
    if (wanted.ends_with(".plist"))
        if (const auto sheet = Plist::parse(Files::read(wanted))) picture = TextureAccess::pictureOf(wanted, *sheet);
    const auto image = std::make_shared<Image>();
    try {
        *image = readImage(picture);
    } catch (const std::bad_alloc&) {  // whoever loads it tries again
    }
    onMainThread([order, picture, image] {
        Ahead& one = ahead();
        if (one.order != order) return;  // nobody waits for it any more
        one.isThere = true;
        one.picture = picture;
        if (!textures().contains(picture)) one.image = std::move(*image);
    });
}

Image takeImage(const std::string& file) {
    Image image = ahead().picture == file ? std::exchange(ahead().image, {}) : Image{};
    return image ? std::move(image) : readImage(file);
}

}  // namespace

bool TextureCache::decodeAhead(const std::string& file) {
    if (textures().contains(file) || TextureAccess::hasSheet(file)) return true;
    Ahead& one = ahead();
    if (one.wanted == file) return one.isThere;
    if (one.thread.valid() && one.thread.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    forgetAhead();
    one.isThere = false;
    try {
        one.thread = std::async(std::launch::async, decode, file, one.order);
        one.wanted = file;
    } catch (const std::system_error&) {  // there are no more threads: whoever loads it decodes it
        return true;
    }
    return false;
}

void TextureCache::waitForDecoding() {
    if (ahead().thread.valid()) ahead().thread.wait();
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
