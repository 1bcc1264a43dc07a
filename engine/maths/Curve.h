#pragma once
#include <vector>

#include "engine/describe/Kinds.h"

namespace Engine {

/// A value over time, drawn by a designer. Outside its keys the end value holds.
///
///     powerCurve: linear                            # straight from 0 to 1
///     powerCurve: [[0, 0], [0.5, 2], [1, 1]]        # flat at each key
///     powerCurve: [[0, 0, 0, 3], [1, 1, 0, 0]]      # with the slopes before and behind each key
///     powerCurve: [linear, [0, 0], [1, 5]]          # straight lines between the keys
class Curve {
public:
    struct Key {
        float time = 0, value = 0, in = 0, out = 0;
        bool operator==(const Key&) const = default;
    };

    static Curve Linear() { return {{{0, 0}, {1, 1}}, true}; }
    /// 0 without keys.
    float At(float time) const;
    bool IsEmpty() const { return keys.empty(); }
    bool operator==(const Curve&) const = default;

    /// In order of time.
    std::vector<Key> keys;
    bool straight = false;
};
ENGINE_KIND(Curve)

/// Colours along the way from 0 to 1. Alpha has keys of its own.
///
///     baseColour: ["#FFCB3D", "#F6455D"]                                       # evenly spread
///     baseColour: {colours: [[0, "#FFFFFF"], [1, "#FFCB3D"]], alphas: [[0.8, 1], [1, 0]]}
class Gradient {
public:
    Colour At(float t) const;
    bool operator==(const Gradient&) const = default;

    std::vector<std::pair<float, Colour>> colours;
    std::vector<std::pair<float, float>> alphas;
};
ENGINE_KIND(Gradient)

}
