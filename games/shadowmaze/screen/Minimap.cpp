/*
 * Paints visited cells into a picture in memory and sends it to the texture at most once a frame.
 * OnCreated makes both and must run before a cell is visited. OnFrame notices when the child
 * enters another cell, while VisitRoom may add a whole room from outside.
 */
#include "games/shadowmaze/screen/Minimap.h"

#include "games/shadowmaze/maze/ShadowMazeGenerator.h"
#include "games/shadowmaze/walking/FirstPersonAvatar.h"

namespace Kelvex::Games::ShadowMaze {

void Minimap::OnCreated() {
    Int2 size = Int2(_maze->XSize(), _maze->YSize()) * _cellSize;
    _picture = Picture(size, _baseColour);
    _minimap = Texture::Make(_picture, false);
    _minimap->SetFilter(TextureFilter::Point);
    _target->texture = _minimap;
}

void Minimap::VisitRoom(Coordinate origin, int size) {
    for (int x = 0; x < size; ++x)
        for (int y = 0; y < size; ++y) VisitCell(*_maze->GetMazeCell(origin + Coordinate{x, y}));
}

void Minimap::VisitCell(const MazeCell& cell) {
    using namespace MazeDirection;
    // A set, so a cell that is visited again is painted again but counted once.
    _visitedCells.insert(&cell);
    int last = _cellSize - 1;
    for (int i = 0; i <= last; ++i)
        for (int j = 0; j <= last; ++j) {
            // Walls take the outermost pixels inside the cell. With 8 pixels, a west wall fills
            // column 0 and a north wall row 7; cell (2, 3) begins at pixel (16, 24).
            bool isWall = (i == 0 && cell.HasWall(WEST)) || (i == last && cell.HasWall(EAST)) || (j == 0 && cell.HasWall(SOUTH)) ||
                          (j == last && cell.HasWall(NORTH));
            _picture.Set(cell.Position.X * _cellSize + i, cell.Position.Y * _cellSize + j, isWall ? _wallColour : _floorColour);
        }
    _hasNews = true;
}

void Minimap::OnFrame() {
    Vec3 avatar = _avatar->Object().Position();
    auto* cell = _maze->GetMazeCell(avatar);
    // Outside the maze the last cell is kept, so coming back into the same one paints nothing.
    if (cell && cell != std::exchange(_playerPosition, cell)) VisitCell(*cell);
    if (std::exchange(_hasNews, false)) _minimap->Upload({0, 0}, _picture);
    PlaceMarker(avatar);
}

void Minimap::PlaceMarker(Vec3 avatar) {
    Vec2 place = _maze->GetRelativePosition(avatar);
    // Both anchors are the same point, given as parts of the map, so the marker fits a map of any
    // size.
    _playerMarker->SetAnchors(place, place);
    _playerMarker->Object().SetLocalEuler({0, 0, -_avatar->Object().Euler().y});
}

REGISTER_TYPE(Minimap)

}
