/*
 * Shows a player's name, face and score, and celebrates changes at the basket. Change in the score
 * code calls DropOnStorage, which restarts the effects, passes the texts on to PlayerScoreUI and
 * runs Celebrate for a second. PlayerScoreUI stays hidden until Init fills it.
 */
#include "games/towerdefense/score/StorageController.h"

#include "framework/together/PlayerPortrait.h"
#include "games/towerdefense/Match.h"
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"

namespace Kelvex::Games::TowerDefense {

void PlayerScoreUI::OnCreated() {
    // Remembered before any face is set, so that each new one gets the same size in the world.
    if (m_portrait) portraitLossyScale = m_portrait->Object().WorldScale();
    Hide();
}

void PlayerScoreUI::Init(const std::string& nickname, int userId, int score) {
    SetNickname(nickname);
    UpdateScore(score);
    LoadPortrait(userId);
    Show();
}

void PlayerScoreUI::SetShown(bool shown) {
    m_NickNameLabel->Object().SetActive(shown);
    m_ScoreLabel->Object().SetActive(shown);
}

void PlayerScoreUI::SetScore(int change) {
    // Reads the label, so it has to run while that still shows the score before the change.
    bool lostNothing = m_ScoreLabel->GetText() == "0" && change < 0;
    m_IncommingScore->SetText(lostNothing ? "" : change >= 0 ? "+" + std::to_string(change) : std::to_string(change));
    m_IncommingScore->SetColour(change >= 0 ? positiveScoreColor : negativeScoreColor);
}

void PlayerScoreUI::LoadPortrait(int userId) {
    GamesFramework::Manager::RequestPlayerPortrait(userId, {this, &PlayerScoreUI::SetPortraitSprite}, {});
}

void PlayerScoreUI::SetPortraitSprite(const AssetRef<Sprite>& face) {
    if (!m_portrait) return;
    m_portrait->sprite = face;
    auto parent = m_portrait->Object().Parent();
    // A world scale of 0.5 under a parent of scale 2 needs a local scale of 0.25.
    m_portrait->Object().SetLocalScale(parent ? portraitLossyScale / parent->WorldScale() : portraitLossyScale);
}

void StorageController::OnCreated() {
    mAudioSource = Object().Find<AudioSource>();
    EnableCollider(false);
}

void StorageController::Initialize(const std::string& nickname, int userId) {
    m_ScoreUI->Init(nickname, userId, 0);
    auto* local = TowerDefensePlayersInfoHandler::GetPlayerInfoData(TowerDefensePlayersInfoHandler::LocalPlayerIndex());
    // The players' table must already hold this storage, or the collider stays off. Just the local
    // player's is switched on.
    if (local && local->Storage == this) EnableCollider(true);
}

void StorageController::Highlight(bool on) {
    if (m_HighlightFX) m_HighlightFX->SetActive(on);
}

void StorageController::DropOnStorage(int score, int change) {
    // An earlier Celebrate would otherwise switch off the new sparkle when its own second is over.
    StopRoutines(*this);
    // What sparkled for the last change begins anew.
    if (m_OnDroItemFX) m_OnDroItemFX->SetActive(false);
    for (auto& star : stars) {
        // Off and on again, so that stars from the change before start afresh.
        star->SetActive(false);
        star->SetActive(change > 0);
    }
    // Comes before UpdateScore because SetScore looks at the old score in the label.
    if (change != 0) m_ScoreUI->SetScore(change);
    UpdateScore(score);
    if (change != 0) StartRoutine(*this, Celebrate());
}

Routine StorageController::Celebrate() {
    if (m_OnDroItemFX) m_OnDroItemFX->SetActive(true);
    if (mAudioSource) mAudioSource->Play();
    co_await Pass(1);
    if (m_OnDroItemFX) m_OnDroItemFX->SetActive(false);
}

REGISTER_TYPE(PlayerScoreUI)
REGISTER_TYPE(StorageController)

}
