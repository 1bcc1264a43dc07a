/*
 * Takes a piece through one state at a time. MoveTo and Kill only set up the state and its
 * progress; OnFrame then carries it on, and ends a move exactly on its target or a death by
 * freeing the cell and destroying the object. Being busy means any state but Idle.
 */
#include "games/zirizizuri/board/MatchGridObject.h"

#include "games/zirizizuri/board/MatchGrid.h"

namespace Kelvex::Games::ZirizIzuri {

namespace {

/// From one point to another on an arc round the origin. Opposite ways, and none, have no arc.
Vec3 AlongArc(Vec3 from, Vec3 to, float t) {
    float angle = glm::radians(Angle(from, to)), sine = std::sin(angle);
    // Near 0 and 180 degrees the sine is almost 0 and can't be divided by, so the way is straight.
    if (sine < 1e-4f) return glm::mix(from, to, t);
    Vec3 way = (Normalise(from) * std::sin((1 - t) * angle) + Normalise(to) * std::sin(t * angle)) / sine;
    // Direction and distance from the origin are blended apart: halfway between lengths 2 and 4
    // the length is 3.
    return way * glm::mix(glm::length(from), glm::length(to), t);
}

}

std::string MatchGridObject::DisplayName() const {
    auto name = localizedName.Text();
    return name.empty() ? Object().Name() : name;
}

int MatchGridObject::GridX() const { return ParentGrid->GridX(Object().Position()); }
int MatchGridObject::GridY() const { return ParentGrid->GridY(Object().Position()); }

void MatchGridObject::MoveTo(Vec3 target, State state) {
    // A move of the same kind that is under way keeps its first target.
    if (_currentState == state) return;
    _currentState = state;
    _moveProgress = 0;
    _startPosition = Object().LocalPosition();
    _targetPosition = target + PositionOffset;
}

void MatchGridObject::Kill() {
    if (_currentState == State::Dying) return;
    _currentState = State::Dying;
    _moveProgress = 0;
}

void MatchGridObject::OnFrame() {
    switch (_currentState) {
        case State::Idle: break;
        case State::Swapping:
            if (!GoOn(SwapMovementRate)) return Arrive();
            Object().SetLocalPosition(AlongArc(_startPosition, _targetPosition, SmoothStep(0, 1, _moveProgress)));
            break;
        case State::Shifting:
            if (!GoOn(ShiftMovementRate)) return Arrive();
            Object().SetLocalPosition(glm::mix(_startPosition, _targetPosition, _moveProgress));
            break;
        case State::Dying:
            if (GoOn(DeathScaleRate)) return Object().SetLocalScale(1 - _moveProgress);
            // The grid reads the piece's place to find its slot, so this comes before the object
            // is destroyed.
            ParentGrid->FinishDying(*this);
            Destroy(Object());
            break;
    }
}

bool MatchGridObject::GoOn(float rate) {
    // Progress is a share of the way: at a rate of 3, a way of 1.5 takes half a second. The lower
    // bound keeps a move to the same place from dividing by 0.
    _moveProgress += Time::Step() * rate / std::max(glm::distance(_startPosition, _targetPosition), 1e-3f);
    return _moveProgress <= 1;
}

void MatchGridObject::Arrive() {
    Object().SetLocalPosition(_targetPosition);
    _currentState = State::Idle;
}

REGISTER_TYPE(MatchGridObject)

}
