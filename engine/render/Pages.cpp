#include "engine/render/Pages.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace engine {

// ---- Room on a page

void Shelves::merge(std::vector<Span>& spans, Span span) {
    const auto next = std::lower_bound(spans.begin(), spans.end(), span.start,
                                       [](const Span& one, int start) { return one.start < start; });
    auto at = spans.insert(next, span);
    if (at + 1 != spans.end() && at->start + at->length == (at + 1)->start) {
        at->length += (at + 1)->length;
        spans.erase(at + 1);
    }
    if (at != spans.begin() && (at - 1)->start + (at - 1)->length == at->start) {
        (at - 1)->length += at->length;
        spans.erase(at);
    }
}

std::optional<Shelves::Place> Shelves::take(int width, int height) {
    const auto cut = [](std::vector<Span>& spans, std::size_t index, int length) {
        const int start = spans[index].start;
        spans[index].start += length;
        spans[index].length -= length;
        if (spans[index].length == 0) spans.erase(spans.begin() + static_cast<std::ptrdiff_t>(index));
        return start;
    };
    const auto takeFrom = [&](int highest) -> std::optional<Place> {
        Row* best = nullptr;
        std::size_t bestSpan = 0;
        for (Row& row : _rows) {
            if (row.height < height || row.height > highest || (best && row.height >= best->height)) continue;
            for (std::size_t i = 0; i < row.free.size(); ++i) {
                if (row.free[i].length < width) continue;
                best = &row;
                bestSpan = i;
                break;
            }
        }
        if (!best) return {};
        return Place{cut(best->free, bestSpan, width), best->y};
    };

    if (const auto close = takeFrom(height + height / 4)) return close;
    // Higher rows are rounded more, so that others of about their height find room in them.
    const int step = std::max(8, static_cast<int>(std::bit_ceil(static_cast<unsigned>(height))) / 8);
    int rowHeight = std::min((height + step - 1) / step * step, _height);
    for (std::size_t i = 0; i < _free.size(); ++i) {
        if (_free[i].length < rowHeight || width > _width) continue;
        // What is too low for anything to come would be lost.
        if (_free[i].length < rowHeight + rowHeight / 4) rowHeight = _free[i].length;
        Row row{cut(_free, i, rowHeight), rowHeight, {}};
        if (width < _width) row.free.push_back({width, _width - width});
        _rows.push_back(std::move(row));
        return Place{0, _rows.back().y};
    }
    return takeFrom(_height);
}

void Shelves::giveBack(Place place, int width) {
    const auto row = std::find_if(_rows.begin(), _rows.end(), [&](const Row& one) { return one.y == place.y; });
    if (row == _rows.end()) return;
    merge(row->free, {place.x, width});
    if (row->free.size() != 1 || row->free[0].length != _width) return;
    merge(_free, {row->y, row->height});
    _rows.erase(row);
}

// ---- Textures on the GPU

bool Pages::canShare(const PixelRect& part, bool opaque) {
    const int pixels = part.width * part.height;
    return part.width <= 1024 && part.height <= 1024 && pixels <= (opaque ? 512 * 256 : 512 * 1024);
}

GLuint Pages::makeTexture(int width, int height, const void* pixels, bool nearest) {
    GLuint handle = 0;
    glGenTextures(1, &handle);
    glBindTexture(GL_TEXTURE_2D, handle);
    const GLint filter = nearest ? GL_NEAREST : GL_LINEAR;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    const std::size_t bytes = static_cast<std::size_t>(width) * height * 4;
    changed = true;
    ++textures;
    textureBytes += bytes;
    if (pixels) {
        ++uploads;
        uploadedBytes += bytes;
    }
    return handle;
}

namespace {

// Rows of a part, counted from its border's first one. The border repeats the outermost pixels, which keeps neighbours
// out of smoothed edges.
void copyRows(const Image& image, const PixelRect& part, int border, int first, int count, std::uint8_t* to) {
    const std::size_t line = static_cast<std::size_t>(part.width) * 4;
    for (int y = first; y < first + count; ++y) {
        const int row = part.y + std::clamp(y - border, 0, part.height - 1);
        const std::uint8_t* from = &image.pixels[(static_cast<std::size_t>(row) * image.width + part.x) * 4];
        for (int i = 0; i < border; ++i, to += 4) std::memcpy(to, from, 4);
        std::memcpy(to, from, line);
        to += line;
        for (int i = 0; i < border; ++i, to += 4) std::memcpy(to, from + line - 4, 4);
    }
}

}  // namespace

GLuint Pages::makeOwn(const Image& image, const PixelRect& part, bool nearest) {
    if (part.width == image.width)
        return makeTexture(part.width, part.height, &image.pixels[static_cast<std::size_t>(part.y) * part.width * 4],
                           nearest);
    const GLuint handle = makeTexture(part.width, part.height, nullptr, nearest);
    uploadPart(handle, 0, 0, image, part, 0);
    return handle;
}

GLuint Pages::makeForDrawing(int width, int height, bool nearest) {
    return makeTexture(width, height, nullptr, nearest);
}

void Pages::uploadPart(GLuint handle, int x, int y, const Image& image, const PixelRect& part, int border) {
    const int width = part.width + 2 * border, height = part.height + 2 * border;
    const int most = std::max(1, static_cast<int>(_strip.size()) / 4 / width);
    glBindTexture(GL_TEXTURE_2D, handle);
    for (int row = 0; row < height; row += most) {
        const int rows = std::min(most, height - row);
        copyRows(image, part, border, row, rows, _strip.data());
        glTexSubImage2D(GL_TEXTURE_2D, 0, x, y + row, width, rows, GL_RGBA, GL_UNSIGNED_BYTE, _strip.data());
    }
    changed = true;
    ++uploads;
    uploadedBytes += static_cast<std::size_t>(width) * height * 4;
}

Pages::Page* Pages::makePage(bool nearest) {
    GLint largest = longestSide;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    // Sharp-edged pictures are few and small.
    const int width = std::min<int>(nearest ? longestSide / 4 : longestSide, largest);
    const int height = width * 3 / 4;  // holds most of what is on show together, and the second page wastes less
    _pages.push_back(std::make_unique<Page>(
        Page{makeTexture(width, height, nullptr, nearest), {width, height}, nearest, together, 0}));
    Page* page = _pages.back().get();
    constexpr int block = whitePlace * 2;
    const Image white{block, block, Image::Pixels(block * block * 4, 255)};
    page->room.take(block, block);
    uploadPart(page->handle, 0, 0, white, {0, 0, block, block}, 0);
    return page;
}

Pages::Page* Pages::anyPage() {
    return _pages.empty() ? makePage(false) : _pages.front().get();
}

Pages::Room Pages::put(const Image& image, const PixelRect& part, bool nearest) {
    const int width = part.width + 2, height = part.height + 2;
    Room room{nullptr, {}, width, height};
    for (const auto& page : _pages) {
        if (page->nearest != nearest || page->together != together) continue;
        if (const auto place = page->room.take(width, height)) {
            room.page = page.get();
            room.place = *place;
            break;
        }
    }
    if (!room.page) {
        Page* page = makePage(nearest);
        const auto place = page->room.take(width, height);
        if (!place) return {};
        room.page = page;
        room.place = *place;
    }
    ++room.page->pictures;
    uploadPart(room.page->handle, room.place.x, room.place.y, image, part, 1);
    return room;
}

void Pages::giveBack(GLuint handle, std::size_t bytes) {
    _dying.push_back(handle);
    --textures;
    textureBytes -= bytes;
}

void Pages::settle() {
    if (!_dying.empty()) glDeleteTextures(static_cast<GLsizei>(_dying.size()), _dying.data());
    _dying.clear();
    if (_leaving.empty()) return;
    for (const Room& room : _leaving) {
        room.page->room.giveBack(room.place, room.width);
        --room.page->pictures;
    }
    _leaving.clear();
    // One page stays: the next small picture is never far.
    for (std::size_t i = _pages.size(); i-- > 0 && _pages.size() > 1;) {
        const Page& page = *_pages[i];
        if (page.pictures > 0) continue;
        glDeleteTextures(1, &page.handle);
        --textures;
        textureBytes -= static_cast<std::size_t>(page.room.width()) * page.room.height() * 4;
        _pages.erase(_pages.begin() + static_cast<std::ptrdiff_t>(i));
    }
}

void Pages::restart(bool hasContext) {
    _pages.clear();
    _leaving.clear();
    _dying.clear();
    textures = 0;
    textureBytes = 0;
    ++_generation;
    _ready = hasContext;
}

}  // namespace engine
