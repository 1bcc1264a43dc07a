/*
 * Follows one throw from the moment a pooled ball is switched on until it is switched off again.
 * OnEnabled clears what the last throw left behind, and the physics hooks then lead to Basket or
 * Land. A toaster that reaches neither is ended by Despawn. All three go through Remove, whose
 * routine pops the ball and gives it back to the pool by making it inactive. The flags see to it
 * that a throw is judged and removed once, however often it touches something.
 */
#include "games/basketball/shooting/BallRemove.h"

#include "engine/animation/Animate.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/basketball/court/BlobShadow.h"
#include "games/basketball/score/BasketballAudio.h"
#include "games/basketball/score/ScoreBasketball.h"
#include "games/basketball/shooting/ObjectPoolBasketball.h"
#include "games/basketball/shooting/Shooter.h"

namespace Kelvex::Games::Basketball {

namespace {

constexpr Vec3 BelowBall{0, -0.3f, 0};

}

void BallRemove::OnCreated() {
    auto& world = World::Now();
    audio = world.Find<BasketballAudio>();
    shooter = world.Find<Shooter>();
    score = world.Find<ScoreBasketball>();
    objPooler = world.Find<ObjectPoolBasketball>();
    rb = Object().Find<RigidBody>();
}

void BallRemove::OnEnabled() {
    // It is only being made.
    if (!objPooler->HasPooled()) return;
    // None is left when all shadows are in use; the ball then flies without one.
    shadow = objPooler->GetPooledObject(ObjectPoolBasketball::Shadows);
    if (shadow) {
        shadow->Find<BlobShadow>()->SetTarget(Object());
        shadow->SetActive(true);
    }
    // Undoes what Removal did to the ball: swollen, hidden and its body no longer Free.
    Object().SetLocalScale(1);
    mesh->SetOn(true);
    dusts.clear();
    hasScored = firstTrigger = isRunning = hasFallen = hasBackboard = hasNet = isUpdatingLocation = false;
    _flown = 0;
    rb->kind = BodyKind::Free;
    if (isToaster) {
        rb->Twist(-3.0f * Object().Up() - 3.0f * Object().Forward());
        _despawn = StartRoutine(*this, Despawn());
    }
    fire->SetActive(score->IsStreaking());
}

void BallRemove::OnFixedStep() {
    float rise = rb->Velocity().y;
    rb->gravity = rise < 0 ? fallMultiplier : rise > 0 ? throwMultiplier : 1;
    // Only a fall faster than 3 arms the bounce sound, so a ball that merely rolls or trembles on
    // the ground stays quiet.
    if (rise < -3) hasFallen = true;
    _flown += Time::Step();
    // A ball caught somewhere for over 6 seconds counts as landed, or no next ball would come.
    // Toasters have their own limit in Despawn.
    if (!hasScored && !isToaster && _flown > LongestFlight) Land();
}

// Judging

bool BallRemove::Swish() {
    // The exchange returns the old value, so only the first touch of the net gets past this line.
    if (std::exchange(hasNet, true)) return false;
    audio->PlayAudio("NetSwish");
    return true;
}

void BallRemove::OnTriggerBegin(Contact& contact) {
    auto& tag = contact.other->Object().Tag();
    if (tag == "Internal") {
        firstTrigger = true;
        Swish();
    } else if (tag == "External") {
        // Swish is only true here if the ball met the outer trigger before the inner one; that
        // puts out its fire. A basket needs the inner trigger first.
        if (Swish()) fire->SetActive(false);
        if (firstTrigger && !hasScored) Basket();
    }
}

void BallRemove::OnContactBegin(Contact& contact) {
    auto& tag = contact.other->Object().Tag();
    if (tag == "Ground") {
        MakeDust();
        if (std::exchange(hasFallen, false)) audio->PlayAudio("BallBounce" + std::to_string(Random::Int(1, 4)));
        Land();
    } else if (tag == "Virav - Net Target" && !std::exchange(hasBackboard, true)) {
        audio->PlayAudio("Backboard");
    }
}

void BallRemove::Basket() {
    // A next ball may already be on its way from an earlier landing; it is stopped because the
    // player is about to move.
    shooter->StopBringingBall();
    hasScored = true;
    if (!std::exchange(isUpdatingLocation, true)) shooter->MoveOn();
    // The streak goes first, as UpdateScore multiplies by it.
    score->UpdateStreak(true);
    score->UpdateScore(ballPoints);
    Remove();
}

void BallRemove::Land() {
    fire->SetActive(false);
    Remove();
    shooter->BringBall();
    _despawn.Stop();
    // A ball that has scored still reaches the ground and brings the next one, but must not count
    // as a miss. The same holds for its second bounce.
    if (std::exchange(hasScored, true)) return;
    score->UpdateStreak(false);
    score->MissShot();
}

void BallRemove::MakeDust() {
    auto dust = objPooler->GetPooledObject(ObjectPoolBasketball::Dust);
    if (!dust) return;
    dust->SetPosition(Object().Position() + BelowBall);
    dust->SetActive(true);
    dusts.push_back(dust);
}

Routine BallRemove::Despawn() {
    co_await Seconds(toasterDespawnTime);
    if (isRunning) co_return;
    hasScored = true;
    // Counts as a basket worth no points. The count thus goes from 10 to 11, and the shooter's
    // tenth-basket rule no longer asks for a toaster.
    score->UpdateScore(0);
    if (!std::exchange(isUpdatingLocation, true)) shooter->MoveOn();
    Remove();
}

// Removal

void BallRemove::Remove() {
    if (!std::exchange(isRunning, true)) StartRoutine(*this, Removal());
}

// Takes 2.8 seconds in all, with the pop after 1.8.
Routine BallRemove::Removal() {
    co_await Seconds(1);
    audio->PlayAudio("BalloonInflation");
    co_await Seconds(0.5f);
    if (!isToaster) Animate::Scale(Object(), Object().LocalScale() * 1.5f, 0.3f, {.easing = Easing::InOutSine});
    co_await Seconds(0.3f);
    mesh->SetOn(false);
    if (shadow) shadow->SetActive(false);
    rb->kind = BodyKind::Moved;
    auto pop = objPooler->GetPooledObject(ObjectPoolBasketball::Pops);
    if (pop) pop->SetPosition(Object().Position() + BelowBall);
    audio->PlayAudio("BalloonPop");
    if (pop) pop->SetActive(true);
    co_await Seconds(0.5f);
    for (auto& dust : dusts) dust->SetActive(false);
    co_await Seconds(0.5f);
    if (pop) pop->SetActive(false);
    isRunning = false;
    // Comes last, because an inactive ball is free and may be thrown again at once.
    Object().SetActive(false);
}

REGISTER_TYPE(BallRemove)

}
