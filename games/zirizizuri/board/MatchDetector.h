#pragma once
#include "core/language/KelvexLocalizationHelpers.h"
#include "games/zirizizuri/tower/MatchProjectile.h"
#include "games/zirizizuri/view/MatchGameUI.h"

namespace Kelvex::Games::ZirizIzuri {
using Localization::LocalizedMessage;

class MatchGrid;
class MatchGridObject;

/// Finds lines of equal pieces, counts them and sends them to the tower. All lines between a swap and the board's rest are one
/// combo.
class MatchDetector : public Component {
public:
    /// The combo from which the badge is earned: four lines.
    static constexpr int BADGE_ACHIEVEMENT_COMBO_INDEX = 2;
    int Score = 0;

    /// Consumes all lines that there are. A piece may belong to two.
    void StartMatching();
    void ResetComboLevel() { _comboLevel = 0; }
    /// None before any was shown.
    std::optional<std::string> BestComboMessage() const;

private:
    void CheckCellForMatch(int x, int y);
    void CheckForWinningLineAndReset();
    void ConsumeLine(const std::vector<MatchGridObject*>& line);
    void RaiseCombo();

    Ref<MatchGrid> Grid;
    int MinimumLine = 3;
    /// For whoever draws a board; longer lines are consumed whole.
    int MaximumLine = 5;
    Ref<BuildableTower> Tower;
    Ref<MatchProjectile> ProjectileTemplate;
    /// Where they fly, from here.
    Vec3 ProjectileTargetOffset{0};
    Ref<MatchGameUI> Interface;
    Ref<AudioSource> AudioPlayer;
    /// From the second line on.
    std::vector<LocalizedMessage> ComboMessages;

    /// Lines since the board's last rest.
    int _comboLevel = 0;
    int _bestComboMessageIndex = -1;
    /// Equal pieces side by side, while a row or column is looked through.
    std::vector<MatchGridObject*> _run;
    DESCRIBE(MatchDetector, (Component), Grid, MinimumLine, MaximumLine, Tower, ProjectileTemplate, ProjectileTargetOffset, Interface,
             AudioPlayer, ComboMessages)
};

}
