/*
 * Keeps the pieces in slots and turns cells into places and back. A slot changes at once when a
 * piece is spawned, swapped or dropped, while the piece itself travels there over later frames;
 * whether it has arrived is asked separately, by the busy checks. A dying piece holds its slot
 * until it reports back, which frees the cell and lowers the population. OnCreated sizes the
 * slots, so it has to run before cells are looked up.
 */
#include "games/zirizizuri/board/MatchGrid.h"

#include "games/zirizizuri/MatchTowerGame.h"

namespace Kelvex::Games::ZirizIzuri {

void MatchGrid::OnCreated() {
    _grid.resize(std::size_t(SizeX * SizeY));
    ForEachCellByRow([this](int x, int y) { CreateGridTile(x, y); });
    // Hidden after the copying, as only the copies are to be seen.
    TileArtTemplate->SetActive(false);
}

void MatchGrid::CreateGridTile(int x, int y) {
    auto& tile = Copy(*TileArtTemplate, &Object());
    tile.SetLocalPosition(LocalPosition(x, y) + Vec3(0, Random::Float(TileArtDepthMin, TileArtDepthMax), 0));
    auto angle = [this] { return RandomItem(TileArtRotations); };
    if (!TileArtRotations.empty()) tile.SetLocalEuler({angle(), angle(), angle()});
    tile.SetActive(true);
}

Vec3 MatchGrid::LocalPosition(int x, int y) const {
    // With 4 cells of size 1 and gaps of 0.5 the width is 5.5, so the middles lie at -2.25, -0.75,
    // 0.75 and 2.25.
    auto along = [this](int cell, int cells) { return CellBuffer + float(cell) * (CellSize + CellBuffer) - Width(cells) / 2; };
    return {along(x, SizeX), 0, along(y, SizeY)};
}

int MatchGrid::CellAt(float place, int cells) const {
    float width = Width(cells);
    // Shares the width equally among the cells: with 4 cells and a width of 5.5, 0.7 gives 3.45 /
    // 5.5 * 4 = 2.5 and so cell 2. A point beyond the edge counts as the outermost cell.
    return std::clamp(int(std::floor((place + width / 2) / width * float(cells))), 0, cells - 1);
}

Ref<MatchGridObject> MatchGrid::GetObjectAt(int x, int y) const {
    return WithinBounds(x, y) ? _grid.at(std::size_t(x * SizeY + y)) : nullptr;
}

bool MatchGrid::CellIsBusy(int x, int y) const {
    auto piece = GetObjectAt(x, y);
    return piece && piece->IsBusy();
}

bool MatchGrid::AllCellsAreIdle() const {
    return !IsAnyCell([this](int x, int y) { return CellIsBusy(x, y); });
}

void MatchGrid::ForEachCellByRow(const CellAction& action) const {
    for (int x = 0; x < SizeX; ++x)
        for (int y = 0; y < SizeY; ++y) action(x, y);
}

void MatchGrid::ForEachCellByColumn(const CellAction& action) const {
    for (int y = 0; y < SizeY; ++y)
        for (int x = 0; x < SizeX; ++x) action(x, y);
}

bool MatchGrid::IsAnyCell(const std::function<bool(int, int)>& predicate) const {
    for (int x = 0; x < SizeX; ++x)
        for (int y = 0; y < SizeY; ++y)
            if (predicate(x, y)) return true;
    return false;
}

void MatchGrid::SpawnInitialObjects() {
    ForEachCellByRow([this](int x, int y) { SpawnObject(x, y); });
}

void MatchGrid::SpawnObject(int x, int y) {
    // A full cell is left alone, so further calls only try the gaps again.
    if (SlotIsOccupied(x, y) || Random::Float() >= ObjectSpawnRate) return;
    auto& piece = ObjectSpawner->SpawnObject(x, y);
    piece.ParentGrid = this;
    piece.Object().SetParent(&Object(), Keep::LocalPose);
    // The piece starts a whole board above its cell. It must be there before ShiftTo, which takes
    // the present place as the start of the fall.
    piece.Object().SetLocalPosition(LocalPosition(x, y + SizeY));
    piece.Object().SetActive(true);
    piece.ShiftTo(LocalPosition(x, y));
    At(x, y) = piece;
    ++PopulationCurrent;
}

bool MatchGrid::IsReadyForRespawning() const {
    // With 16 cells and a buffer of 2, the board is refilled from 13 pieces down.
    if (PopulationCurrent >= SizeX * SizeY - RespawnPopulationBuffer) return false;
    for (int x = 0; x < SizeX; ++x)
        if (!SlotIsOccupied(x, SizeY - 1)) return true;
    return false;
}

void MatchGrid::SpawnReplacementObjectsOnTopRow() {
    for (int x = 0; x < SizeX; ++x) SpawnObject(x, SizeY - 1);
}

void MatchGrid::SwapCells(int x1, int y1, int x2, int y2) {
    ParentGame->SwappingStarted();
    auto first = GetObjectAt(x1, y1), second = GetObjectAt(x2, y2);
    auto refuses = [](auto& piece) { return piece && (piece->IsBusy() || piece->IsImmovable); };
    if (first && (refuses(first) || refuses(second))) return;
    // The slots change here and the pieces only follow; an empty cell swaps its null.
    std::swap(At(x1, y1), At(x2, y2));
    if (first) first->SwapTo(LocalPosition(x2, y2));
    if (second) second->SwapTo(LocalPosition(x1, y1));
}

int MatchGrid::ShiftVertical(int direction) {
    int moved = 0;
    // Rows are visited from y = 0 up, so in a fall by -1 the lower pieces have settled before a
    // higher one looks for room. In a column with pieces at 1 and 3 only, the first goes to 0 and
    // the second to 1. The board's edge counts as occupied and ends the search.
    ForEachCellByColumn([&](int x, int y) {
        int to = y;
        while (!SlotIsOccupied(x, to + direction)) to += direction;
        auto piece = GetObjectAt(x, y);
        if (!piece || to == y) return;
        std::swap(At(x, y), At(x, to));
        piece->ShiftTo(LocalPosition(x, to));
        ++moved;
    });
    return moved;
}

void MatchGrid::FinishDying(const MatchGridObject& piece) {
    --PopulationCurrent;
    // The slot is found from where the piece is, so a piece has to lie over its own cell when it
    // dies.
    At(piece.GridX(), piece.GridY()) = nullptr;
}

REGISTER_TYPE(MatchGrid)

}
