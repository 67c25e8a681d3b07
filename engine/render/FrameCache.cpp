/*
 * Loads sprite sheets, finds their frames by name and loads a sheet again when one of its frames
 * has gone. All state lies in one Cache: sheets tells which files are loaded, frames what is at
 * hand, and origins where a name came from. load() fills all three, and find() goes through
 * origins back to load(). Sheets that were neither added by addSheet() nor are held by a living
 * Hold go with leaveUnheldSheets().
 */
#include <algorithm>
#include <cstdio>
#include <cstring>
#include <map>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Plist.h"
#include "engine/render/Pages.h"

namespace engine {

namespace {

struct Origin {
    std::string sheet;
    std::string textureFile;  // empty: as the sheet says
};

struct Cache {
    std::map<std::string, std::vector<std::string>> sheets;  // file, names in byte order
    std::unordered_map<std::string, Ref<SpriteFrame>> frames;
    std::unordered_map<std::string, Origin> origins;  // also of removed frames
    std::set<std::string> added;                      // by addSheet: nobody holds them
    // By file, the object holdSheet() gave out, without keeping it alive.
    std::map<std::string, Weak<Object>> held;
    std::set<std::string> complained;

    void complain(const std::string& name, const char* what) {
        if (complained.insert(name).second) log("%s: %s", name.c_str(), what);
    }
};

Cache& cache() {
    // Never deleted, so it can still be used while other static objects are destroyed at exit.
    static auto* made = new Cache;
    return *made;
}

// "{{x,y},{w,h}}" and "{w,h}": the numbers, in order.
template <std::size_t count>
std::array<float, count> numbersFrom(const std::string& text) {
    std::array<float, count> numbers{};
    const char* at = text.c_str();
    for (float& number : numbers) {
        while (*at && !std::strchr("+-.0123456789", *at)) ++at;
        char* end = nullptr;
        const float read = std::strtof(at, &end);
        // Nothing readable is left, or a sign or dot stands without digits: the remaining numbers
        // stay 0.
        if (end == at) break;
        number = std::clamp(read, -100000.0f, 100000.0f);
        at = end;
    }
    return numbers;
}

Ref<SpriteFrame> readFrame(const std::string& name, const Plist& values, const Ref<Texture>& texture) {
    const auto [x, y, width, height] = numbersFrom<4>(values["frame"].text());
    const bool rotated = values["rotated"].boolean();
    // A rotated frame lies on its side in the texture: one of 40 by 10 takes up 10 across and 40
    // down.
    const float right = x + (rotated ? height : width), bottom = y + (rotated ? width : height);
    const bool inside = x >= 0 && y >= 0 && right <= texture->size().width && bottom <= texture->size().height;
    // Null makes load() report the frame as misplaced; the others of the sheet still load.
    if (width <= 0 || height <= 0 || !inside) return nullptr;

    auto frame = SpriteFrame::create(texture, {x, y, width, height});
    frame->name = name;
    frame->rotated = rotated;
    TextureAccess::findInk(*frame);
    const auto [offsetX, offsetY] = numbersFrom<2>(values["offset"].text());
    frame->offset = {offsetX, offsetY};
    const auto [fullWidth, fullHeight] = numbersFrom<2>(values["sourceSize"].text());
    if (fullWidth > 0 && fullHeight > 0) frame->size = {fullWidth, fullHeight};
    return frame;
}

std::string siblingOf(const std::string& file, const std::string& name) {
    const auto slash = file.rfind('/');
    return slash == std::string::npos ? name : file.substr(0, slash + 1) + name;
}

}  // namespace

bool TextureAccess::hasSheet(const std::string& file) {
    return cache().sheets.contains(file);
}

std::string TextureAccess::pictureOf(const std::string& file, const Plist& sheet) {
    const std::string& named = sheet["metadata"]["textureFileName"].text();
    if (!named.empty()) return siblingOf(file, named);
    const auto dot = file.rfind('.'), slash = file.rfind('/');
    // A dot counts only after the last slash: "a.b/sheet" has no ending and becomes
    // "a.b/sheet.png".
    const bool hasEnding = dot != std::string::npos && (slash == std::string::npos || dot > slash);
    return file.substr(0, hasEnding ? dot : std::string::npos) + ".png";
}

void FrameCache::addSheet(const std::string& file) {
    addSheet(file, {});
}

void FrameCache::addSheet(const std::string& file, const std::string& textureFile) {
    // Noted before loading, so a sheet that is already there, or that loads only later, counts as
    // added, too.
    cache().added.insert(file);
    load(file, textureFile);
}

// Being alive is all it does after loading: the weak reference in held then tells that the sheet
// is wanted.
class FrameCache::Hold : public Object {
public:
    explicit Hold(const std::string& file) { load(file, {}); }
};

Ref<Object> FrameCache::holdSheet(const std::string& file) {
    Weak<Object>& held = cache().held[file];
    if (held) {
        load(file, {});  // it may have been forgotten since
        return held.lock();
    }
    const Ref<Object> hold = make<Hold>(file);
    held = hold;
    return hold;
}

void FrameCache::load(const std::string& file, const std::string& textureFile) {
    if (file.empty() || cache().sheets.contains(file)) return;
    if (!Files::exists(file)) return cache().complain(file, "sprite sheet missing");
    // A file that failed isn't entered in sheets, so each call tries it again; complained keeps
    // the message from being repeated.
    const bool known = cache().complained.contains(file);
    const auto sheet = known ? Plist::parse(Files::read(file)) : Plist::load(file);
    if (!sheet) return void(cache().complained.insert(file));
    const auto texture =
        TextureAccess::load(textureFile.empty() ? TextureAccess::pictureOf(file, *sheet) : textureFile);
    if (!texture) return cache().complain(file, "sprite sheet without its texture");

    std::vector<std::string> names, misplaced;
    for (const auto& frame : readFrames(*sheet, texture, misplaced)) {
        names.push_back(frame->name);
        // When two sheets share a name, the one loaded last has it, here and in frames.
        cache().origins[frame->name] = {file, textureFile};
        cache().frames[frame->name] = frame;
    }
    TextureAccess::place(*texture);
    for (const std::string& name : misplaced) cache().complain(file + ", frame " + name, "no place in the texture");
    std::sort(names.begin(), names.end());
    names.erase(std::unique(names.begin(), names.end()), names.end());
    // Only now does the sheet count as loaded; the early returns above leave it open for another
    // try.
    cache().sheets[file] = std::move(names);
}

std::vector<Ref<SpriteFrame>> FrameCache::readFrames(const Plist& sheet, const Ref<Texture>& texture,
                                                     std::vector<std::string>& misplaced) {
    std::vector<Ref<SpriteFrame>> frames;
    for (const auto& [name, values] : sheet["frames"].members()) {
        if (auto frame = readFrame(name, values, texture))
            frames.push_back(std::move(frame));
        else
            misplaced.push_back(name);
    }
    return frames;
}

// The origins stay, so a later find() of one of its names loads the sheet again.
void FrameCache::removeSheet(const std::string& file) {
    cache().added.erase(file);
    const auto sheet = cache().sheets.find(file);
    if (sheet == cache().sheets.end()) return;
    for (const std::string& name : sheet->second) {
        // Another sheet may have given the name a new picture since.
        const auto origin = cache().origins.find(name);
        if (origin != cache().origins.end() && origin->second.sheet == file) cache().frames.erase(name);
    }
    cache().sheets.erase(sheet);
}

void TextureAccess::leaveUnheldSheets() {
    // Gathered first, because removeSheet() erases from the map that this loop walks through.
    std::vector<std::string> left;
    for (const auto& [file, names] : cache().sheets)
        if (!cache().added.contains(file) && !cache().held[file]) left.push_back(file);
    for (const std::string& file : left) FrameCache::removeSheet(file);
}

void FrameCache::removeFrame(const std::string& name) {
    cache().frames.erase(name);
}

Ref<SpriteFrame> FrameCache::find(const std::string& name) {
    const auto found = cache().frames.find(name);
    if (found != cache().frames.end()) return found->second;
    const auto origin = cache().origins.find(name);
    if (origin != cache().origins.end()) {
        // A copy, because load() writes to this very entry while still using the file names passed
        // to it.
        const Origin from = origin->second;
        // After removeFrame() the sheet still counts as loaded, and load() would return at once.
        // Loading it again brings back its other removed frames as well.
        cache().sheets.erase(from.sheet);
        load(from.sheet, from.textureFile);
        const auto again = cache().frames.find(name);
        if (again != cache().frames.end()) return again->second;
    }
    if (!name.empty()) cache().complain(name, "no such sprite frame");
    return nullptr;
}

Ref<SpriteFrame> FrameCache::find(const std::string& name, const std::string& sheet) {
    // A name known from any sheet doesn't load this one: find() goes back to the sheet the name
    // came from.
    if (!has(name)) load(sheet, {});
    return find(name);
}

bool FrameCache::has(const std::string& name) {
    return cache().origins.contains(name);  // frames on hand have an origin, too
}

std::vector<std::string> FrameCache::namesOf(const std::string& file) {
    load(file, {});
    const auto sheet = cache().sheets.find(file);
    return sheet == cache().sheets.end() ? std::vector<std::string>{} : sheet->second;
}

std::vector<Ref<SpriteFrame>> FrameCache::framesOf(const std::string& file) {
    std::vector<Ref<SpriteFrame>> frames;
    // Goes by name, so a frame may come from another sheet that has taken the name over since.
    for (const std::string& name : namesOf(file))
        if (auto frame = find(name)) frames.push_back(std::move(frame));
    return frames;
}

// Keeps origins, added and held, so find() can bring back each frame from its sheet on demand.
void FrameCache::forgetSheets() {
    cache().sheets.clear();
    cache().frames.clear();
    cache().complained.clear();
}

// Without origins, find() can't load anything by name until the sheet is loaded again. What is
// held stays held.
void FrameCache::clear() {
    cache().sheets.clear();
    cache().added.clear();
    cache().frames.clear();
    cache().origins.clear();
    cache().complained.clear();
}

}  // namespace engine
