#pragma once
#include "core/audio/GenericAudioManager.h"
#include "core/ui/ActiveStates.h"
#include "framework/game/GameManager.h"
#include "games/davezuro/modes/GameConfig.h"

namespace Kelvex::Games::DaveZuro {

class BounceGameController;
class BounceGameDifficultyManager;
class BounceGameInstance;
class BounceTreesDisplay;
class CameraController;
class DaveZuroBackground;
class LevelGenerator;
class LivesManager;
class Player;
class RotateLevel;

/// Where the parts of the game find each other.
class BounceGameSingleton : public Component {
public:
    /// The scene's.
    static Ref<BounceGameSingleton> Instance();
    void OnCreated() override;

    Ref<Player> player;
    Ref<RotateLevel> rotateLevel;
    Ref<BounceGameInstance> gameInstance;
    Ref<BounceGameController> gameController;
    Ref<LevelGenerator> levelGenerator;
    Ref<CameraController> cameraController;
    Ref<LivesManager> livesManager;
    Ref<Common::GameManager> genericGameManager;
    Ref<BounceGameDifficultyManager> difficultyManager;
    Ref<DaveZuroBackground> backgroundManager;
    Ref<::Common::Components::Audio::GenericAudioManager> audioManager;
    Ref<::Common::Components::SetActiveController> messagesController;
    Ref<BounceTreesDisplay> treesDisplay;

    /// How the child plays; not before it has chosen.
    const GameConfig& Config() const;
    bool HasConfig() const { return _gameConfig != nullptr; }
    void SetGameConfig(AssetRef<GameConfig> config) { _gameConfig = std::move(config); }
    /// Of the stalk that stands there.
    AssetRef<DifficultyConfig> Difficulty() const;

    /// The bean waits on a leaf.
    bool CanAskPlayerQuestions() const;
    /// It is to wait on the next leaf.
    bool ShouldStopMoving() const;
    bool CanRespawn() const { return !LivesEnabled() || LivesRemaining() > 0; }
    bool IsQuestionTime() const { return genericGameManager->IsQuestionTime(); }
    bool IsGameOver() const;
    bool IsPlayerActive() const;
    bool LivesEnabled() const { return HasConfig() && _gameConfig->livesEnabled; }
    int LivesRemaining() const;
    int FinishLineHeight() const;

    /// Sets up a new stalk with the bean at its foot.
    void RefreshAll();
    void PlaySound(const std::string& name) const;
    /// After so many seconds.
    void ShowMessage(const std::string& name, bool shown = true, float delay = 0) const;
    void HideAllMessages() const { messagesController->SetAllInactive(); }

private:
    AssetRef<GameConfig> _gameConfig;
    DESCRIBE(BounceGameSingleton, (Component), player, rotateLevel, gameInstance, gameController, levelGenerator, cameraController,
             livesManager, genericGameManager, difficultyManager, backgroundManager, audioManager, messagesController, treesDisplay)
};

}
