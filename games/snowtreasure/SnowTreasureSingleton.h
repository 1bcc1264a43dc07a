#pragma once
#include "core/audio/GenericAudioManager.h"
#include "core/clock/CountdownClock.h"
#include "core/ui/ActiveStates.h"
#include "framework/game/GameManager.h"
#include "games/snowtreasure/GameConfig.h"

namespace Kelvex::Games::SnowTreasure {

class Player;
class SnowTreasureManager;
class WatcherController;

/// Where the parts of the game find each other.
class SnowTreasureSingleton : public Component {
public:
    /// The scene's.
    static Ref<SnowTreasureSingleton> Instance();

    const AssetRef<SnowTreasure::GameConfig>& GameConfig() const { return gameConfig; }
    const Ref<WatcherController>& Watcher() const { return watcher; }
    const Ref<SnowTreasureManager>& Game() const { return gameInstance; }
    const Ref<::Common::Components::Audio::GenericAudioManager>& AudioManager() const { return genericAudioManager; }
    const Ref<Kelvex::Common::UI::CountdownClock>& CountdownClock() const { return countdownClock; }
    /// None in a scene without tips.
    const Ref<::Common::Components::SetActiveController>& MessagesController() const { return messagesController; }

    /// The framework has let the game begin; the match may still wait for players.
    bool GameStarted() const { return genericGameManager && genericGameManager->GameStarted(); }
    /// Time is up.
    bool GameFinished() const { return _gameFinished; }
    bool IsQuestionTime() const { return genericGameManager && genericGameManager->IsQuestionTime(); }

    Ref<Player> LocalPlayer() const;
    const std::vector<Ref<Player>>& Players() const;
    int LocalPlayerScore() const;
    /// While questions have to be answered, and after the end.
    bool LocalPlayerShouldStop() const;
    /// What the answers so far are worth, in seconds.
    float LocalPlayTimeDuration() const;
    /// Whether others are there to be told.
    static bool ShouldSendRPCs();

    void OnCreated() override;
    void OnStarted() override;

private:
    void OnGameEnd() { _gameFinished = true; }

    AssetRef<SnowTreasure::GameConfig> gameConfig;
    Ref<WatcherController> watcher;
    Ref<Common::GameManager> genericGameManager;
    Ref<SnowTreasureManager> gameInstance;
    Ref<::Common::Components::Audio::GenericAudioManager> genericAudioManager;
    Ref<Kelvex::Common::UI::CountdownClock> countdownClock;
    Ref<::Common::Components::SetActiveController> messagesController;
    bool _gameFinished = false;
    DESCRIBE(SnowTreasureSingleton, (Component), gameConfig, watcher, genericGameManager, gameInstance, genericAudioManager,
             countdownClock, messagesController)
};

}
