#include <algorithm>
#include <cmath>
#include <numbers>

#include "Instruments.h"

namespace sound {
namespace {

struct Angle {
    double cosine, alpha;
    Angle(double frequency, double q) {
        const double w = 2 * std::numbers::pi * std::min(frequency, SampleRate * 0.45) / SampleRate;
        cosine = std::cos(w), alpha = std::sin(w) / (2 * q);
    }
};

}  // namespace

Filter Filter::peak(double frequency, double q, double decibels) {
    const Angle a(frequency, q);
    const double gain = std::pow(10, decibels / 40);
    return {1 + a.alpha * gain, -2 * a.cosine, 1 - a.alpha * gain,
            1 + a.alpha / gain, -2 * a.cosine, 1 - a.alpha / gain};
}

Filter Filter::band(double frequency, double q) {
    const Angle a(frequency, q);
    return {a.alpha, 0, -a.alpha, 1 + a.alpha, -2 * a.cosine, 1 - a.alpha};
}

Filter Filter::low(double frequency, double q) {
    const Angle a(frequency, q);
    const double b = (1 - a.cosine) / 2;
    return {b, 2 * b, b, 1 + a.alpha, -2 * a.cosine, 1 - a.alpha};
}

Filter Filter::high(double frequency, double q) {
    const Angle a(frequency, q);
    const double b = (1 + a.cosine) / 2;
    return {b, -2 * b, b, 1 + a.alpha, -2 * a.cosine, 1 - a.alpha};
}

Filter Filter::highShelf(double frequency, double decibels) {
    const Angle a(frequency, 0.7071);
    const double g = std::pow(10, decibels / 40), c = a.cosine, root = 2 * std::sqrt(g) * a.alpha;
    return {g * ((g + 1) + (g - 1) * c + root), -2 * g * ((g - 1) + (g + 1) * c), g * ((g + 1) + (g - 1) * c - root),
            (g + 1) - (g - 1) * c + root,       2 * ((g - 1) - (g + 1) * c),      (g + 1) - (g - 1) * c - root};
}

}  // namespace sound
