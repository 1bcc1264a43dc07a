/*
 * Links the events of the game and the wardrobe to the players' points. A score goes to the player
 * it concerns; the start of a round scores again what is still worn, under the new theme. A change
 * of theme turns the rounds into totals, and the end of the game compares these totals.
 */
#include "games/dressup/players/DressUpScoreManager.h"

#include "framework/together/EndScoreboard.h"
#include "games/dressup/DressUpGame.h"
#include "games/dressup/clothes/DressUpClothesApplier.h"
#include "games/dressup/show/DressUpAudio.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpScoreManager)

void DressUpScoreManager::OnStarted() {
    dressUpClothesApplier->UpdateScore.Add({this, &DressUpScoreManager::UpdateScore});
    dressUpGame->ThemeChange.Add({this, &DressUpScoreManager::TotalRoundScores});
    dressUpGame->RoundStart.Add({this, &DressUpScoreManager::RoundStart});
    dressUpGame->GameEnd.Add({this, &DressUpScoreManager::ShowWinner});
}

void DressUpScoreManager::UpdateScore(AvatarItemCategory category, int score, int playerIndex, int themeNumber, bool provideFeedback) {
    auto& characters = dressUpReferencer->GetCharacters();
    auto found = characters.find(playerIndex);
    if (found == characters.end()) return;
    int current = dressUpReferencer->GetDressUpSettingsSO().ThemeNumber();
    found->second->SetScore(category, score, themeNumber, current, provideFeedback);
    if (found->second->IsMine() && themeNumber == current) {
        using enum AvatarItemCategory;
        auto& label = category == Headwear ? headwearText : category == Tops ? topsText : category == Bottoms ? bottomsText : feetText;
        label->SetText(std::to_string(score));
    }
    // A score may still arrive after the end; the totals are then set again to include it, but the
    // winner is not chosen anew.
    if (dressUpGame->GameEnded()) TotalRoundScores();
}

void DressUpScoreManager::RoundStart() {
    auto& settings = dressUpReferencer->GetDressUpSettingsSO();
    for (auto& [index, player] : dressUpReferencer->GetCharacters())
        for (auto& item : player->ReturnDressUpAvatarAssets())
            UpdateScore(item->category, DressUpClothesApplier::ScoreOf(*item, settings.currentTheme), index, settings.ThemeNumber(), false);
}

void DressUpScoreManager::TotalRoundScores() {
    // The exchange returns the old value: false at the first call, which just sets the flag, and
    // true from the second on.
    if (!std::exchange(skippedFirstTheme, true)) return;
    for (auto& [index, player] : dressUpReferencer->GetCharacters()) player->SetTotalScore(player->SumOfRounds());
}

int DressUpScoreManager::CompareScores() const {
    auto results = Multiplayer::EndScoreboard::Instance();
    // Starting from -1 lets somebody with 0 points win. The strict comparison keeps the earlier
    // one on a tie: with 30 and 30, the first stays. If everybody is out, the result is 0.
    int best = -1, winner = 0;
    for (auto& [index, player] : dressUpReferencer->GetCharacters())
        if (player->TotalScore() > best && !(results && results->IsOut(index))) best = player->TotalScore(), winner = index;
    return winner;
}

void DressUpScoreManager::ShowWinner() {
    DressUpAudio::Play("ScoreShow");
    int winner = CompareScores();
    for (auto& [index, player] : dressUpReferencer->GetCharacters()) player->GameOver(index == winner);
}

}
