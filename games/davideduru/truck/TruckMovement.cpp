/*
 * Drives the truck across and throws its load at random moments. SetPosition starts each pass with
 * a new speed, load and overdue interval; after that FixedTick moves it and LaunchVegetables
 * decides when to throw. Initialize must come first, since it finds the controller and the face
 * that the other methods use.
 */
#include "games/davideduru/truck/TruckMovement.h"

#include "games/davideduru/LlamaDashGame.h"
#include "games/davideduru/food/VegetableMovement.h"

namespace Kelvex::Games::DavidEduru {

void TruckMovement::Initialize(LlamaDashGame& game) {
    gameManager = &game;
    controller = Object().Find<Controller2D>();
    faceSwap = World::Now().Find<FaceSwap>();
    SetPosition(Object().Position(), 1);
    lastAudioSource = 0;
}

void TruckMovement::SetPosition(Vec3 position, float towards) {
    Object().SetPosition(position);
    speed = Random::Float(speedLimit.x, speedLimit.y);
    direction = towards;
    // The upper end is left out: with 5 the load is 1 to 4.
    numVegetables = Random::Int(1, maxNumVegetables);
    // A full interval to begin with, so the first chance comes as soon as the truck is in the
    // zone.
    elapsedTime = minSecondsBetweenLaunches;
    // It turns round as a whole, so the box's front side changes.
    Vec3 box = truckBox->LocalPosition();
    // Taking abs first keeps the side right however often the direction changes: 2 or -2 becomes
    // -2 for direction -1.
    truckBox->SetLocalPosition({box.x, box.y, std::abs(box.z) * direction});
    pityLaunchAfterElapsedIntervals = Random::Int(1, 5);
    elapsedIntervals = 0;
    launchedAtLeastOnce = false;
}

void TruckMovement::FixedTick() {
    controller->Move(direction * speed);
    if (motor) motor->SetActive(true);
}

void TruckMovement::Stop() {
    controller->Stop();
    if (motor) motor->SetActive(false);
}

void TruckMovement::Finish() { SetPosition(Object().Position(), 1); }

void TruckMovement::LaunchVegetables() {
    auto zone = launchZone->WorldBounds();
    float x = Object().Position().x;
    if (numVegetables <= 0 || x <= zone.Min().x || x >= zone.Max().x) return;
    // Time counts only inside the zone and while something is left to throw.
    elapsedTime += Time::Step();
    if (elapsedTime < minSecondsBetweenLaunches) return;
    elapsedTime = 0;
    ++elapsedIntervals;
    // If 3 was drawn and the first two chances fail, the third interval throws for certain. With
    // intervals of 0.5 that is about a second after entering.
    bool isOverdue = !launchedAtLeastOnce && elapsedIntervals == pityLaunchAfterElapsedIntervals;
    if (Random::Float() <= launchPorbability || isOverdue) Launch();
}

void TruckMovement::Launch() {
    launchedAtLeastOnce = true;
    animator->SetTrigger("Launch");
    SpawnVegetable();
    faceSwap->ShowExpresion(Expresions::Excited, 1, true, Expresions::Neutral);
    PlayThrowAwaySound();
}

void TruckMovement::SpawnVegetable() {
    auto item = vegetablesPool->Extract();
    if (!item) return;
    Vec3 min = groundArea->WorldBounds().Min(), max = groundArea->WorldBounds().Max();
    // Anywhere along the ground's width, but at its lowest height and nearest depth.
    Vec3 target(Random::Float(min.x, max.x), min.y, min.z);
    item->Find<VegetableMovement>()->Initialize(truckBox->Position(), target,
                                                gameManager->GetIfLauchShouldBeGarbage());
    // Counted only once something has really been taken from the pool.
    --numVegetables;
}

void TruckMovement::PlayThrowAwaySound() {
    if (throwVegAudioSources.empty()) return;
    throwVegAudioSources[std::size_t(lastAudioSource)]->Play();
    lastAudioSource = (lastAudioSource + 1) % int(throwVegAudioSources.size());
}

REGISTER_TYPE(TruckMovement)

}
