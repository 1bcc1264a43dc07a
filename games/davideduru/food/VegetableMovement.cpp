/*
 * Flies a thrown thing from origin to target, shows it smashed, and gives it back to its pool.
 * Initialize resets the state of the last flight, since pooled objects are used again; OnFrame
 * then moves it until Land, which reports a lost vegetable to the game and starts Despawn.
 */
#include "games/davideduru/food/VegetableMovement.h"

#include "games/davideduru/LlamaDashGame.h"

namespace Kelvex::Games::DavidEduru {

std::string VegetableMovement::FindFault() const {
    // One random index serves both lists, so they must be equally long, and not empty for there to
    // be anything to pick.
    auto fits = [](auto& whole, auto& smashed) { return !whole.empty() && whole.size() == smashed.size(); };
    if (fits(normalSprites, smashedSprites) && fits(garbageSprites, smashedGarbageSprites)) return "";
    return "it needs normalSprites and garbageSprites, and a smashed one for each";
}

void VegetableMovement::OnCreated() {
    gameManager = World::Now().Find<LlamaDashGame>();
    if (auto owner = World::Now().Find(poolName)) pool = owner->Find<ObjectsPool>();
    faceSwap = World::Now().Find<FaceSwap>();
    if (spotTemplate) spot = &Copy(*spotTemplate, Object().Parent().Get());
}

void VegetableMovement::OnDisabled() {
    // The spot is an object of its own, so it must be hidden here when the pool takes a vegetable
    // back in mid-flight.
    if (spot) spot->SetActive(false);
}

void VegetableMovement::Initialize(Vec3 from, Vec3 to, bool garbage) {
    origin = from;
    target = to;
    isGarbage = garbage;
    seconds = Random::Float(secondsLimit.x, secondsLimit.y);
    curveOffset = Random::Float(curveMultipliers.x, curveMultipliers.y);
    auto& sprites = isGarbage ? garbageSprites : normalSprites;
    spriteIndex = Random::Int(0, int(sprites.size()));
    renderer->sprite = sprites.at(std::size_t(spriteIndex));
    renderer->drawOrder = ordersInLayer[0];
    Object().SetRotation(Quat(1, 0, 0, 0));
    animator->SetTrigger("Initialize");
    Object().SetPosition(origin);
    elapsedTime = 0;
    targetReached = false;
    rotationDirection = Random::Float() < 0.5f ? -1 : 1;
    audioSource->PlayOneShot(fallSound);
    if (!spot) return;
    spot->SetPosition({target.x, spot->Position().y, target.z});
    spot->SetActive(true);
}

void VegetableMovement::OnFrame() {
    if (targetReached) return;
    elapsedTime += Time::Step();
    float alpha = elapsedTime / seconds;
    // The share is capped so that a long frame cannot carry it past the target: 2.1 seconds into a
    // flight of 2 gives 1.05, which counts as 1. The curve's height is added on top of the
    // straight line.
    Object().SetPosition(glm::mix(origin, target, std::min(alpha, 1.0f)) +
                         Vec3(0, curve.At(alpha) * curveOffset, 0));
    if (alpha >= 0.5f) renderer->drawOrder = ordersInLayer[1];
    Object().Turn({0, 0, rotationSpeed * rotationDirection * Time::Step()});
    if (alpha >= 1) Land();
}

void VegetableMovement::Land() {
    targetReached = true;
    if (spot) spot->SetActive(false);
    audioSource->PlayOneShot(isGarbage ? garbageSmashSound : smashSound);
    animator->SetTrigger("Fadeout");
    renderer->sprite = (isGarbage ? smashedGarbageSprites : smashedSprites).at(std::size_t(spriteIndex));
    // A tin that lands unharmed by the llama costs nothing; only a vegetable speeds up the timer.
    if (!isGarbage) {
        faceSwap->ShowExpresion(Expresions::Sad, 1, true, Expresions::Neutral);
        gameManager->OnLostVegetable();
    }
    Object().SetRotation(Quat(1, 0, 0, 0));
    StartRoutine(*this, Despawn());
}

Routine VegetableMovement::Despawn() {
    // Must be set before the game is asked, or this one would still count as in the air and the
    // round could not end with it.
    Despawning = true;
    gameManager->AskQuestionIfTimerRanOutAndNoVegetablesInTheAir();
    co_await Seconds(despawnTime);
    // Without a pool, or if the pool does not know it, the object is destroyed instead.
    if (!pool || !pool->Insert(Object())) Destroy(Object());
}

REGISTER_TYPE(VegetableMovement)

}
