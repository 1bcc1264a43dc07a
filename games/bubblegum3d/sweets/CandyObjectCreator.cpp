/*
 * Copies sweets from templates looked up by kind, and takes them away again. The destroyer hears
 * of new sweets through Create and listens to those that can be pressed, so a press and a fall
 * both end in DestroyCandy and are counted alike.
 */
#include "games/bubblegum3d/sweets/CandyObjectCreator.h"

#include "games/bubblegum3d/levels/CandyCollector.h"

namespace Kelvex::Games::Bubblegum3D {

void CandyObjectCreator::OnCreated() {
    // Of two templates of one kind, the later wins.
    for (auto& candy : _candyObjects) _dictionary[candy->CandyEnum] = candy;
}

CandyGameObject& CandyObjectCreator::Make(const CandyObject& candy, Vec2 at, float degrees) const {
    // Throws if no template has this kind.
    auto& original = _dictionary.at(CandyObjectEnum(candy.itemType));
    return Copy(original, Vec3(at, original->Object().Position().z), glm::angleAxis(glm::radians(degrees), Vec3(0, 0, 1)));
}

CandyGameObject& CandyObjectCreator::InstantiateCandyObjectFromWorldUnits(const CandyObject& candy, bool makeDestructible) {
    auto& made = Make(candy, {candy.x, candy.y}, float(candy.rotation));
    // Has to be there before Create is raised, as ListenToCandy looks for it then.
    if (makeDestructible) made.Object().Add<DestructibleOnClick>();
    Create(made);
    return made;
}

CandyGameObject& CandyObjectCreator::InstantiateCandyObjectFromFlash(const CandyObject& candy) {
    // A sweet at 200, 100 with a rotation of 1.5708 lands at 2, -1, turned by -90 degrees.
    auto& made = Make(candy, Vec2(candy.x, -candy.y) * PIXELS_TO_UNITS, -glm::degrees(float(candy.rotation)));
    Create(made);
    return made;
}

void CandyObjectDestroyer::OnCreated() { _candyObjectCreator->Create.Add({this, &CandyObjectDestroyer::ListenToCandy}); }

void CandyObjectDestroyer::ListenToCandy(CandyGameObject& candy) {
    if (auto press = candy.Object().Find<DestructibleOnClick>()) press->Destroy.Add({this, &CandyObjectDestroyer::DestroyCandy});
}

void CandyObjectDestroyer::DestroyCandy(SceneObject& candy) {
    // A sweet may be reported again before it is gone, and must count once.
    if (candy.IsDoomed()) return;
    _candyCollector->RememberDestroyedCandy(candy);
    Destroy(candy);
}

REGISTER_TYPE(CandyObjectCreator)
REGISTER_TYPE(CandyObjectDestroyer)

}
