/*
 * Turns what falls into the trigger into a face, a sound, streak and score. OnTriggerBegin tells
 * tins from vegetables, puts the thing back into the pool and then lets the game see whether the
 * round is over. A change of score goes through ShowScore, which tells both the text and the game,
 * so the two agree.
 */
#include "games/davideduru/llama/ScoreManager.h"

#include "engine/physics/Collider.h"
#include "games/davideduru/food/VegetableMovement.h"

namespace Kelvex::Games::DavidEduru {

void ScoreManager::OnStarted() { faceSwap = World::Now().Find<FaceSwap>(); }

void ScoreManager::OnTriggerBegin(Contact& contact) {
    auto item = contact.other ? contact.other->Object().Find<VegetableMovement>() : nullptr;
    // What has landed, or went back to the pool in this very step, is no longer falling.
    if (!item || item->Despawning || !item->IsLive()) return;
    if (item->IsGarbage())
        CatchTinCan();
    else
        CatchVegetable();
    saddlebagAnimator->SetTrigger("Fill");
    if (!vegetablesPool->Insert(item->Object())) Destroy(item->Object());
    // Comes last, since what was caught must be out of play before the game looks for things in
    // the air.
    gameManager->AskQuestionIfTimerRanOutAndNoVegetablesInTheAir();
}

void ScoreManager::CatchTinCan() {
    faceSwap->ShowExpresion(Expresions::Sad, 1, true, Expresions::Neutral);
    gameManager->ReduceStreak();
    gameManager->OnCatchTinCan();
    garbageCollect->Play();
}

void ScoreManager::CatchVegetable() {
    faceSwap->ShowExpresion(Expresions::Happy, 1, true, Expresions::Neutral);
    gameManager->IncreaseStreak();
    gameManager->OnCatchVegetable();
    IncreaseScore();
    LaunchPhrase();
    vegetableCollect->Play();
}

void ScoreManager::IncreaseScore() {
    ++score;
    ShowScore();
}

void ScoreManager::ReduceScore() {
    // Never below 0: taking one from 0 leaves 0.
    score = std::max(score - 1, 0);
    ShowScore();
}

void ScoreManager::ShowScore() {
    scoreText->SetText(std::to_string(score));
    gameManager->SetScore(score);
}

void ScoreManager::LaunchPhrase() {
    if (floatingPhrases.empty()) return;
    floatingPhrases[std::size_t(lastPhrase)]->LaunchPhrase(
        phrasaeOrigin->Position(), gameManager->GetRandomPhrase(), phraseRotation.x, phraseRotation.y);
    // With three texts the turns go 0, 1, 2, 0, so the one used longest ago is next.
    lastPhrase = (lastPhrase + 1) % int(floatingPhrases.size());
}

REGISTER_TYPE(ScoreManager)

}
