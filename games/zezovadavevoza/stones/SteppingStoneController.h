#pragma once
#include "games/zezovadavevoza/stones/SteppingStoneObject.h"

namespace Kelvex::Games::ZezovadaVevoza {

/// Which stone it is. Whoever hops chooses it, and all others get the same one.
struct StoneChoice {
    bool funStone = false;
    int stoneIndex = 0;
    /// In degrees.
    float rotation = 0;
};

/// Lays a stone wherever somebody is about to hop: one in the player's colour, or now and then something else, such as a
/// turtle.
class SteppingStoneController : public Component {
public:
    /// All there are, in their order.
    std::vector<Ref<SteppingStoneObject>> Stones;

    /// The one to start from.
    SteppingStoneObject& PlaceFirstStone(int playerIndex, Vec3 position);
    StoneChoice PlaceStone(int playerIndex, Vec3 position);
    SteppingStoneObject& PlaceStone(int playerIndex, Vec3 position, const StoneChoice& choice);
    void RemoveStone(const Ref<SteppingStoneObject>& stone);

    bool Has(const StoneChoice& choice) const;
    /// Whether a stone of that radius could lie there.
    bool IsFree(Vec3 position, float radius) const;

private:
    StoneChoice Choose(bool fun) const;
    const std::vector<Ref<SteppingStoneObject>>& Templates(bool fun) const { return fun ? funStones : stones; }

    std::vector<Ref<SteppingStoneObject>> stones, funStones;
    /// From 0 to 1.
    float _funStoneChance = 0;
    std::vector<Colour> _playerStoneColours;
    DESCRIBE(SteppingStoneController, (Component), stones, funStones, _funStoneChance, _playerStoneColours)
};

}
