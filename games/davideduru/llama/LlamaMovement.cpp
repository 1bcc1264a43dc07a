/*
 * Turns input into running, and contacts into a knockback followed by a daze. Tick sets direction
 * and actualSpeed, and FixedTick hands them to the controller. GetHit starts the KnockBack
 * routine, which ends by setting stuned; Tick then counts the daze and calls Recover. Input is
 * ignored in both states.
 */
#include "games/davideduru/llama/LlamaMovement.h"

#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::DavidEduru {

namespace {
/// Where the child holds the scene: with the mouse, or with the finger that came last, since thumbs take
/// turns.
std::optional<Vec2> HeldPlace() {
    auto& touches = Input::Touches();
    for (auto touch = touches.rbegin(); touch != touches.rend(); ++touch)
        if (touch->phase < TouchPhase::Ended && Pointers::BeganInScene(touch->finger)) return touch->position;
    // The mouse counts only when there are no touches, so a finger refused above is not taken for
    // a mouse press.
    if (touches.empty() && Input::ButtonIsDown(0) && Pointers::BeganInScene())
        return Input::PointerPosition();
    return {};
}
}

void LlamaMovement::Initialize() {
    rigidBody = Object().Find<RigidBody>();
    animator->SetBool("Moving", true);
}

void LlamaMovement::Tick() {
    actualSpeed = 0;
    if (!stuned && !knockbacked) {
        FollowPointer();
        // Comes after the pointer, so keys win when both ask for a direction.
        FollowKeys();
    } else if (!knockbacked) {
        timeStuned += Time::Step();
        if (timeStuned >= stunTime) Recover();
    }
    animator->SetBool("Running", actualSpeed > 0);
}

void LlamaMovement::FollowPointer() {
    auto place = HeldPlace();
    if (!place) return;
    float way = Input::ToUnits(*place - Vec2(mainCamera->WorldToScreen(Object().Position()))).x;
    // Close to the pointer actualSpeed stays 0, which keeps the llama from jittering around it.
    // With the default 50, a finger 80 units to the right makes it run and one at 30 does not.
    if (std::abs(way) < mousePositionOffset) return;
    actualSpeed = speed;
    direction = way >= 0 ? 1 : -1;
}

void LlamaMovement::FollowKeys() {
    auto isHeld = [](Key arrow, Key letter) { return Input::KeyIsDown(arrow) || Input::KeyIsDown(letter); };
    // Left and right held together give 1 - 1 = 0, which leaves the pointer's choice standing.
    int way = isHeld(Key::Right, Key::D) - isHeld(Key::Left, Key::A);
    if (way == 0) return;
    actualSpeed = speed;
    direction = float(way);
}

void LlamaMovement::Recover() {
    animator->SetBool("Moving", true);
    stuned = false;
    timeStuned = 0;
    // KnockBack leaves direction at 0, so the way it was thrown is restored here.
    direction = lastDirection;
}

void LlamaMovement::FixedTick() {
    if (!stuned && !knockbacked)
        controller->Move(direction * actualSpeed);
    else
        controller->Stop();
}

void LlamaMovement::Finish() {
    actualSpeed = 0;
    animator->SetBool("Running", false);
    controller->Stop();
}

void LlamaMovement::OnContactBegin(Contact& contact) {
    if (contact.other) GetHit(contact.other->Object().Position());
}

void LlamaMovement::GetHit(Vec3 other) {
    // Away from what it hit: with the llama at 3 and the other at 5, it is thrown to the left.
    direction = lastDirection = other.x > Object().Position().x ? -1 : 1;
    // A second hit may find the face still locked by the first, so it is unlocked to show the hurt
    // and then locked against other expressions.
    faceSwap->SetState(FaceState::Unlocked);
    faceSwap->ShowExpresion(Expresions::Hurt, true);
    faceSwap->SetState(FaceState::Locked);
    animator->SetBool("Moving", false);
    animator->SetTrigger("Hit");
    rigidBody->SetVelocity({});
    rigidBody->SetSpin({});
    knockbacked = true;
    // Two knockbacks at once would both set the position, so the earlier one ends first.
    _knockBack.Stop();
    _knockBack = StartRoutine(*this, KnockBack());
}

Routine LlamaMovement::KnockBack() {
    float start = Object().Position().x;
    for (float t = 0; t < knockBackDuration; t += Time::Step()) {
        Vec3 position = Object().Position();
        // Measured from the start and not added up: at 2 metres a second, 1.5 seconds in, it is 3
        // metres away. Height and depth are read afresh.
        Object().SetPosition({start + t * knockbackMetersPerSecond * direction, position.y, position.z});
        co_await NextFrame();
    }
    controller->Stop();
    // The lock has to go first, or the neutral face would be refused.
    faceSwap->SetState(FaceState::Unlocked);
    faceSwap->ShowExpresion(Expresions::Neutral, true);
    stuned = true;
    knockbacked = false;
    direction = 0;
}

REGISTER_TYPE(LlamaMovement)

}
