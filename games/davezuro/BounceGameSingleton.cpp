/*
 * Answers questions about the state of play by passing them on to the parts that know, and puts a
 * new stalk together. The object enters itself as the shared instance in OnCreated, and the other
 * parts reach each other through Instance(). What depends on the chosen way to play goes through
 * Config(), which can't be read before SetGameConfig.
 */
#include "games/davezuro/BounceGameSingleton.h"

#include "engine/base/ProcessWide.h"
#include "games/davezuro/BounceGameController.h"
#include "games/davezuro/BounceGameInstance.h"
#include "games/davezuro/bean/CameraController.h"
#include "games/davezuro/bean/Player.h"
#include "games/davezuro/bean/RotateLevel.h"
#include "games/davezuro/display/BounceTreesDisplay.h"
#include "games/davezuro/display/DaveZuroBackground.h"
#include "games/davezuro/display/LivesManager.h"
#include "games/davezuro/modes/BounceGameDifficultyManager.h"
#include "games/davezuro/stalk/LevelGenerator.h"

namespace Kelvex::Games::DaveZuro {

namespace {
ProcessWide<Ref<BounceGameSingleton>> theGame;
}

Ref<BounceGameSingleton> BounceGameSingleton::Instance() { return *theGame; }
// An instance created later takes the place of the one before it.
void BounceGameSingleton::OnCreated() { *theGame = this; }

// Throws while nothing is chosen, so code that may run earlier asks HasConfig() first, as
// LivesEnabled() does.
const GameConfig& BounceGameSingleton::Config() const {
    if (!_gameConfig) throw std::logic_error("nobody has chosen yet how to play");
    return *_gameConfig;
}

AssetRef<DifficultyConfig> BounceGameSingleton::Difficulty() const { return difficultyManager->CurrentDifficultyConfig(); }

bool BounceGameSingleton::CanAskPlayerQuestions() const {
    return player->HasStoppedMoving() && !gameController->HasPlayerFinishedCurrentTower() && IsPlayerActive();
}
// Player asks this at a landing: once play time is over, the next leaf holds the bean instead of
// throwing it up.
bool BounceGameSingleton::ShouldStopMoving() const { return !gameInstance->IsPlayTime() && IsPlayerActive(); }
bool BounceGameSingleton::IsGameOver() const { return gameController->IsGameOver(); }
bool BounceGameSingleton::IsPlayerActive() const { return gameController->IsPlayerActive(); }
int BounceGameSingleton::LivesRemaining() const { return livesManager->RemainingLives(); }
int BounceGameSingleton::FinishLineHeight() const { return levelGenerator->FinishLineHeight(); }

// The controller is refreshed before its number of platforms is read for the new stalk.
// Player::Refresh announces a respawn before that stalk is generated.
void BounceGameSingleton::RefreshAll() {
    player->Refresh();
    gameController->Refresh();
    levelGenerator->GenerateLevel(gameController->NumberOfPlatforms(), *Difficulty());
    rotateLevel->Refresh();
    cameraController->Refresh();
}

void BounceGameSingleton::PlaySound(const std::string& name) const {
    if (audioManager) audioManager->Play(name);
}

void BounceGameSingleton::ShowMessage(const std::string& name, bool shown, float delay) const {
    messagesController->SetGameObjectActive(name, shown, delay);
}

REGISTER_TYPE(BounceGameSingleton)

}
