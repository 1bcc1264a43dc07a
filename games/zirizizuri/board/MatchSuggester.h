#pragma once
#include "engine/drawing/Ribbon.h"
#include "games/zirizizuri/board/PossibleMatchDetector.h"

namespace Kelvex::Games::ZirizIzuri {

/// Shows which piece would complete a line, and where: marks on the pieces, a line for the way, and a hand that goes it again
/// and again. It stands in the board's space.
class MatchSuggester : public Component {
public:
    void OnCreated() override { ClearSuggestions(); }
    void ShowFirstMatch();
    /// For the piece on that cell; false when there is none to show.
    bool ShowMatchForPosition(int startX, int startY, bool highlightSource);
    void ClearSuggestions();

private:
    void ShowSuggestion(Cell start, Cell target, const PossibleMatch& match, bool highlightSource);
    void Mark(Cell cell);

    Ref<MatchGrid> Grid;
    Ref<ZirizIzuri::PossibleMatchDetector> PossibleMatchDetector;
    Ref<SceneObject> SuggestedMatchCursor;
    Ref<Line> SuggestedMatchLine;
    Ref<SceneObject> Hand;
    /// Above the board.
    float SuggestedMatchLineHeight = 1;

    std::vector<Ref<SceneObject>> _shownCursors;
    DESCRIBE(MatchSuggester, (Component), Grid, PossibleMatchDetector, SuggestedMatchCursor, SuggestedMatchLine, Hand,
             SuggestedMatchLineHeight)
};

}
