/*
 * Holds the curves from which the sections take their heights, corners and leaning, each a plain
 * function of a share of the way or a point's index.
 */
#include "games/rollercoaster/track/RcParams.h"

#include <algorithm>

namespace Kelvex::Games::RollerCoaster::RcParams {

float SmoothDrop(float part, float height) {
    // The tanh runs from 0.9975 to 0.0025, so the rest is taken off and the span stretched to give
    // exactly the full height and 0. Halfway it gives half.
    return height * ((std::tanh(6 * (0.5f - part)) + 1) / 2 - 0.0024726093f) / 0.9950547f;
}

Vec2 CornerSection(int i) {
    // From -90 degrees at (60, 0) to 0 at (70, 10).
    float angle = float(i) * glm::half_pi<float>() / CornerSections - glm::half_pi<float>();
    return {SideLength + CornerRadius * std::cos(angle), CornerRadius + CornerRadius * std::sin(angle)};
}

float CornerRotation(int i) {
    float a = float(i) / CornerSections, bow = 4 * a * (1 - a);
    // Squaring the bow makes the lean start and end gently: 0, 12.7 at a quarter, 22.5 in the
    // middle.
    return 22.5f * bow * bow;
}

float LinkRotation(int i, int count) {
    float c = float(i) / float(count);
    return 320 * c * c * (c - 1) * (c - 1);
}

std::vector<float> SmoothData(const std::vector<float>& data) {
    constexpr int reach = 50;
    std::vector<double> sums(data.size() + 1);
    for (std::size_t i = 0; i < data.size(); ++i) sums[i + 1] = sums[i] + data[i];
    std::vector<float> smooth(data.size());
    for (int i = 0, count = int(data.size()); i < count; ++i) {
        // Near the ends the window is cut short and divided by what is left of it: the first value
        // is the mean of the first 50.
        int from = std::max(0, i - reach), to = std::min(count, i + reach);
        smooth[std::size_t(i)] = float((sums[std::size_t(to)] - sums[std::size_t(from)]) / (to - from));
    }
    return smooth;
}

}
