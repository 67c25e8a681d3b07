#include "palette.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace art {
namespace {

struct Entry {  // pixels of nearly one colour
    std::array<double, 4> sum{};
    double weight = 0;
    double at(int axis) const { return sum[static_cast<size_t>(axis)] / weight; }
};

struct Group {
    std::vector<Entry> entries;
    double error = 0;
    int axis = 0;
    double middle = 0;

    void measure() {
        error = 0;
        double widest = -1;
        for (int i = 0; i < 4; ++i) {
            double weight = 0, sum = 0, squares = 0;
            for (const Entry& entry : entries) {
                const double share = std::pow(entry.weight, 0.8);  // so that small soft edges get colours, too
                weight += share;
                sum += entry.at(i) * share;
                squares += entry.at(i) * entry.at(i) * share;
            }
            const double spread = squares - sum * sum / weight;
            error += spread;
            if (spread > widest) {
                widest = spread;
                axis = i;
                middle = sum / weight;
            }
        }
        if (entries.size() < 2) error = 0;
    }

    Rgba mean() const {
        Entry all;
        for (const Entry& entry : entries) {
            all.weight += entry.weight;
            for (size_t i = 0; i < 4; ++i) all.sum[i] += entry.sum[i];
        }
        Rgba color;
        for (int i = 0; i < 4; ++i)
            color[static_cast<size_t>(i)] = static_cast<uint8_t>(std::clamp(all.at(i) + 0.5, 0.0, 255.0));
        return color;
    }
};

uint32_t keyOf(const Rgba& p) {
    return p[0] >> 2u | p[1] >> 2u << 6u | p[2] >> 2u << 12u | p[3] >> 2u << 18u;
}

uint8_t nearest(const std::vector<Rgba>& palette, const Rgba& color) {
    int best = 1 << 30;
    size_t found = 0;
    for (size_t i = 0; i < palette.size(); ++i) {
        int distance = 0;
        for (size_t k = 0; k < 4; ++k) {
            const int d = palette[i][k] - color[k];
            distance += d * d * (k == 3 ? 2 : 1);
        }
        if (distance < best) {
            best = distance;
            found = i;
        }
    }
    return static_cast<uint8_t>(found);
}

// Chooses the colour for each pixel. What a colour is off by goes on to the neighbours, so that soft edges stay soft;
// small differences are let be, for even surfaces must not get grainy.
void assign(const std::vector<Rgba>& pixels, size_t width, bool soft, Indexed& result) {
    constexpr int kLetBe = 1;
    std::vector<std::array<int, 4>> here(width + 2), below(width + 2);
    std::unordered_map<uint32_t, uint8_t> known;
    result.indices.resize(pixels.size());
    double squares = 0, seen = 0;
    for (size_t i = 0; i < pixels.size(); ++i) {
        const size_t x = i % width + 1;
        if (x == 1) {
            std::swap(here, below);
            std::fill(below.begin(), below.end(), std::array<int, 4>{});
        }
        const Rgba& pixel = pixels[i];
        Rgba wanted = pixel;
        if (pixel[3] > 0) {
            for (size_t k = 0; k < 4; ++k)
                wanted[k] = static_cast<uint8_t>(std::clamp(pixel[k] + here[x][k] / 16, 0, 255));
        }
        const auto [found, fresh] = known.emplace(keyOf(wanted), 0);
        if (fresh) found->second = nearest(result.palette, wanted);
        result.indices[i] = found->second;
        if (pixel[3] == 0) continue;
        const Rgba& given = result.palette[found->second];
        for (size_t k = 0; k < 4; ++k) {
            squares += (given[k] - pixel[k]) * (given[k] - pixel[k]);
            const int off = wanted[k] - given[k];
            if (!soft || std::abs(off) <= kLetBe) continue;
            here[x + 1][k] += off * 7;
            below[x - 1][k] += off * 3;
            below[x][k] += off * 5;
            below[x + 1][k] += off;
        }
        seen += 4;
    }
    result.error = seen > 0 ? std::sqrt(squares / seen) : 0;
}

}  // namespace

Indexed reduceColors(const std::vector<Rgba>& pixels, size_t width, bool soft, size_t count) {
    std::unordered_map<uint32_t, size_t> place;
    std::vector<Entry> entries;
    for (const Rgba& pixel : pixels) {
        const auto [found, fresh] = place.emplace(keyOf(pixel), entries.size());
        if (fresh) entries.emplace_back();
        Entry& entry = entries[found->second];
        for (size_t i = 0; i < 4; ++i) entry.sum[i] += pixel[i];
        ++entry.weight;
    }
    std::vector<Group> groups(1);
    groups[0].entries = entries;
    groups[0].measure();
    while (groups.size() < count) {
        const auto worst =
            std::max_element(groups.begin(), groups.end(), [](auto& a, auto& b) { return a.error < b.error; });
        if (worst->error <= 0) break;
        Group rest;
        const auto cut = std::partition(worst->entries.begin(), worst->entries.end(),
                                        [&](const Entry& entry) { return entry.at(worst->axis) <= worst->middle; });
        rest.entries.assign(cut, worst->entries.end());
        worst->entries.erase(cut, worst->entries.end());
        if (rest.entries.empty() || worst->entries.empty()) {  // rounding: nothing left to tell apart
            worst->entries.insert(worst->entries.end(), rest.entries.begin(), rest.entries.end());
            worst->error = 0;
            continue;
        }
        worst->measure();
        rest.measure();
        groups.push_back(std::move(rest));
    }
    Indexed result;
    for (const Group& group : groups) result.palette.push_back(group.mean());
    std::sort(result.palette.begin(), result.palette.end(),
              [](const Rgba& a, const Rgba& b) { return a[3] != b[3] ? a[3] < b[3] : a < b; });
    assign(pixels, width, soft, result);
    return result;
}

}  // namespace art
