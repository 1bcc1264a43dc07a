/*
 * Alternates question rounds with play phases until the rounds are used up. AskQuestion halts play
 * and opens a round; the answer hooks keep the counts, and after the last lockout FinishQuestions
 * starts the timer and sets mPlaying, which lets OnFrame and OnFixedStep drive the llama and the
 * truck. Once the time is out and what was thrown has landed, AskQuestion runs again, and past the
 * last round it goes on to FinishGame. StartGame has to come first, as it looks up the managers
 * that the rest reads.
 */
#include "games/davideduru/LlamaDashGame.h"

#include "engine/scenes/Scenes.h"
#include "games/davideduru/food/VegetableMovement.h"

namespace Kelvex::Games::DavidEduru {

void LlamaDashGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

void LlamaDashGame::StartGame() {
    AdjustCamera();
    HUD->SetActive(true);
    vegetablePool->Initialize();
    quizManager = Object().Find<QuizManager>();
    gameplayManager = Object().Find<GameplayManager>();
    phrasesManager = Object().Find<LlamaPhrases>();
    quizManager->timerProgressBar->SetProgress(0);
    timer.SetProgressBar(quizManager->timerProgressBar);
    timer.AddCallback({this, &LlamaDashGame::AskQuestionIfTimerRanOutAndNoVegetablesInTheAir});
    timer.setFillDelay(quizManager->fillingSpeedDelay);
    llama->Initialize();
    truck->Initialize(*this);
    truckManager->InitializeTruck();
    // Comes last, since it stops play at once and so already uses the pool, the llama and the
    // truck set up above.
    AskQuestion();
}

void LlamaDashGame::AdjustCamera() {
    constexpr float widest = 120;
    bool isUpright = mainCamera->portraitFieldOfView > 0 && mainCamera->Aspect() < 1;
    // A reference, so that the loop widens the camera itself, a degree at a time. It gives up at
    // 120 even if the limit is still outside.
    float& angle = isUpright ? mainCamera->portraitFieldOfView : mainCamera->fieldOfView;
    while (!IsInFrustrum(*frustrumLimit, *mainCamera) && angle < widest) ++angle;
}

bool LlamaDashGame::IsInFrustrum(const SceneObject& thing, const Camera& camera) {
    Vec3 seen = camera.WorldToView(thing.Position());
    return Bounds::Between({0, 0, camera.nearest}, {1, 1, camera.farthest}).Contains(seen);
}

void LlamaDashGame::OnFrame() {
    if (!mPlaying || Time::Scale() == 0) return;
    timer.Tick();
    // That may have been the end of the round.
    if (!mPlaying) return;
    llama->Tick();
    truck->LaunchVegetables();
    truckManager->RespawnTruck();
}

void LlamaDashGame::OnFixedStep() {
    if (!mPlaying) return;
    llama->FixedTick();
    truck->FixedTick();
}

void LlamaDashGame::StopPlaying() {
    mPlaying = false;
    vegetablePool->InsertAll();
    llama->Finish();
    truck->Stop();
}

void LlamaDashGame::AskQuestion() {
    // FinishQuestions raises round, so with 5 rounds the calls at 0 to 4 ask, and the one after
    // the fifth play phase, at 5, ends the game.
    if (round >= quizManager->numRounds) return FinishGame();
    _gameLifecycle->AskQuestion();
    StopPlaying();
    // A hit clears this flag, and the Tick that would end the daze does not run during questions.
    llama->animator->SetBool("Moving", true);
    numTries = 0;
    remainingQuestions = quizManager->questionsPerRound;
}

void LlamaDashGame::QuestionAnsweredCorrectly(const Answer&) {
    llama->faceSwap->ShowExpresion(Expresions::Happy, 1, false, Expresions::Neutral);
    ++numTries;
    ++totalQuestions;
    --remainingQuestions;
}

// remainingQuestions stays as it is, so a right answer is still owed, but the try counts towards
// halving the time.
void LlamaDashGame::QuestionAnsweredIncorrectly(const Answer&) {
    llama->faceSwap->ShowExpresion(Expresions::Sad, 2, false, Expresions::Neutral);
    ++numTries;
}

void LlamaDashGame::CorrectAnswerLockoutEnded(const Answer&) {
    if (remainingQuestions <= 0)
        FinishQuestions();
    else
        _gameLifecycle->AskQuestion();
}

void LlamaDashGame::FinishQuestions() {
    ++round;
    _gameLifecycle->HideQuestions();
    // A cactus may have hit it as the last round ended.
    llama->Recover();
    mPlaying = true;
    float fullTime = quizManager->timeBetweenQuizzes;
    timer.StartTimer(fullTime);
    timer.SetDepletionSpeed(1);
    // Who needed twice as many answers as there were questions has half the time.
    if (numTries >= 2 * float(quizManager->questionsPerRound)) timer.ReduceTime(fullTime / 2);
}

// Called by the timer when it runs out and by a thrown thing when it lands, so whichever comes
// last ends the round. An empty list passes the test too.
void LlamaDashGame::AskQuestionIfTimerRanOutAndNoVegetablesInTheAir() {
    if (!mPlaying || !timer.TimerFinished()) return;
    auto found = World::Now().FindAll<VegetableMovement>();
    EditorDebug::Log("Found vegetables: " + std::to_string(found.size()));
    if (std::all_of(found.begin(), found.end(), [](auto& item) { return item->Despawning; })) AskQuestion();
}

void LlamaDashGame::SetScore(int value) {
    score = value;
    // With the default of 8, scores of 8, 16 and 24 make the truck busier. The divisor must not be
    // 0, which GameplayManager::FindFault checks.
    if (score % gameplayManager->vegetablesNeededToIncreaseDificulty == 0) IncreaseVegetableValues();
    if (score >= 50 && Scenes::ActiveName() == "llamadash")
        MessageBroker::Instance().PublishMessage(Message("50 food items in Diruz Arare"));
}

void LlamaDashGame::IncreaseVegetableValues() {
    truck->IncreaseMaxVegetables(gameplayManager->vegetablesIncrement);
    truck->IncreaseMinTimeBetweenLaunches(gameplayManager->timeBetweenLaunches);
    truck->IncreaseLaunchProbability(gameplayManager->vegetableSpawnProbabilityIncrement);
}

void LlamaDashGame::OnCatchTinCan() {
    ++tinCansCatched;
    timer.ReduceTime(quizManager->timeLostPerTinCan);
}

void LlamaDashGame::OnLostVegetable() {
    // Adds up over a play phase: at 0.1 each, three lost vegetables take the speed from 1 to 1.3.
    // FinishQuestions puts it back to 1.
    timer.SetDepletionSpeed(timer.GetDepletionSpeed() + quizManager->depletionSpeedIncrementPerVegetableLose);
}

bool LlamaDashGame::GetIfLauchShouldBeGarbage() const {
    return scoreStreak >= gameplayManager->minStreakToSpawnGarbage &&
           Random::Float() <= gameplayManager->garbageProbability;
}

void LlamaDashGame::FinishGame() {
    StopPlaying();
    truck->Finish();
    HUD->SetActive(false);
    timer.RemoveAllCallbacks();
    timer.Stop();
    SetEndScreenValues();
    _gameLifecycle->HideQuestions();
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->GoToEndScreen();
}

void LlamaDashGame::SetEndScreenValues() {
    _gameLifecycle->ShowLocalGameResults({{score, ResultType::MainScore},
                                          {cactusHits, ResultType::TimesDamaged},
                                          {tinCansCatched, ResultType::ObjectsCollected}});
}

REGISTER_TYPE(LlamaDashGame)

}
