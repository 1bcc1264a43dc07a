/*
 * Searches the board for a placement that makes a line and shows the first one found. The search
 * doubles as the display: the predicate given to the grid draws its suggestion and returns true,
 * which ends the loop. Marks pile up in a list until ClearSuggestions, so it is called before
 * another suggestion is to stand alone.
 */
#include "games/zirizizuri/board/MatchSuggester.h"

#include "games/zirizizuri/board/BoardLine.h"
#include "games/zirizizuri/board/MatchGrid.h"

namespace Kelvex::Games::ZirizIzuri {

void MatchSuggester::ShowFirstMatch() {
    Grid->IsAnyCell([this](int x, int y) { return ShowMatchForPosition(x, y, true); });
}

bool MatchSuggester::ShowMatchForPosition(int startX, int startY, bool highlightSource) {
    auto piece = Grid->GetObjectAt(startX, startY);
    // The target may be any cell of the board, however far from the piece.
    return piece && Grid->IsAnyCell([&](int x, int y) {
        auto match = PossibleMatchDetector->PlacementWillResultInMatch(*piece, x, y);
        if (match.IsMatch) ShowSuggestion({startX, startY}, {x, y}, match, highlightSource);
        return match.IsMatch;
    });
}

void MatchSuggester::ShowSuggestion(Cell start, Cell target, const PossibleMatch& match, bool highlightSource) {
    if (highlightSource) Mark(start);
    for (auto& cell : match.Components) Mark(cell);
    Vec3 up = Grid->Object().Up() * SuggestedMatchLineHeight;
    Vec3 from = Grid->WorldPosition(start.X, start.Y) + up, to = Grid->WorldPosition(target.X, target.Y) + up;
    ShowLine(*SuggestedMatchLine, from, to);
    Hand->SetActive(true);
    // The curve reaches the target at 0.55 of the two seconds, so the hand moves for 1.1 and rests
    // for 0.9.
    Hand->SetPosition(from);
    // It rests there before it comes again.
    Animate::Position(*Hand, to, 2, {.curve = {{{0, 0}, {0.55f, 1}, {1, 1}}}, .loops = 0});
}

void MatchSuggester::Mark(Cell cell) {
    auto& mark = Copy(*SuggestedMatchCursor, &Object());
    mark.SetLocalPosition(Grid->LocalPosition(cell.X, cell.Y));
    mark.SetActive(true);
    _shownCursors.push_back(mark);
}

void MatchSuggester::ClearSuggestions() {
    SuggestedMatchLine->SetOn(false);
    Animate::StopAllOf(*Hand);
    Hand->SetActive(false);
    // The list is taken over and left empty, so a second call finds no marks to destroy.
    for (auto& mark : std::exchange(_shownCursors, {})) Destroy(mark);
}

REGISTER_TYPE(MatchSuggester)

}
