#pragma once
#include "engine/drawing/Renderer.h"
#include "games/rollercoaster/track/RollercoasterGenerator.h"

namespace Kelvex::Games::RollerCoaster {

/// Builds a new track for every game: a run-up, a long fall, ten sections by chance, and the end.
class RoadBuilder : public Component {
public:
    using Type = RollercoasterType;
    /// Once.
    void BuildRoad();
    const std::vector<Vec3>& GetDollyPos() const { return _dollyPos; }
    const std::vector<GamesFramework::Manager::CoordinateSystem>& GetDollyBases() const { return _dollyBases; }

private:
    /// The beam between two cross-sections.
    struct Box {
        using Place = Vec3 Square::*;
        struct Corner {
            const Square* square;
            Place place;
        };
        using Triangles = std::array<std::array<Corner, 3>, 8>;

        const Square &BackSquare, &FrontSquare;
        float GetLength() const { return glm::length(FrontSquare.Middle() - BackSquare.Middle()); }
        /// Two for each side: the upper one, the left one, the lower one, the right one.
        Triangles GetTraingles() const;
    };
    /// Shows a section, and with `corner` the link that follows it.
    void BuildRoad(const RollercoasterTools& rollercoaster, bool corner, bool rotated, float height);
    void Collect(const RollercoasterTools& rollercoaster);
    void AddBox(MeshData& data, const Box& box) const;
    /// Painted across the upper side.
    void AddStripes(MeshData& data, const Box& box) const;

    AssetRef<Material> _rollercoasterMaterial;
    Colour top, sides, stripes;
    /// The first sections, where they are not left to chance.
    std::vector<RollercoasterType> sections;
    RollercoasterGenerator _rollerCoasterGen;
    std::vector<Vec3> _dollyPos;
    std::vector<GamesFramework::Manager::CoordinateSystem> _dollyBases;
    DESCRIBE(RoadBuilder, (Component), _rollercoasterMaterial, top, sides, stripes, sections)
};

}
