#pragma once
#include <memory>

#include "engine/describe/IChecked.h"
#include "games/shadowmaze/doors/Doorway.h"
#include "games/shadowmaze/maze/GrowingTreeMaze.h"

namespace Kelvex::Games::ShadowMaze {

/// Thinks up a maze between two rooms, new each time, and builds it of templates. A cell lies round its own place: (x, y) at
/// (x, 0, y) times its size.
class ShadowMazeGenerator : public Component, public IChecked {
public:
    Coordinate StartRoom, EndRoom;
    /// The season of this garden.
    Labyrinth::BiomeType BiomeType = Labyrinth::BiomeType::Summer;

    /// Whether this is the garden and not the castle.
    static bool IsLabyrinth();

    void GenerateSelectingNewest();
    void GenerateSelectingOldest();
    void GenerateSelectingRandom();
    /// Makes it stand in the scene, once it was generated.
    void Print();

    int RoomSize() const { return _roomSize; }
    int XSize() const { return _xSize; }
    int YSize() const { return _ySize; }
    float CellSize() const { return _cellSize; }

    /// None outside.
    MazeCell* GetMazeCell(int x, int y) const;
    MazeCell* GetMazeCell(Coordinate place) const { return GetMazeCell(place.X, place.Y); }
    MazeCell* GetMazeCell(Vec3 worldPosition) const;
    Vec3 GetWorldPosition(int x, int y) const;
    Vec3 GetWorldPosition(Coordinate place) const { return GetWorldPosition(place.X, place.Y); }
    /// As parts of the whole maze, from 0 to 1.
    Vec2 GetRelativePosition(Vec3 worldPosition) const;
    /// One can go there from the cell; doors open.
    bool IsOpen(Coordinate place, int direction) const;

    bool HasDoor(int x, int y, int direction) const { return bool(GetDoor({x, y}, direction)); }
    Ref<Doorway> GetDoor(Coordinate place, int direction) const;

    void OnCreated() override { _doors.resize(std::size_t(_xSize * _ySize)); }
    std::string FindFault() const override;

private:
    void Generate(const GrowingTreeMaze::Selector& selector);
    void CarveSpecialRooms();
    void CarveRoom(Coordinate origin, bool MazeCell::* isInRoom);
    void OpenSpecialRooms();

    /// None when there is one already.
    Ref<Doorway> PrintDoor(Coordinate place, int direction);
    void PrintCell(MazeCell& cell);
    /// How many it has.
    int PrintWalls(const MazeCell& cell, SceneObject& object);
    void PrintDoorAtJunction(MazeCell& cell);
    void PrintLabyrinthCornersAndDecorate(const std::vector<MazeCell*>& cells, const Labyrinth::BiomeSet* biomeSet);
    void InvokeLabyrinthWinterInvokers(bool isWinter);
    Ref<Doorway>& DoorSlot(Coordinate place, int direction) {
        return _doors.at(std::size_t(place.X * _ySize + place.Y)).at(std::size_t(direction));
    }

    int _xSize = 10, _ySize = 10;
    float _cellSize = 3;
    Ref<SceneObject> _cellTemplate;
    /// For the north, east, south and west side.
    std::vector<Ref<SceneObject>> _wallTemplates;
    Ref<Doorway> _doorTemplate;
    /// Where rooms may have their south-western cell. Two of these are taken.
    std::vector<Coordinate> _roomLocations;
    /// What stands in them; it is moved there.
    Ref<SceneObject> _startRoom, _exitRoom;
    int _roomSize = 2;

    std::unique_ptr<GrowingTreeMaze> _maze;
    std::vector<std::array<Ref<Doorway>, 4>> _doors;
    DESCRIBE(ShadowMazeGenerator, (Component), _xSize, _ySize, _cellSize, _cellTemplate, _wallTemplates, _doorTemplate, _roomLocations,
             _startRoom, _exitRoom, _roomSize)
};

}
