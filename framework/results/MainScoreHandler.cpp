/*
 * Decides whether a score beats the stored best and shows or hides the marks for it. Initialise
 * fetches the sort order from the game manager's metadata and the old best from the session's
 * statistics; IsNewBest compares them without any state.
 */
#include "framework/results/MainScoreHandler.h"

#include "core/log/EditorDebug.h"
#include "engine/language/Format.h"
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
    // Hidden first, so that a return for want of data leaves no mark showing.
    Show(false);
    if (!newBestObj || !manager || !manager->Metadata() || !session || !session->GameStatsResponse())
        return Common::EditorDebug::Log("MainScoreHandler dependencies unavailable");
    int before = session->GameStatsResponse()->best_score;
    bool isNewBest = IsNewBest(score, before, manager->Metadata()->ScoreSortOrder);
    Common::EditorDebug::Log(Format("newScore was {0}, old score was {1}. isNewBest was {2}", {score, before, isNewBest}));
    Show(isNewBest);
}

bool MainScoreHandler::IsNewBest(int newScore, int previousBestScore, Synchronisation::SortOrder sortOrder) {
    if (newScore <= 0) return false;
    // A stored best of zero or less counts as none, so a first score above zero is new in either
    // order.
    if (previousBestScore <= 0) return true;
    // An equal score isn't new. Ascending means that less is better: 4 after 5 is new there, but
    // not in the other order.
    return sortOrder == Synchronisation::SortOrder::Ascending ? newScore < previousBestScore : newScore > previousBestScore;
}

REGISTER_TYPE(MainScoreHandler)
