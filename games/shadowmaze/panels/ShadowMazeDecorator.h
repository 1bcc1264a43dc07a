#pragma once
#include <set>

#include "engine/drawing/Renderer.h"
#include "games/shadowmaze/maze/Coordinate.h"

namespace Kelvex::Games::ShadowMaze {

class MazeCell;
class ShadowMazeGenerator;

/// A picture on a wall, and what gets its colour behind it.
struct HintIcon {
    Ref<SpriteRenderer> picture;
    Ref<Renderer> plate;
    void Show(const AssetRef<Sprite>& sprite, Colour colour) const;
    DESCRIBE(HintIcon, (), picture, plate)
};

/// A panel on a wall that shows its own picture, and that of the next panel on the way out.
class ShadowMazeHintPanel : public Component {
public:
    void SetPanelIndex(const std::vector<AssetRef<Sprite>>& icons, const std::vector<Colour>& colours, int index);

private:
    HintIcon _thisIcon, _nextIcon;
    DESCRIBE(ShadowMazeHintPanel, (Component), _thisIcon, _nextIcon)
};

/// Hangs pictures on the castle's walls. They count down to the exit, in another order each time; between them hang plain
/// things.
class ShadowMazeDecorator : public Component {
public:
    void DecorateMaze(Coordinate start, Coordinate end);
    void OnCreated() override;

private:
    /// Through all that can be reached, but for what lies behind the target.
    void Search(const MazeCell& root, Coordinate target);
    void PlacePanel(const MazeCell& cell);
    int& Depth(const MazeCell& cell);

    Ref<ShadowMazeGenerator> _maze;
    Ref<ShadowMazeHintPanel> _hintPanelTemplate;
    std::vector<Ref<SceneObject>> _dudPanelTemplates;
    std::vector<AssetRef<Sprite>> _hintIconSequence;
    /// At least as many.
    std::vector<Colour> _hintColourSequence;
    /// One in so many cells, counted from the exit.
    int _hintPanelFrequency = 4, _dudPanelFrequency = 3;

    /// How far each cell is from the exit, column by column.
    std::vector<int> _depths;
    std::set<Coordinate> _visited, _decorated;
    DESCRIBE(ShadowMazeDecorator, (Component), _maze, _hintPanelTemplate, _dudPanelTemplates, _hintIconSequence, _hintColourSequence,
             _hintPanelFrequency, _dudPanelFrequency)
};

}
