#pragma once
#include "engine/ui/Text.h"
#include "framework/game/Game.h"

namespace Kelvex::Games::Common {

/// Lets a game be played without questions, as if each were answered at once: for practice, and for those who build it.
/// It stands in a scene in place of the framework.
class PracticeRound : public Component, public IGameLifecycle {
public:
    void GameInitialisationComplete() override { _isReady = true; }
    void AskQuestion() override;
    void ShowQuestions() override { _isQuestionTime = true; }
    void HideQuestions() override { _isQuestionTime = false; }
    void GameCrashed(const std::string& message) override;
    void FinishPlaying(int, bool) override { _finishedPlaying = true; }
    void ShowLocalGameResults(const std::vector<ResultData>& results) override;
    void GoToEndScreen() override;
    const GamesFramework::Common::GameMetadata* Metadata() const override { return nullptr; }
    bool FinishedPlaying() const override { return _finishedPlaying; }
    bool IsQuestionTime() const override { return _isQuestionTime; }

    void OnStarted() override;
    void PlayAgain();

private:
    void Answer();

    /// In place of a question, in seconds.
    float pause = 0.5f;
    /// What each answer is worth.
    int value = 1;
    Ref<SceneObject> endScreen;
    Ref<Text> resultText;
    bool _isReady = false, _finishedPlaying = false, _isQuestionTime = true;
    DESCRIBE(PracticeRound, (Component), pause, value, endScreen, resultText, PlayAgain)
};

}
