#include <cairo.h>

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>
#include <stdexcept>

#include "Files.h"

namespace sound {
namespace {

constexpr int Width = 1200, Wave = 160, Spectrum = 360;

void transform(std::vector<std::complex<double>>& values) {
    const size_t count = values.size();
    for (size_t i = 1, j = 0; i < count; ++i) {
        size_t bit = count / 2;
        for (; j & bit; bit /= 2) j ^= bit;
        j ^= bit;
        if (i < j) std::swap(values[i], values[j]);
    }
    for (size_t size = 2; size <= count; size *= 2) {
        const auto turn = std::polar(1.0, -2 * std::numbers::pi / double(size));
        for (size_t start = 0; start < count; start += size) {
            std::complex<double> factor = 1;
            for (size_t k = start; k < start + size / 2; ++k, factor *= turn) {
                const auto odd = values[k + size / 2] * factor;
                values[k + size / 2] = values[k] - odd;
                values[k] += odd;
            }
        }
    }
}

}  // namespace

void writePicture(const std::string& path, const Stereo& sound) {
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_RGB24, Width, Wave + Spectrum);
    auto* pixels = reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(surface));
    const auto dot = [&](int x, int y, uint32_t colour) { pixels[y * Width + x] = colour; };
    constexpr size_t window = 4096;
    std::vector<std::complex<double>> values(window);
    for (int x = 0; x < Width; ++x) {
        const size_t from = sound.size() * x / Width, to = std::max(from + 1, sound.size() * (x + 1) / Width);
        double low = 0, high = 0;
        for (size_t i = from; i < std::min(to, sound.size()); ++i) {
            low = std::min<double>(low, std::min(sound.left[i], sound.right[i]));
            high = std::max<double>(high, std::max(sound.left[i], sound.right[i]));
        }
        const int top = int((1 - high) * (Wave - 1) / 2), bottom = int((1 - low) * (Wave - 1) / 2);
        for (int y = std::max(0, top); y <= std::min(Wave - 1, bottom); ++y) dot(x, y, 0xe0b860);
        for (size_t i = 0; i < window; ++i) {
            const long at = long((from + to) / 2 + i) - long(window / 2);
            const bool inside = at >= 0 && at < long(sound.size());
            const double fade = 0.5 - 0.5 * std::cos(2 * std::numbers::pi * double(i) / window);
            values[i] = inside ? fade * (sound.left[at] + sound.right[at]) : 0;
        }
        transform(values);
        for (int y = 0; y < Spectrum; ++y) {
            const double pitch = 30 * std::pow(16000.0 / 30, 1 - double(y) / Spectrum);
            const double level = std::abs(values[size_t(pitch * window / SampleRate)]) / window;
            const double light = std::clamp((20 * std::log10(level + 1e-9) + 100) / 80, 0.0, 1.0);
            const auto part = [&](double share) { return uint32_t(255 * std::clamp(share, 0.0, 1.0)); };
            dot(x, Wave + y,
                part(light * 1.6 - 0.3) << 16 | part(light * 2 - 0.9) << 8 | part(0.5 - std::abs(light - 0.4)));
        }
    }
    for (double second = 0; second * SampleRate < sound.size(); ++second)
        for (int y = Wave - 8; y < Wave; ++y) dot(int(second * SampleRate / sound.size() * Width), y, 0xffffff);
    cairo_surface_mark_dirty(surface);
    const auto result = cairo_surface_write_to_png(surface, path.c_str());
    cairo_surface_destroy(surface);
    if (result != CAIRO_STATUS_SUCCESS) throw std::runtime_error(path + ": can't be written");
}

}  // namespace sound
