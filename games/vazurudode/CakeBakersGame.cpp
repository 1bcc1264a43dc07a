/*
 * Runs a match from the end of the lobby to the end screen and keeps the score. LobbyComplete sets
 * the playing flag, asks the first question and starts the clock; after that, OnFrame orders a
 * cake when the table is empty and asks the next question after a delay. Answers change the
 * table's speed, and a right one leads to the toppings once its lockout has ended. The cake
 * controller closes the loop by calling AskForQuestion, IncreaseInGameScore and CreateNewCake.
 */
#include "games/vazurudode/CakeBakersGame.h"

#include "engine/network/Client.h"
#include "games/vazurudode/CakeBakersMultiplayer.h"
#include "games/vazurudode/cake/CakeController.h"
#include "games/vazurudode/cake/CakeRotation.h"
#include "games/vazurudode/score/CakeBakersShopScoreboard.h"
#include "games/vazurudode/toppings/ToppingController.h"
#include "games/vazurudode/toppings/ToppingDragController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeBakersGame)

void CakeBakersGame::OnCreated() {
    Game::OnCreated();
    // Setup writes to the configuration, so the game works on a copy of its own and leaves the
    // loaded asset unchanged.
    auto own = std::make_shared<GameConfigurationData>(*_gameConfiguration);
    own->Setup();
    _gameConfiguration = own;
}

void CakeBakersGame::StartGame() { _cakeShopMultiplayer->JoinGame(); }

void CakeBakersGame::LobbyComplete() {
    // The first cake comes with the next frame, when all that the others have sent is here.
    _isPlaying = true;
    _gameLifecycle->AskQuestion();
    _countdownClock->StartClock(_gameConfiguration->TotalPlayTime(), {this, &CakeBakersGame::FinishGame});
}

void CakeBakersGame::OnFrame() {
    if (!_isPlaying || _gameLifecycle->FinishedPlaying()) return;
    // Whoever would have ordered one may have left.
    if (!_cake->HasCake() && Network::Client::Now().IsMaster()) CreateNewCake();
    // Time adds up only while a question is due, because the flag is tested first. With the
    // default delay of 1.5 and steps of 0.5, the third step reaches 1.5, is no longer below it,
    // and the question comes.
    if (!mIsAskingForCake || (mTime += Time::Step()) < mDelayAsk) return;
    mTime = 0;
    mIsAskingForCake = false;
    _gameLifecycle->AskQuestion();
}

// Answers

void CakeBakersGame::QuestionAnsweredCorrectly(const Answer& answer) {
    Game::QuestionAnsweredCorrectly(answer);
    _cakeRotation->DecreaseSpeed();
}

void CakeBakersGame::QuestionAnsweredIncorrectly(const Answer& answer) {
    Game::QuestionAnsweredIncorrectly(answer);
    _cakeRotation->IncreaseSpeed();
}

void CakeBakersGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    // The time may have run out since.
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameLifecycle->HideQuestions();
    _toppingController->ToggleToppingCanvas();
    _toppingDragController->ShowHow();
}

// Cakes

void CakeBakersGame::CreateNewCake() {
    // IsInitialized is set where this device ordered the cake or took it over. Otherwise the
    // objects are only hidden and forgotten here, not destroyed for the others.
    if (_cake->IsInitialized) _cake->DeletePreviousCake();
    else _cake->ClearLocalToppings();
    SetupNewCake();
}

void CakeBakersGame::SetupNewCake() {
    if (!Network::Client::Now().IsMaster()) return;
    CurrentCake = _gameConfiguration->GetRandomCake();
    // CurrentCake has to be set by now: the list of toppings to match is built from it, not from
    // the argument.
    _cake->InitializeCake(CurrentCake);
}

void CakeBakersGame::IncreaseInGameScore(int value, int ingredientsAdded) {
    mScore += value;
    mIngredientsAdded += ingredientsAdded;
    ++mCakesMade;
    _scoreboard->UpdateInGameScore(mScore);
    if (World::Now().ActiveScene().Name() == "cakebakers" && mCakesMade > 4)
        MessageBroker::Instance().PublishMessage(Message("Made 5 cakes in one game of Vazu Rudode"));
}

void CakeBakersGame::FinishGame() {
    _cakeControlerTransform->SetActive(false);
    _toppingDragController->Finish();
    _cakeShopMultiplayer->FinishGame();
    _gameLifecycle->ShowLocalGameResults({{mScore, ResultType::MainScore}});
    _gameLifecycle->FinishPlaying(mScore, true);
    _gameLifecycle->GoToEndScreen();
}

}
