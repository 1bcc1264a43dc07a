/*
 * Blows up bombs and shakes the picture for each. A hard contact or another bomb's blast leads to
 * BlowUp, which pushes nearby bodies and calls itself on nearby bombs, so one knock can run
 * through a whole tower.
 */
#include "games/bubblegum3d/gum/BombComponent.h"

#include "avatars/look/BodypartAnimation.h"
#include "engine/physics/Collider.h"
#include "games/bubblegum3d/sweets/CandyObjectCreator.h"

namespace Kelvex::Games::Bubblegum3D {

void BombComponent::OnContactBegin(Contact& contact) {
    // At a mass of 0.5 and a limit of 0.1, a contact speed above 0.2 sets it off.
    if (glm::length(contact.speed) * Object().Find<FlatBody>()->mass > MaxImpulse) BlowUp();
}

void BombComponent::BlowUp() {
    // Set before the neighbours are reached: two bombs within each other's radius would otherwise
    // call each other without end. It also stops a bomb that finds itself in the search.
    if (std::exchange(_hasBlownUp, true)) return;
    Vec3 at = Object().Position();
    Object().Find<FlatBody>()->kind = BodyKind::Moved;
    Object().Find<Collider>()->SetTrigger(true);
    std::array<Hit, 64> near;
    int count = Flat::InBall(at, ExplosionRadius, near);

    auto animator = Object().Find<Animator>();
    animator->SetTrigger("Explode");
    StartRoutine(*this, GamesFramework::Characters::AnimationUtil::RunDuringAnimationAtTime({this, [this] { Destroy(Object()); }}, animator, "Explosion", 1));
    Explode();

    for (int i = 0; i < count; ++i) {
        auto& object = near[std::size_t(i)].Object();
        if (auto bomb = object.Find<BombComponent>()) bomb->BlowUp();
        else if (auto body = object.Find<FlatBody>()) Push(*body, at);
    }
}

void BombComponent::Push(FlatBody& body, Vec3 from) const {
    Vec2 way = body.Object().Position() - from;
    float distance = glm::length(way);
    // The push falls with distance: with the default values it is 4 times the mass at 1.6 and 8
    // times at 0.8. At distance 0 there is no direction, and the division would fail.
    if (distance > 0) body.Push(Vec3(way / distance, 0) * (ExplosionRadius / distance * ExplosionStrength * body.mass));
}

void BombController::OnCreated() {
    _creationEvents->Create.Add({this, [this](CandyGameObject& candy) {
                                     auto bomb = candy.Object().Find<BombComponent>();
                                     if (bomb) bomb->Explode.Add({this, [this] { _shaker->InvokeWithParameters(SHAKE_DURATION, SHAKE_AMPLITUDE); }});
                                 }});
}

REGISTER_TYPE(BombComponent)
REGISTER_TYPE(BombController)

}
