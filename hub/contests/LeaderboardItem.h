#pragma once
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

/// A row of a leaderboard.
class LeaderboardItem : public Component {
public:
    void Show(const std::string& position, const std::string& name, const std::string& score);
    void SetColour(Colour colour) { _background->SetColour(colour); }
    /// Tilts the background and moves it along the row.
    void SetOffsets(float position, float degrees);
    float Height() const { return Rectangle::Of(Object())->Size().y; }

protected:
    Ref<Text> _position, _name, _score;
    Ref<Graphic> _background;

private:
    DESCRIBE(LeaderboardItem, (Component), _position, _name, _score, _background)
};

/// How the rows of a leaderboard look: from one colour to another, each a little out of line.
struct LeaderboardStyle {
    Colour _startColour, _endColour, _ownColour;
    /// Taken in turns.
    std::vector<float> _posOffsets{0}, _rotOffsets{0};
    void Dress(LeaderboardItem& row, int index, int count, bool isOwn) const;
    DESCRIBE(LeaderboardStyle, (), _startColour, _endColour, _ownColour, _posOffsets, _rotOffsets)
};

class CompetitionLeaderboardItem : public LeaderboardItem {
    DESCRIBE(CompetitionLeaderboardItem, (LeaderboardItem))
};

/// One that is used again and again.
class ContestLeaderboardItem : public LeaderboardItem {
public:
    /// Puts the background back where it was at first.
    void Straighten();
    /// Gives the name the room that place and score leave.
    void FitName();

private:
    Ref<LayoutElement> nameLayoutElement;
    Ref<LineGroup> parentLayoutGroup;
    std::optional<Vec3> _initialPosition;
    DESCRIBE(ContestLeaderboardItem, (LeaderboardItem), nameLayoutElement, parentLayoutGroup)
};

}
