#pragma once
#include <cstddef>
#include <string>

class Child;

/// What a frame of the present scene costs: as a child sees it, and while its camera moves, so that all is drawn anew.
struct Cost {
    double asItIs = 0, milliseconds = 0;
    long triangles = 0;
    int drawCalls = 0;

    static Cost Of(Child& child);
    /// "8.2 ms a frame, 21.4 while the camera moves, 61300 triangles, 88 draw calls"
    std::string ToText() const;
};

/// What the process holds in memory.
std::size_t BytesInUse();
