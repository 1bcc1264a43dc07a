#pragma once
#include <string>
#include <vector>

#include "framework/game/ResultData.h"

namespace Kelvex::GamesFramework::Common {
class GameMetadata;
}

namespace Kelvex::Games::Common {

/// What a game may ask of the framework around it. The scene's `GameManager` answers.
class IGameLifecycle {
public:
    virtual ~IGameLifecycle() = default;

    /// The game is set up: once a child is ready too, `StartGame` comes.
    virtual void GameInitialisationComplete() = 0;
    virtual void AskQuestion() = 0;
    /// Brings the question display back without asking anew.
    virtual void ShowQuestions() = 0;
    /// Takes it away; play goes on.
    virtual void HideQuestions() = 0;
    /// Ends the run with an error; the message is its code.
    virtual void GameCrashed(const std::string& message) = 0;
    /// The game is over. `postScore` offers the score as a new best.
    virtual void FinishPlaying(int finalScore, bool postScore) = 0;
    virtual void ShowLocalGameResults(const std::vector<GameResultsScreen::ResultData>& results) = 0;
    /// At once, or after the game's own closing show.
    virtual void GoToEndScreen() = 0;

    virtual const GamesFramework::Common::GameMetadata* Metadata() const = 0;
    virtual bool FinishedPlaying() const = 0;
    virtual bool IsQuestionTime() const = 0;
};

}
