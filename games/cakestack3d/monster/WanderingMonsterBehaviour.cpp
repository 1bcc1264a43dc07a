/*
 * Each frame looks for a slice on the screen while it has no target, then either chases the target
 * or wanders. A target is kept until its Ref empties, and only then does the search start again.
 * Chasing and wandering share one timer, which brings a jump in the first case and a new idea in
 * the second. Contacts with the side borders turn the walker round between frames.
 */
#include "games/cakestack3d/monster/WanderingMonsterBehaviour.h"

#include "engine/physics/Questions.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/cakestack3d/CakeStack3DGame.h"
#include "games/cakestack3d/cake/CakeSlice.h"

namespace Kelvex::Games::CakeStack3D {

void WanderingMonsterBehaviour::OnCreated() {
    _monster = Object().Find<CakeMonster>();
    _character = Object().Find<CakeMonsterCharacter>();
    Object().Find<Rigidbody2DCharacter>()->HitSomething.Add({this, &WanderingMonsterBehaviour::TurnAroundAtBorder});
}

void WanderingMonsterBehaviour::TurnAroundAtBorder(Contact& contact) {
    if (contact.other == _screenBorders->LeftBorder) _character->WalkRight();
    if (contact.other == _screenBorders->RightBorder) _character->WalkLeft();
}

void WanderingMonsterBehaviour::OnFrame() {
    TrackDroppedSlices();
    UpdateActivity();
}

void WanderingMonsterBehaviour::TrackDroppedSlices() {
    if (_targetSlice) return;
    // At most ten hits are looked at in a frame; if no slice is among them, the next frame
    // searches again.
    std::array<Hit, 10> found;
    Vec3 from = _screenBorders->GetScreenWorldMin(), to = _screenBorders->GetScreenWorldMax();
    LayerMask desired(1u << CakeStack3DGame::ForegroundLayer());
    int count = Flat::InBox((from + to) / 2.0f, to - from, Quat(1, 0, 0, 0), found, {.layers = desired});
    for (auto& hit : std::span(found).first(std::size_t(count)))
        if (auto slice = hit.Object().Find<CakeSlice>()) {
            _targetSlice = slice;
            return _monster->MakeVeryExcited();
        }
}

void WanderingMonsterBehaviour::UpdateActivity() {
    if (_targetSlice) MoveTowardsTargetSlice();
    else if (TimeToChangeBehaviour()) ChangeWanderingBehaviour();
}

void WanderingMonsterBehaviour::MoveTowardsTargetSlice() {
    _monster->MakeVeryExcited();
    float ahead = _targetSlice->Position().x - Object().Position().x;
    // When the timer is due it jumps from any distance. Otherwise a slice 0.8 to the left makes it
    // walk left, and one 0.3 away makes it jump.
    if (TimeToChangeBehaviour()) {
        SetNextBehaviourChangeTime();
        JumpAtTargetSlice();
    } else if (ahead < -CLOSE_ENOUGH_THRESHOLD) {
        _character->WalkLeft();
    } else if (ahead > CLOSE_ENOUGH_THRESHOLD) {
        _character->WalkRight();
    } else {
        JumpAtTargetSlice();
    }
}

void WanderingMonsterBehaviour::JumpAtTargetSlice() {
    Vec3 target = _targetSlice->Position();
    // Only the height is raised: with the floor at 0, a slice at 0.3 is aimed at as if it lay at
    // 2.
    target.y = std::max(target.y, MinimumJumpTargetHeight());
    _character->JumpTowards(target);
}

float WanderingMonsterBehaviour::MinimumJumpTargetHeight() const {
    constexpr float aboveFloor = 2;
    return _screenBorders->GetWorldFloorPoint(0, 0).y + aboveFloor;
}

void WanderingMonsterBehaviour::ChangeWanderingBehaviour() {
    // Must come before IsExcited is asked below, so that a hop depends on the level left after the
    // reset.
    _monster->ResetExcitement();
    SetNextBehaviourChangeTime();
    if (!_character->IsNotDoingAnythingImportant()) _character->Stand();
    else if (_character->IsExcited() && RandomBool()) _character->JumpTowards(Object().Position() + Vec3(0, 1, 0));
    else if (RandomBool()) _character->WalkRight();
    else _character->WalkLeft();
}

// The due time starts at 0, so the first idea doesn't wait for a delay.
bool WanderingMonsterBehaviour::TimeToChangeBehaviour() const { return Time::Seconds() > _nextBehaviourChangeTime; }

void WanderingMonsterBehaviour::SetNextBehaviourChangeTime() {
    // With the default delays, a change at 10 s puts the next one between 11 and 13 s.
    _nextBehaviourChangeTime = Time::Seconds() + Random::Float(_behaviourChangeMinimumDelay, _behaviourChangeMaximumDelay);
}

bool WanderingMonsterBehaviour::RandomBool() { return Random::Int(0, 2) == 1; }

REGISTER_TYPE(WanderingMonsterBehaviour)

}
