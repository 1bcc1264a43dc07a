#pragma once
#include <map>
#include <set>

#include "engine/camera/Camera.h"
#include "engine/drawing/DrawGroup.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

class MazeCell;
class ShadowMazeGenerator;

/// Draws only those cells that can be seen from where the child stands, a tenth of them. All that hides with its cell has a
/// `DrawGroup`: colliders stay. Doors are higher than walls, so near ones are always there.
class SeenCells : public Component {
public:
    /// Once the maze stands.
    static constexpr int order = 900;

    const std::set<const MazeCell*>& Now() const { return _seen; }
    void OnStarted() override;
    void OnLateFrame() override;

private:
    /// What can be seen from one point, between two directions; clockwise from the first.
    struct View {
        Vec2 eye{0}, left{0}, right{0};
    };
    /// Through the open sides of a cell and on, but not back.
    void LookThrough(const MazeCell& cell, const View& view, int cameFrom);
    void LookAround(const MazeCell& cell, Vec2 eye);

    bool FacesInwards(const SceneObject& thing, Vec3 eye) const;
    void ShowDoors(Vec3 eye);

    Ref<ShadowMazeGenerator> _maze;
    Ref<Camera> _camera;
    /// In metres.
    float _nearDoors = 9;

    std::map<const MazeCell*, std::vector<Ref<DrawGroup>>> _groups;
    std::vector<Ref<DrawGroup>> _doors;
    std::set<const MazeCell*> _seen;
    DESCRIBE(SeenCells, (Component), _maze, _camera, _nearDoors)
};

}
