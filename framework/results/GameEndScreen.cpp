/*
 * Shows the end of a game and switches its leaderboard on and off. Initialise hides the screen and
 * must come before InitialiseLeaderboard, which needs the metadata that it stores and brings back
 * the button that it hides.
 */
#include "framework/results/GameEndScreen.h"

#include "engine/object/World.h"
#include "framework/game/GameManager.h"

namespace EndScreen {

void GameEndScreen::Initialise(Kelvex::Games::Common::GameManager& manager, AssetRef<GameMetadata> game) {
    Object().SetActive(false);
    if (_leaderboardButton) _leaderboardButton->Object().SetActive(false);
    _gameMetaData = std::move(game);
    _continueButton->onClick.Add({&manager, &Kelvex::Games::Common::GameManager::QuitFromGameMenu});
}

// Searches inactive objects too, since Initialise leaves the screen inactive.
Ref<GameEndScreen> GameEndScreen::Instance() { return World::Now().Find<GameEndScreen>(Also::Inactive); }

void GameEndScreen::Show() {
    Object().SetActive(true);
    _isVisible = true;
    _elementContainer->SetActive(true);
    // The screen opens with the leaderboard closed, whatever its state was before.
    _leaderboardParent->SetActive(false);
    for (auto& object : objectsToSetActiveOnEnable)
        if (object) object->SetActive(true);
}

void GameEndScreen::InitialiseLeaderboard() {
    if (!_leaderboard || !_gameMetaData) return;
    _leaderboard->Initialise(*_gameMetaData);
    if (_leaderboardButton) _leaderboardButton->Object().SetActive(true);
}

void GameEndScreen::ToggleLeaderboard() {
    // Taken before the change, so that the panel is told of the new state.
    bool opens = !_leaderboardParent->IsActive();
    _leaderboardParent->SetActive(opens);
    opens ? _leaderboard->OnLeaderboardOpenedByUser() : _leaderboard->OnLeaderboardClosedByUser();
}

REGISTER_TYPE(GameEndScreen)

}
