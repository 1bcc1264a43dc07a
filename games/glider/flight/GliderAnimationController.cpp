/*
 * Passes flight events on to an animator: -1, 0 or 1 for the direction, and a trigger for launch
 * or landing.
 */
#include "games/glider/flight/GliderAnimationController.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(GliderAnimationController)

void GliderAnimationController::SetDirection(const Ref<Animator>& animator, Direction direction) const {
    if (animator) animator->SetNumber(DIRECTION_INT, direction == Direction::Left ? -1.0f : direction == Direction::Right ? 1.0f : 0.0f);
}

void GliderAnimationController::Tell(const Ref<Animator>& animator, const char* trigger) const {
    // Otherwise the last turn would still be set during the launch or landing.
    SetDirection(animator, Direction::Straight);
    if (animator) animator->SetTrigger(trigger);
}

}
