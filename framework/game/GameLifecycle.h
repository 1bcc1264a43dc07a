/*
 * Hands the scene's choices for one game to the framework through getters that change nothing. The
 * two getters for results reach through the end screen, so callers must expect null from both when
 * the scene has none.
 */
#pragma once
#include "engine/sound/AudioClip.h"
#include "framework/game/Game.h"
#include "framework/results/GameEndScreen.h"

namespace Games::Common {
using namespace Engine;

/// What a game's scene names for the framework: the game itself, its record, the sounds of answers, and how it ends.
class GameLifecycle : public Component {
public:
    // GameManager uses the game without a null check, both to connect answers and to start, so the
    // scene has to name one.
    Ref<Kelvex::Games::Common::Game> Game() const { return _game; }
    // May be empty: GameManager then takes the active scene's name as the game's id and posts no
    // score.
    const AssetRef<Kelvex::GamesFramework::Common::GameMetadata>& GameMetadata() const { return _gameMetadata; }
    // Without a sound the answer is simply judged in silence.
    const AssetRef<AudioClip>& CorrectAnswerSound() const { return _correctAnswerSound; }
    const AssetRef<AudioClip>& IncorrectAnswerSound() const { return _incorrectAnswerSound; }
    const Ref<EndScreen::GameEndScreen>& EndScreen() const { return _gameEndScreen; }
    // None without an end screen.
    Ref<Kelvex::GameResultsScreen::LocalGameResultsScreen> LocalGameResultsScreen() const {
        return _gameEndScreen ? _gameEndScreen->LocalGameResultsScreen() : nullptr;
    }
    Ref<EndScreen::MultiplayerGameEndScoreboard> MultiplayerScoreboard() const {
        return _gameEndScreen ? _gameEndScreen->MultiplayerScoreboard() : nullptr;
    }

private:
    Ref<Kelvex::Games::Common::Game> _game;
    AssetRef<Kelvex::GamesFramework::Common::GameMetadata> _gameMetadata;
    AssetRef<AudioClip> _correctAnswerSound, _incorrectAnswerSound;
    Ref<EndScreen::GameEndScreen> _gameEndScreen;
    DESCRIBE(GameLifecycle, (Component), _game, _gameMetadata, _correctAnswerSound, _incorrectAnswerSound, _gameEndScreen)
};

}
