/*
 * Small reactions to the race, each in a component of its own. ShakeOnEnter looks up the scene's
 * ComboManager, which shakes and praises; without one nothing happens. SteeringHint and Flasher
 * work frame by frame, the others when called or bumped into.
 */
#include "games/boatrace/effects/Effects.h"

#include "engine/base/ProcessWide.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"

namespace Kelvex::Games::BoatRace {

void ComboManager::PlayClusterEffect() {
    shaker->StartShaking();
    comboNotice->Burst(RandomItem(clusterMessages).Text());
}

void ShakeOnEnter::OnPlayerEntered() {
    SwitchOff();
    if (auto combos = World::Now().Find<ComboManager>()) combos->PlayClusterEffect();
}

void SteeringHint::OnFrame() {
    bool isRacing = !boatSteering->stopped && MayPlay();
    Vec2 pointer = Input::PointerPosition();
    // Kept up to date during questions too, so that what the pointer did meanwhile doesn't count
    // as steering.
    bool hasMoved = std::exchange(_pointer, pointer) != pointer;
    // The tap that answered the last question is none for the boat.
    constexpr float longEnough = 0.3f;
    if (isRacing && (!Input::Touches().empty() || hasMoved)) _steered += Time::Step();
    hand->SetActive(isRacing && _steered < longEnough);
    if (_steered >= longEnough) SetOn(false);
}

// With a period of 1 and half of it on, 1.7 s gives 0.7, so the light is off.
void Flasher::OnFrame() { renderer->SetOn(std::fmod(Time::Seconds() - _start, period) / period < proportionOn); }

void ChickenFreer::ReleaseThem() {
    for (auto& chicken : forFreedom) {
        Vec3 way = Random::OnUnitSphere();
        // A way down is turned up.
        chicken->FlyFreeChicken({way.x, std::abs(way.y), way.z});
    }
}

namespace {
/// Of all of them.
ProcessWide<bool> isFixed;
}

void IntersectionCollisionFix::OnStarted() { *isFixed = false; }

void IntersectionCollisionFix::OnContactBegin(Contact& contact) {
    // The exchange stands last, so that only a car uses up the one push they all share.
    if (!contact.other || contact.other->Object().Name() != "Car" || std::exchange(*isFixed, true)) return;
    auto body = contact.other->FindBody();
    if (!body) return;
    EditorDebug::Log("Applied fix");
    body->Push(force * Time::FixedStep());
}

REGISTER_TYPE(ComboManager)
REGISTER_TYPE(ShakeOnEnter)
REGISTER_TYPE(SteeringHint)
REGISTER_TYPE(Flasher)
REGISTER_TYPE(ChickenFreer)
REGISTER_TYPE(IntersectionCollisionFix)

}
