#pragma once
#include "engine/ui/Text.h"
#include "framework/game/Game.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// Lets the course be played without questions, each shot being free: for practice, and for those who build holes. It
/// stands in a scene in place of the framework.
class PracticeRound : public Component, public Common::IGameLifecycle {
public:
    void GameInitialisationComplete() override { _isReady = true; }
    void AskQuestion() override;
    void ShowQuestions() override { _isQuestionTime = true; }
    void HideQuestions() override { _isQuestionTime = false; }
    void GameCrashed(const std::string& message) override;
    void FinishPlaying(int, bool) override { _finishedPlaying = true; }
    void ShowLocalGameResults(const std::vector<Common::ResultData>& results) override;
    void GoToEndScreen() override;
    const GamesFramework::Common::GameMetadata* Metadata() const override { return nullptr; }
    bool FinishedPlaying() const override { return _finishedPlaying; }
    bool IsQuestionTime() const override { return _isQuestionTime; }

    void OnStarted() override;
    void PlayAgain();

private:
    void GiveShot();

    /// In place of a question, in seconds.
    float pause = 0.5f;
    Ref<SceneObject> endScreen;
    Ref<Text> resultText;
    bool _isReady = false, _finishedPlaying = false, _isQuestionTime = true;
    DESCRIBE(PracticeRound, (Component), pause, endScreen, resultText, PlayAgain)
};

}
