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
    /// Where the car rides, and for each of those places the way ahead and the track's frame.
    const std::vector<Vec3>& GetDollyPosition() const { return DollyPos; }
    const std::vector<Vec3>& GetDollyTangents() const { return DollyTangents; }
    const std::vector<Frame>& GetDollyBases() const { return _dollyBases; }
    /// The same as across, up and ahead.
    std::vector<GamesFramework::Manager::CoordinateSystem> GetLocalDollyBases() const;

    /// The corners of a cross-section round its middle: lower left and right, upper left and right.
    static std::array<Vec3, 4> GetSetOfCorners(Vec3 across, Vec3 up);
    static std::array<Vec3, 4> GetTrackCorners(Vec3 point, const Frame& basis);
    /// The corners of all cross-sections.
    std::vector<Vec3> GetVector3List() const;
    /// Those between which the rail is drawn: every fourth, and the last.
    std::vector<Square> GetSquares() const;

private:
    void Place(const IRollercoaster& section, bool rotate, float height);
    void GetListOfIndicies();
    int NextIndex(int from) const;
    std::vector<float> Speeds(Pace pace, float entrySpeed, float exitSpeed) const;
    void DollyPosition(const std::vector<float>& speeds);

    std::vector<Vec3> _path, Tangents;
    std::vector<Frame> _bases;
    /// The points with a cross-section.
    std::vector<int> Indices;
    std::vector<Vec3> DollyPos, DollyTangents;
    std::vector<Frame> _dollyBases;
};

}
