#pragma once
#include "engine/describe/IChecked.h"
#include "games/zirizizuri/board/PossibleMatchDetector.h"

namespace Kelvex::Games::ZirizIzuri {

/// Pieces that come up equally often.
class GridObjectGroup : public Component, public IChecked {
public:
    /// Out of 100, together with the groups before it.
    int Rarity = 0;
    std::vector<Ref<MatchGridObject>> Templates;

    std::string FindFault() const override { return Templates.empty() ? "a group needs some Templates" : ""; }
    DESCRIBE(GridObjectGroup, (Component), Rarity, Templates)
};

/// Makes pieces, of any type that doesn't complete a line where it is to stand. Four types always suffice.
class MatchGridObjectSpawner : public Component, public IChecked {
public:
    MatchGridObject& SpawnObject(int x, int y) const;
    std::string FindFault() const override;

private:
    const GridObjectGroup& PickGroup() const;

    /// By rising `Rarity`.
    std::vector<Ref<GridObjectGroup>> ObjectGroups;
    Ref<ZirizIzuri::PossibleMatchDetector> PossibleMatchDetector;
    DESCRIBE(MatchGridObjectSpawner, (Component), ObjectGroups, PossibleMatchDetector)
};

}
