/*
 * Turns the pointer into selections and swaps, frame by frame. A ray finds the cell, which is
 * stored both raw and clamped to the reach of the selection; then a press, a release or a hold
 * selects, deselects or swaps. Hints run on real time, one for a child who hasn't selected
 * anything yet and one for each selection. While the pointer is beside the board, the selection
 * stays as it is.
 */
#include "games/zirizizuri/board/MatchGridCursor.h"

#include "core/build/MobilePlatformDetector.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "games/zirizizuri/board/BoardLine.h"
#include "games/zirizizuri/board/MatchGrid.h"

namespace Kelvex::Games::ZirizIzuri {

void MatchGridCursor::EnableControl() {
    _enabled = true;
    _enabledTime = Time::RealSeconds();
    CursorTarget->SetActive(!Utils::MobilePlatformDetector::IsMobilePlatform());
    CursorSelected->SetActive(false);
    _raw = {};
}

void MatchGridCursor::DisableControl() {
    _enabled = _mouseDown = _selected = false;
    CursorTarget->SetActive(false);
    CursorSelected->SetActive(false);
}

void MatchGridCursor::OnFrame() {
    if (!MayPlay()) return;
    bool down = Input::ButtonWentDown(0) && Pointers::BeganInScene();
    bool up = Input::ButtonWentUp(0) && Pointers::BeganInScene();
    // Only a press that began in the scene sets this, and it lasts until the button is up or an
    // eager swap has used it.
    _mouseDown = down || (_mouseDown && Input::ButtonIsDown(0));
    if (_enabled) FollowPointer(down, up);
    // Asked again, because a swap in the step before calls the game, and control may have been
    // taken away by then.
    if (_enabled) ShowHints();
    if (DragHint) UpdateDragHint();
}

std::optional<Cell> MatchGridCursor::FindCell() const {
    auto ray = PlayerCamera->RayThrough(Input::PointerPosition());
    std::array<Hit, 8> found;
    int count = Solid::RayAll(ray.from, ray.along, 100, found, {.triggers = true});
    // The ray may pass through other colliders too, so only a hit on the board's own surface
    // counts.
    for (auto& hit : std::span(found).first(std::size_t(count)))
        if (hit.collider == GridSurface) return Cell{Grid->GridX(hit.point), Grid->GridY(hit.point)};
    return {};
}

void MatchGridCursor::FollowPointer(bool down, bool up) {
    auto cell = FindCell();
    if (!cell) return;
    PointAt(*cell);
    if (down) OnMouseDown();
    else if (up) OnMouseUp();
    else OnMouseHeld();
}

void MatchGridCursor::PointAt(Cell cell) {
    _raw = _clamped = cell;
    if (!_selected) return;
    auto [x, y] = _selectedCell;
    // With (1, 1) selected and a range of 1, a pointer at (3, 1) is clamped to (2, 1). The two
    // differ, so CanSwap says no.
    _clamped = {std::clamp(cell.X, x - DragRange, x + DragRange), std::clamp(cell.Y, y - DragRange, y + DragRange)};
    // Diagonals fall back to the selected column: from (1, 1), a pointer at (2, 2) gives (1, 2),
    // which again differs from the raw cell.
    if (DragNoDiagonals && _clamped.X != x && _clamped.Y != y) _clamped.X = x;
    CursorSelected->SetActive(true);
}

void MatchGridCursor::OnMouseDown() {
    if (!_selected) Select(_raw);
    else if (_raw == _selectedCell) Deselect();
    else if (CanSwap()) Swap();
    else Select(_raw);
}

void MatchGridCursor::OnMouseUp() {
    // Ends a drag. The release of a tap does nothing here, since the pointer is still over the
    // selected cell or the swap has already cleared the selection.
    if (_selected && CanSwap()) Swap();
}

void MatchGridCursor::OnMouseHeld() {
    if (DragEagerly && _mouseDown && _selected && CanSwap()) {
        Swap();
        // One press makes one eager swap; the next needs a new press.
        _mouseDown = false;
        return;
    }
    CursorTarget->SetLocalPosition(Grid->LocalPosition(_raw.X, _raw.Y));
}

void MatchGridCursor::Select(Cell cell) {
    _selected = true;
    _selectionTime = Time::RealSeconds();
    _selectedCell = cell;
    CursorSelected->SetLocalPosition(Grid->LocalPosition(cell.X, cell.Y));
    CursorSelected->SetActive(true);
    // Whoever has selected a piece needs no idle hint any more.
    _shownFirstMatchHint = true;
    _suggested = false;
}

void MatchGridCursor::Deselect() {
    _selected = false;
    CursorSelected->SetActive(false);
    MatchSuggester->ClearSuggestions();
}

void MatchGridCursor::Swap() {
    // Only the flag and the marks go; _selectedCell keeps its value for the swap below.
    Deselect();
    HideDragHint();
    Grid->SwapCells(_clamped.X, _clamped.Y, _selectedCell.X, _selectedCell.Y);
}

void MatchGridCursor::ShowHints() {
    double now = Time::RealSeconds();
    // The board stands still while a piece is selected: once will do.
    if (_selected && !_suggested && now >= _selectionTime + DragSuggestionDelay) {
        _suggested = true;
        // The idle hint may still be showing, as Select doesn't clear it.
        MatchSuggester->ClearSuggestions();
        MatchSuggester->ShowMatchForPosition(_selectedCell.X, _selectedCell.Y, false);
    }
    if (!_shownFirstMatchHint && now >= _enabledTime + IdleDelayHint) {
        _shownFirstMatchHint = true;
        MatchSuggester->ShowFirstMatch();
    }
}

void MatchGridCursor::UpdateDragHint() {
    // Without a finger on the glass there is nothing to draw to, whereas a mouse always has a
    // place.
    bool hasFinger = _mouseDown || !Utils::MobilePlatformDetector::IsMobilePlatform();
    if (!_enabled || !_selected || !hasFinger || _raw == _selectedCell) return HideDragHint();
    Vec3 up = Grid->Object().Up() * DragHintHeight;
    ShowLine(*DragHint, Grid->WorldPosition(_selectedCell.X, _selectedCell.Y) + up, Grid->WorldPosition(_raw.X, _raw.Y) + up);
}

void MatchGridCursor::HideDragHint() {
    if (DragHint) DragHint->SetOn(false);
}

REGISTER_TYPE(MatchGridCursor)

}
