#include "framework/results/MainScoreHandler.h"

#include "engine/object/World.h"
#include "framework/game/GameManager.h"

using namespace Engine;

void MainScoreHandler::Show(bool isNewBest) {
    if (newBestObj) newBestObj->SetActive(isNewBest);
    if (textAnimator) textAnimator->SetOn(isNewBest);
}

void MainScoreHandler::Initialise(int score) {
    auto manager = World::Now().Find<Kelvex::Games::Common::GameManager>(Also::Inactive);
    auto session = World::Now().Find<Kelvex::GamesFramework::Manager::GameSession>(Also::Inactive);
    bool isKnown = manager && manager->Metadata() && session && session->GameStatsResponse();
    Show(isKnown && IsNewBest(score, session->GameStatsResponse()->best_score, manager->Metadata()->ScoreSortOrder));
}

bool MainScoreHandler::IsNewBest(int newScore, int previousBestScore, Synchronisation::SortOrder sortOrder) {
    if (newScore <= 0) return false;
    if (previousBestScore <= 0) return true;
    return sortOrder == Synchronisation::SortOrder::Ascending ? newScore < previousBestScore : newScore > previousBestScore;
}

REGISTER_TYPE(MainScoreHandler)
