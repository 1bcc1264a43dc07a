#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

/// Hair that has been cut off: it flies away, fades and is gone.
class HaircutSegment : public Component {
public:
    void Fall(Vec3 velocity, float twist);

    void OnStarted() override;

private:
    /// In seconds.
    float timeUntilDestroy = 5;
    DESCRIBE(HaircutSegment, (Component), timeUntilDestroy)
};

/// Turns its object about the way it looks, so many degrees a second.
class HairSegmentRotation : public Component {
public:
    void OnFrame() override;

private:
    float rotationSpeed = 0;
    DESCRIBE(HairSegmentRotation, (Component), rotationSpeed)
};

}
