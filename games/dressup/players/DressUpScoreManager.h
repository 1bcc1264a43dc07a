#pragma once
#include "games/dressup/DressUpReferencer.h"
#include "games/dressup/players/DressUpPlayer.h"

namespace Kelvex::Games::DressUp {

class DressUpClothesApplier;
class DressUpGame;

/// Counts what everybody wears, adds up the rounds, and knows who has won.
class DressUpScoreManager : public Component {
public:
    void OnStarted() override;

private:
    void UpdateScore(AvatarItemCategory category, int score, int playerIndex, int themeNumber, bool provideFeedback);
    /// What is still worn from the round before counts for the new theme.
    void RoundStart();
    void TotalRoundScores();
    void ShowWinner();
    /// The first one with the most points, of those who have played to the end.
    int CompareScores() const;

    Ref<DressUpGame> dressUpGame;
    Ref<DressUpClothesApplier> dressUpClothesApplier;
    Ref<DressUpReferencer> dressUpReferencer;
    /// The child's own points for each.
    Ref<Text> headwearText, topsText, bottomsText, feetText;

    /// The first theme comes before any round.
    bool skippedFirstTheme = false;
    DESCRIBE(DressUpScoreManager, (Component), dressUpGame, dressUpClothesApplier, dressUpReferencer, headwearText, topsText, bottomsText, feetText)
};

}
