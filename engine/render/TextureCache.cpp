#include <map>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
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

}  // namespace

Ref<Texture> TextureCache::load(const std::string& file) {
    const auto texture = TextureAccess::load(file);
    if (texture) TextureAccess::place(*texture);  // its pixels' memory is free for the next one
    return texture;
}

Ref<Texture> TextureAccess::load(const std::string& file) {
    if (file.empty()) return nullptr;
    const auto known = textures().find(file);
    if (known != textures().end()) return known->second;

    auto texture = Texture::fromSource([file] { return readImage(file); });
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
    textures().erase(file);
}

void TextureCache::clear() {
    textures().clear();
}

void TextureCache::removeUnused() {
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
