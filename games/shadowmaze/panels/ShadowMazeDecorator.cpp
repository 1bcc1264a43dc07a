/*
 * Searches the maze from the exit towards the start and hangs panels by depth, so that their
 * numbers fall on the way out. OnCreated must come first: it shuffles pictures and colours and
 * makes room for the depths. Search writes a cell's depth before it goes deeper, and PlacePanel
 * reads it to choose between a hint, a plain thing and nothing.
 */
#include "games/shadowmaze/panels/ShadowMazeDecorator.h"

#include "core/collections/RandomExtension.h"
#include "engine/maths/Rotation.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"

namespace Kelvex::Games::ShadowMaze {

using namespace GamesFramework::Utils::RandomExtension;

void ShadowMazeHintPanel::SetPanelIndex(const std::vector<AssetRef<Sprite>>& icons, const std::vector<Colour>& colours, int index) {
    // A negative index turns into a huge number here, so it is refused like one past the end.
    if (std::size_t(index) >= icons.size()) return;
    auto show = [&](const HintIcon& icon, int i) { icon.Show(icons[std::size_t(i)], colours.at(std::size_t(i))); };
    show(_thisIcon, index);
    if (index > 0) return show(_nextIcon, index - 1);
    _nextIcon.picture->SetOn(false);
    _nextIcon.plate->SetOn(false);
}

void HintIcon::Show(const AssetRef<Sprite>& sprite, Colour colour) const {
    picture->sprite = sprite;
    plate->OwnMaterial().Set("_PaintColor", colour);
}

REGISTER_TYPE(HintIcon)
REGISTER_TYPE(ShadowMazeHintPanel)

void ShadowMazeDecorator::OnCreated() {
    Shuffle(_hintIconSequence);
    Shuffle(_hintColourSequence);
    _depths.resize(std::size_t(_maze->XSize() * _maze->YSize()));
}

int& ShadowMazeDecorator::Depth(const MazeCell& cell) {
    return _depths.at(std::size_t(cell.Position.X * _maze->YSize() + cell.Position.Y));
}

void ShadowMazeDecorator::DecorateMaze(Coordinate start, Coordinate end) {
    _visited.clear();
    _decorated.clear();
    Search(*_maze->GetMazeCell(end), start);
}

void ShadowMazeDecorator::Search(const MazeCell& root, Coordinate target) {
    // Left before it is marked as visited, so the target can be reached again from another side.
    if (root.Position == target) return;
    _visited.insert(root.Position);
    for (int side = 0; side < 4; ++side) {
        if (root.HasWall(side)) continue;
        // Not checked for null: a side without a wall must lead to a cell inside the maze.
        auto& next = *_maze->GetMazeCell(root.Position.Neighbour(side));
        if (_visited.contains(next.Position)) continue;
        Depth(next) = Depth(root) + 1;
        Search(next, target);
        // The target is reached from several sides; one panel is enough for it.
        if (_decorated.insert(next.Position).second) PlacePanel(next);
    }
}

/// On the first wall that there is.
void ShadowMazeDecorator::PlacePanel(const MazeCell& cell) {
    int side = int(std::ranges::find(cell.Walls, true) - cell.Walls.begin()), depth = Depth(cell);
    if (side == 4) return;
    auto hang = [&](const SceneObject& panel) -> SceneObject& {
        return Copy(panel, _maze->GetWorldPosition(cell.Position), FromEuler({0, 90 * float(side), 0}));
    };
    // With 4 and 3 as frequencies, depth 8 gives hint 2, which also shows picture 1, and depth 6
    // gives a plain thing. Depth 12 fits both; the hint goes first if there are at least four
    // pictures.
    int index = depth / _hintPanelFrequency;
    if (depth % _hintPanelFrequency == 0 && std::size_t(index) < _hintIconSequence.size())
        hang(_hintPanelTemplate->Object()).Find<ShadowMazeHintPanel>()->SetPanelIndex(_hintIconSequence, _hintColourSequence, index);
    else if (depth % _dudPanelFrequency == 0 && !_dudPanelTemplates.empty()) hang(*RandomItem(_dudPanelTemplates));
}

REGISTER_TYPE(ShadowMazeDecorator)

}
