#pragma once
#include "engine/camera/Camera.h"
#include "engine/physics/Collider.h"
#include "games/zirizizuri/board/MatchSuggester.h"

namespace Kelvex::Games::ZirizIzuri {

/// The child's hand on the board. Two pieces change places by a tap on each, or by a drag from one to the other. Who
/// hesitates is shown a line that could be made.
class MatchGridCursor : public Component {
public:
    void EnableControl();
    void DisableControl();
    void OnFrame() override;

private:
    /// The cell under the pointer; none beside the board.
    std::optional<Cell> FindCell() const;
    void FollowPointer(bool down, bool up);
    void PointAt(Cell cell);
    void OnMouseDown();
    void OnMouseUp();
    void OnMouseHeld();
    /// Over another cell than the selected one, and near enough to change places.
    bool CanSwap() const { return _raw != _selectedCell && _raw == _clamped; }
    void Select(Cell cell);
    void Deselect();
    void Swap();
    void ShowHints();
    void UpdateDragHint();
    void HideDragHint();

    Ref<MatchGrid> Grid;
    Ref<Camera> PlayerCamera;
    /// Where the pointer touches the board.
    Ref<Collider> GridSurface;
    /// Mark the selected cell, and the one under the mouse.
    Ref<SceneObject> CursorSelected, CursorTarget;
    Ref<ZirizIzuri::MatchSuggester> MatchSuggester;
    /// How far apart two pieces may be, in cells.
    int DragRange = 1;
    bool DragNoDiagonals = false;
    /// Whether pieces change places as soon as the finger comes to another cell.
    bool DragEagerly = false;
    /// From the selected cell to the finger.
    Ref<Line> DragHint;
    float DragHintHeight = 1;
    /// Seconds of hesitation: with a piece selected, and with none.
    float DragSuggestionDelay = 5, IdleDelayHint = 5;

    /// Once a game.
    bool _shownFirstMatchHint = false;
    bool _enabled = false, _mouseDown = false, _selected = false, _suggested = false;
    /// In real seconds since the app started.
    double _enabledTime = 0, _selectionTime = 0;
    /// Under the pointer; the selected one; and the nearest to the pointer that is within reach.
    Cell _raw, _selectedCell, _clamped;
    DESCRIBE(MatchGridCursor, (Component), Grid, PlayerCamera, GridSurface, CursorSelected, CursorTarget, MatchSuggester, DragRange,
             DragNoDiagonals, DragEagerly, DragHint, DragHintHeight, DragSuggestionDelay, IdleDelayHint)
};

}
