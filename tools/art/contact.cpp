#include "contact.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <sstream>
#include <vector>

#include "lib/sheet.h"

namespace fs = std::filesystem;
using namespace art;

namespace {

constexpr int kWidth = 1400, kHeight = 1400, kGap = 12, kCaption = 14;

struct Shown {
    std::string name;
    Box from;
};

std::vector<Shown> framesOf(const fs::path& list) {  // one frame a line, as written by writeSheet
    std::ifstream in(list);
    std::vector<Shown> frames;
    for (std::string line; std::getline(in, line);) {
        char name[128];
        Box box;
        if (std::sscanf(line.c_str(), "<key>%127[^<]</key><dict><key>frame</key><string>{{%d,%d},{%d,%d}}", name,
                        &box.x, &box.y, &box.w, &box.h) == 5) {
            frames.push_back({name, box});
        }
    }
    return frames;
}

class Pages {
public:
    Pages(fs::path folder, std::string name) : _folder(std::move(folder)), _name(std::move(name)) {}
    ~Pages() { write(); }

    void add(cairo_surface_t* texture, const Shown& frame) {
        const double scale = std::min(1.0, (kWidth - 2.0 * kGap) / frame.from.w);
        const int w = static_cast<int>(frame.from.w * scale), h = static_cast<int>(frame.from.h * scale);
        const int room = std::max(w, 60);
        if (_x + room > kWidth) {
            _x = kGap;
            _y += _line + kGap + kCaption;
            _line = 0;
        }
        if (_page && _y + h + kCaption > kHeight) write();
        if (!_page) {
            _page = std::make_unique<Canvas>(kWidth, kHeight);
            _page->rect(0, 0, kWidth, kHeight);
            _page->fillVertical(rgb(0x6d7378), rgb(0x4a4f55), 0, kHeight);
            _x = _y = kGap;
            _line = 0;
        }
        cairo_t* cr = _page->cr();
        cairo_save(cr);
        cairo_translate(cr, _x, _y);
        cairo_scale(cr, scale, scale);
        cairo_rectangle(cr, 0, 0, frame.from.w, frame.from.h);
        cairo_clip(cr);
        cairo_set_source_surface(cr, texture, -frame.from.x, -frame.from.y);
        cairo_paint(cr);
        cairo_restore(cr);
        const std::string caption = frame.name.substr(0, frame.name.rfind('.'));
        _page->text(caption, _x + room / 2.0, _y + h + 8,
                    {.size = 11, .fill = kPaper, .strokeWidth = 0, .maxWidth = static_cast<double>(room + kGap)});
        _x += room + kGap;
        _line = std::max(_line, h);
    }

private:
    void write() {
        if (!_page) return;
        Canvas used(kWidth, std::min(kHeight, _y + _line + kCaption + kGap));
        used.draw(*_page);
        writePicture(_folder / (_name + (_number ? "_" + std::to_string(_number) : "") + ".png"), used);
        ++_number;
        _page.reset();
    }

    fs::path _folder;
    std::string _name;
    std::unique_ptr<Canvas> _page;
    int _x = 0, _y = 0, _line = 0, _number = 0;
};

}  // namespace

void writeContactSheets(const fs::path& out) {
    const fs::path folder = out / "contact";
    fs::remove_all(folder);
    fs::create_directories(folder);
    std::ifstream index(out / "index.txt");
    std::string last;
    Pages singles(folder, "_single_images");
    for (std::string line; std::getline(index, line);) {
        std::istringstream words(line);
        std::string name, sheet;
        words >> name >> sheet;
        const bool single = sheet == "-" && name.ends_with(".png");
        if (name == "#" || sheet == last || (sheet == "-" && !single)) continue;
        if (!single) last = sheet;
        const fs::path file = out / (single ? name : sheet + ".png");
        cairo_surface_t* texture = cairo_image_surface_create_from_png(file.c_str());
        if (single) {
            singles.add(
                texture,
                {name, {0, 0, cairo_image_surface_get_width(texture), cairo_image_surface_get_height(texture)}});
        } else {
            Pages pages(folder, sheet);
            for (const Shown& frame : framesOf(out / (sheet + ".plist"))) pages.add(texture, frame);
        }
        cairo_surface_destroy(texture);
    }
}
