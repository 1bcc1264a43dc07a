#pragma once
#include "engine/camera/Camera.h"
#include "framework/game/Kit.h"
#include "games/davideduru/QuizTimer.h"
#include "games/davideduru/Tuning.h"
#include "games/davideduru/food/ObjectsPool.h"
#include "games/davideduru/llama/LlamaMovement.h"
#include "games/davideduru/llama/Phrases.h"
#include "games/davideduru/truck/TruckManager.h"

namespace Kelvex::Games::DavidEduru {

/// Right answers start a truck that throws its vegetables into the air, and a llama runs to catch them. After
/// the last round the vegetables are the score.
class LlamaDashGame : public Common::Game {
public:
    void OnCreated() override;
    void OnFrame() override;
    void OnFixedStep() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    /// The truck is on its way, and the bar runs down.
    bool isPlaying() const { return mPlaying; }
    /// A round is over when its time is, and nothing is in the air any more.
    void AskQuestionIfTimerRanOutAndNoVegetablesInTheAir();
    void SetScore(int score);
    void OnCatchVegetable() { timer.AddTime(quizManager->timeAddedPerVegetable); }
    void OnCatchTinCan();
    void OnLostVegetable();
    void AddCactusHit() { ++cactusHits; }
    bool GetIfLauchShouldBeGarbage() const;
    std::string GetRandomPhrase() const { return phrasesManager->GetPhrase(); }

    // How many vegetables were caught in a row; a tin takes two off.
    void IncreaseStreak() { ++scoreStreak; }
    void ReduceStreak() { scoreStreak = std::max(scoreStreak - 2, 0); }
    int GetStreak() const { return scoreStreak; }

    static bool IsInFrustrum(const SceneObject& thing, const Camera& camera);

private:
    /// Widens the view until `frustrumLimit` is in it.
    void AdjustCamera();
    /// Begins a round of questions, or ends the game after the last one.
    void AskQuestion();
    void FinishQuestions();
    /// Everything stands still, and nothing is left in the air.
    void StopPlaying();
    void IncreaseVegetableValues();
    void FinishGame();
    void SetEndScreenValues();

    Ref<Camera> mainCamera;
    Ref<ObjectsPool> vegetablePool;
    Ref<SceneObject> HUD, frustrumLimit;
    Ref<TruckManager> truckManager;
    Ref<LlamaMovement> llama;
    Ref<TruckMovement> truck;

    Ref<LlamaPhrases> phrasesManager;
    Ref<GameplayManager> gameplayManager;
    Ref<QuizManager> quizManager;
    QuizTimer timer;
    bool mPlaying = false;
    int scoreStreak = 0, round = 0;
    /// Right answers in the game, those still needed in this round, and answers given in it.
    int totalQuestions = 0, remainingQuestions = 0;
    float numTries = 0;
    int score = 0, tinCansCatched = 0, cactusHits = 0;
    DESCRIBE(LlamaDashGame, (Game), mainCamera, vegetablePool, HUD, frustrumLimit, truckManager, llama, truck)
};

}
