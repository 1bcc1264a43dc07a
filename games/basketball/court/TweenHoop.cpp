/*
 * Moves the hoop in patterns that are called by name. KillTween stops the running one and centres
 * all three parts, and the arrival of the stand starts the next through SetPattern.
 */
#include "games/basketball/court/TweenHoop.h"

namespace Kelvex::Games::Basketball {

void TweenHoop::MoveStand(float x, const Motion& motion) {
    auto at = stand->LocalPosition();
    _pattern = Animate::LocalPosition(*stand, {x, at.y, at.z}, poleMoveSpeed, motion);
}

void TweenHoop::KillTween() {
    _pattern.Stop();
    _centring.Stop();
    auto move = [&](SceneObject& object, Vec3 to, Callback<> then = {}) {
        return Animate::LocalPosition(object, to, hoopMoveSpeed, {.easing = easeType, .onComplete = std::move(then)});
    };
    auto standAt = stand->LocalPosition(), poleAt = pole->LocalPosition();
    move(*hoop, {0, 0, hoop->LocalPosition().z});
    move(*pole, {poleAt.x, PoleHeight, poleAt.z});
    // Only the stand's move carries the callback. All three moves take equally long, so one is
    // enough.
    _centring = move(*stand, {0, standAt.y, standAt.z}, {this, &TweenHoop::SetPattern});
}

void TweenHoop::SetPattern() {
    // Runs 0, 1, 2, 3 and back to 0. With three names, step 3 sends nothing and the hoop rests in
    // the middle.
    hoopAction = (hoopAction + 1) % 4;
    if (std::size_t(hoopAction) < patternOrder.size()) Object().Send(patternOrder[std::size_t(hoopAction)]);
}

// The first leg goes from 0 to -1.8, then the stand swings between -1.8 and 1.8.
void TweenHoop::TweenToLeft() { MoveStand(-Aside, {.easing = easeType, .onComplete = {this, &TweenHoop::TweenRightLeft}}); }

void TweenHoop::TweenRightLeft() { MoveStand(Aside, {.easing = easeType, .loops = 0, .loop = Motion::Loop::BackAndForth}); }

void TweenHoop::TweenDownUp() {
    auto at = pole->LocalPosition();
    _pattern = Animate::LocalPosition(*pole, {at.x, LowPoleHeight, at.z}, poleMoveSpeed,
                                      {.easing = easeType, .loops = 0, .loop = Motion::Loop::BackAndForth});
}

void TweenHoop::InfinityLoop() {
    _pattern = Animate::Along(*hoop, tweenPath, tweenPathSeconds, {.easing = Easing::Linear, .relative = true, .loops = 0});
}

REGISTER_TYPE(TweenHoop)

}
