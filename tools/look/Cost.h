#pragma once
#include <string>

class Child;

/// What a frame of the present scene costs while its camera moves, so that all is drawn anew.
struct Cost {
    double milliseconds = 0;
    long triangles = 0;
    int drawCalls = 0;

    static Cost Of(Child& child);
    /// "21.4 ms a frame, 61300 triangles, 88 draw calls"
    std::string ToText() const;
};
