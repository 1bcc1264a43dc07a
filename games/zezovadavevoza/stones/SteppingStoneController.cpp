/*
 * Chooses stones, lays copies of them and keeps the list that tells which places are taken. Racers
 * on their own device let it choose, and hand the returned choice to the other devices, which lay
 * that very stone.
 */
#include "games/zezovadavevoza/stones/SteppingStoneController.h"

#include "engine/drawing/Renderer.h"
#include "engine/random/Random.h"

namespace Kelvex::Games::ZezovadaVevoza {

StoneChoice SteppingStoneController::Choose(bool fun) const { return {fun, Random::Int(0, int(Templates(fun).size())), 0}; }

SteppingStoneObject& SteppingStoneController::PlaceFirstStone(int playerIndex, Vec3 position) { return PlaceStone(playerIndex, position, Choose(false)); }

StoneChoice SteppingStoneController::PlaceStone(int playerIndex, Vec3 position) {
    // The check for an empty list comes first, as there would be no index to draw from it.
    auto choice = Choose(!funStones.empty() && Random::Float() < _funStoneChance);
    choice.rotation = Random::Float(0, 360);
    PlaceStone(playerIndex, position, choice);
    return choice;
}

SteppingStoneObject& SteppingStoneController::PlaceStone(int playerIndex, Vec3 position, const StoneChoice& choice) {
    auto& original = Templates(choice.funStone).at(std::size_t(choice.stoneIndex))->Object();
    // The original's own offset is added, so a stone may lie higher or lower than the place asked
    // for.
    auto& object = Copy(original, position + original.LocalPosition(), Quat(1, 0, 0, 0));
    if (!choice.funStone) object.Find<Renderer>()->OwnMaterial().Set("_Tint", _playerStoneColours.at(std::size_t(playerIndex)));
    auto stone = object.Find<SteppingStoneObject>();
    stone->Rise(choice.rotation);
    Stones.push_back(stone);
    return *stone;
}

void SteppingStoneController::RemoveStone(const Ref<SteppingStoneObject>& stone) {
    if (!stone) return;
    // Taken off the list first, so that IsFree does not ask a destroyed stone where it lies.
    std::erase(Stones, stone);
    Destroy(stone->Object());
}

bool SteppingStoneController::Has(const StoneChoice& choice) const {
    return choice.stoneIndex >= 0 && choice.stoneIndex < int(Templates(choice.funStone).size());
}

bool SteppingStoneController::IsFree(Vec3 position, float radius) const {
    // Where they lie in the end: most of what is near is still coming up.
    return std::none_of(Stones.begin(), Stones.end(), [&](auto& stone) {
        Vec3 way = stone->EndPosition() - position;
        // Two stones of radius 0.4 need 0.8 between their centres; height does not count.
        return glm::length(Vec2(way.x, way.z)) < 2 * radius;
    });
}

REGISTER_TYPE(SteppingStoneController)

}
