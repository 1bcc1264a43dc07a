#pragma once
#include <array>
#include <vector>

#include "engine/maths/Maths.h"

namespace Kelvex::Games::RollerCoaster {
using namespace Engine;

/// Two directions at a point of the track: across it, to the rider's right, and out of its upper side.
using Frame = std::array<Vec3, 2>;

/// One piece of track, drawn in a space of its own: a point every 5 cm, and a frame for each.
///
/// Most enter at (0, 30, 0) along +x and leave at (70, 0, 70) along +z, so that any may follow any other.
class IRollercoaster {
public:
    virtual ~IRollercoaster() = default;
    virtual const std::vector<Vec3>& GetPath() const = 0;
    virtual const std::vector<Frame>& GetBases() const = 0;
};

/// From each point to the next; the last one goes on as before.
std::vector<Vec3> TangentsOf(const std::vector<Vec3>& path);

}
