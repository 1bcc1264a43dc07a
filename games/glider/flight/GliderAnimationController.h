#pragma once
#include "engine/animation/Animator.h"

namespace Kelvex::Games::Glider {
using namespace Engine;

enum class Direction { Left, Right, Straight };

/// Moves the child below the glider. Without an animator nothing happens.
class GliderAnimationController : public Component {
public:
    void SetDirection(const Ref<Animator>& animator, Direction direction) const;
    void Launch(const Ref<Animator>& animator) const { Tell(animator, LAUNCH_TRIGGER); }
    void Land(const Ref<Animator>& animator) const { Tell(animator, LAND_TRIGGER); }

private:
    static constexpr const char *LAUNCH_TRIGGER = "Launch", *LAND_TRIGGER = "Land", *DIRECTION_INT = "Direction";
    /// Straight from then on.
    void Tell(const Ref<Animator>& animator, const char* trigger) const;
    DESCRIBE(GliderAnimationController, (Component))
};

}
