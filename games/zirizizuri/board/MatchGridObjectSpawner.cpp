/*
 * Draws a group by its share, then a template from it, until one completes no line in the given
 * cell, and copies that.
 */
#include "games/zirizizuri/board/MatchGridObjectSpawner.h"

namespace Kelvex::Games::ZirizIzuri {

std::string MatchGridObjectSpawner::FindFault() const {
    return ObjectGroups.empty() || ObjectGroups.back()->Rarity <= 0 ? "the last of the ObjectGroups needs a Rarity above 0" : "";
}

const GridObjectGroup& MatchGridObjectSpawner::PickGroup() const {
    while (true) {
        // With rarities of 60 and 100, a draw of 59 takes the first group and 60 the second. A
        // draw that no group exceeds is repeated.
        int drawn = Random::Int(0, 100);
        for (auto& group : ObjectGroups)
            if (group->Rarity > drawn) return *group;
    }
}

MatchGridObject& MatchGridObjectSpawner::SpawnObject(int x, int y) const {
    Ref<MatchGridObject> chosen;
    do chosen = RandomItem(PickGroup().Templates);
    while (PossibleMatchDetector->PlacementWillResultInMatch(*chosen, x, y).IsMatch);
    auto& piece = Copy(chosen);
    // The copy takes its template's name, which is shown where a piece has no localized one.
    piece.Object().SetName(chosen->Object().Name());
    return piece;
}

REGISTER_TYPE(GridObjectGroup)
REGISTER_TYPE(MatchGridObjectSpawner)

}
