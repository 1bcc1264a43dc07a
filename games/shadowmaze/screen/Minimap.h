/*
 * Declares the map, which keeps its pixels in memory beside the texture that is shown, and
 * remembers the visited cells by their addresses.
 */
#pragma once
#include <set>

#include "engine/ui/Image.h"
#include "games/shadowmaze/maze/Coordinate.h"

namespace Games::ShadowMaze::Controllers {
// This one lives outside Kelvex, so the field below needs the leading colons; without them the
// search for the name would stop at Kelvex::Games.
class FirstPersonAvatar;
}

namespace Kelvex::Games::ShadowMaze {

class MazeCell;
class ShadowMazeGenerator;

/// A map of those cells where the child has been.
class Minimap : public Component {
public:
    // The origin is the corner with the lowest x and y, and the whole square must lie inside the
    // maze.
    void VisitRoom(Coordinate origin, int size);
    void VisitCell(const MazeCell& cell);
    int VisitedCellCount() const { return int(_visitedCells.size()); }

    void OnCreated() override;
    void OnFrame() override;

private:
    void PlaceMarker(Vec3 avatar);

    Ref<ShadowMazeGenerator> _maze;
    Ref<::Games::ShadowMaze::Controllers::FirstPersonAvatar> _avatar;
    Ref<RawImage> _target;
    /// In pixels.
    int _cellSize = 8;
    Colour _baseColour{0, 0, 0, 0}, _floorColour{1, 1, 1, 1}, _wallColour{0, 0, 1, 1};
    Ref<Rectangle> _playerMarker;

    std::shared_ptr<Texture> _minimap;
    Picture _picture;
    /// It shows more than the texture has by now.
    bool _hasNews = false;
    // The cell that was entered last; it is only compared, to notice a change.
    const MazeCell* _playerPosition = nullptr;
    std::set<const MazeCell*> _visitedCells;
    DESCRIBE(Minimap, (Component), _maze, _avatar, _target, _cellSize, _baseColour, _floorColour, _wallColour, _playerMarker)
};

}
