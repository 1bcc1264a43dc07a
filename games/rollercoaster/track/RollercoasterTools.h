#pragma once
#include "framework/kit/path/PathSystem.h"
#include "games/rollercoaster/track/IRollercoaster.h"

namespace Kelvex::Games::RollerCoaster {

/// A cross-section of the rail.
struct Square {
    Square(Vec3 botLeft, Vec3 botRight, Vec3 topLeft, Vec3 topRight, Frame basis)
        : BotLeft(botLeft), BotRight(botRight), TopRight(topRight), TopLeft(topLeft), Basis(basis) {}
    Vec3 BotLeft, BotRight, TopRight, TopLeft;
    Frame Basis;
    Vec3 Middle() const { return (BotLeft + BotRight + TopLeft + TopRight) * 0.25f; }
};

/// A section in its place in the world: where the car rides and where the rail runs.
class RollercoasterTools {
public:
    /// How the car's speed changes.
    enum class Pace { Falling, Steady, Gathering };

    /// `rotate` puts it on the other side of the square round which the track winds.
    RollercoasterTools(const IRollercoaster& section, bool rotate, float height, Pace pace, float entrySpeed, float exitSpeed);

    const std::vector<Vec3>& Path() const { return _path; }
    const std::vector<Vec3>& GetDollyPosition() const { return _dollyPos; }
    /// Across, up and ahead for each of those places.
    const std::vector<GamesFramework::Manager::CoordinateSystem>& GetLocalDollyBases() const { return _dollyBases; }
    std::vector<Square> GetSquares() const;

private:
    void Place(const IRollercoaster& section, bool rotate, float height);
    void GetListOfIndicies();
    int NextIndex(int from) const;
    std::vector<float> Speeds(Pace pace, float entrySpeed, float exitSpeed) const;
    void DollyPosition(const std::vector<float>& speeds);

    std::vector<Vec3> _path, _tangents;
    std::vector<Frame> _bases;
    /// The points with a cross-section.
    std::vector<int> _indices;
    std::vector<Vec3> _dollyPos;
    std::vector<GamesFramework::Manager::CoordinateSystem> _dollyBases;
};

}
