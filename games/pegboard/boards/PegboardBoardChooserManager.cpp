/*
 * Sets up the board for a game and later raises what some of its buckets pay. One board is picked
 * at random and shown; then a few of its buckets are chosen and a few of its gems made special.
 * The gems change at once, but the chosen buckets keep their points until UpdateBuckets arrives,
 * and RevertBuckets puts the old ones back. The board has to be picked first, as both searches go
 * through it.
 */
#include "games/pegboard/boards/PegboardBoardChooserManager.h"

#include "games/pegboard/score/PegboardTriggers.h"

namespace Kelvex::Games::Pegboard {

namespace {
/// Any of them, which is then no longer in the list.
Ref<PegboardScoreStateMessage> TakeRandom(std::vector<Ref<PegboardScoreStateMessage>>& from) {
    // The list must not be empty, or there is nothing to take; both callers check. What is taken
    // is erased, so one bucket or gem can't be drawn twice.
    auto at = from.begin() + Random::Int(0, int(from.size()));
    auto taken = *at;
    from.erase(at);
    return taken;
}
}

std::vector<Ref<PegboardScoreStateMessage>> FindOnBoard(const SceneObject& board, PegboardScoreTypeEnum type) {
    std::vector<Ref<PegboardScoreStateMessage>> found;
    for (int i = 0; i < board.ChildCount(); ++i)
        for (int k = 0; k < board.Child(i).ChildCount(); ++k)
            if (auto score = board.Child(i).Child(k).Find<PegboardScoreStateMessage>(); score && score->ScoreType() == type) found.push_back(score);
    return found;
}

// The buckets of the last round

void PegboardPointsBucketRandomiser::OnEnter(SceneObject& board) {
    scoreStateDuplicateMessages = FindOnBoard(board, PegboardScoreTypeEnum::Slot);
    // Four by default; with only three buckets on the board, the fourth call finds the list empty
    // and does nothing.
    for (int i = 0; i < amountOfPointBuckets; ++i) ChooseRandomBuckets();
}

void PegboardPointsBucketRandomiser::ProcessPegboardBucketRandomiserStateMessage(const PegboardBucketRandomiserStateMessage& message) {
    switch (message.pegboardBucketRandomiserEnum) {
        case PegboardBucketRandomiserEnum::ChoseNewBuckets: return ChooseRandomBuckets();
        case PegboardBucketRandomiserEnum::UpdateBuckets: return UpdateRandomBuckets();
        case PegboardBucketRandomiserEnum::RevertBuckets: return RevertRandomBuckets();
    }
}

void PegboardPointsBucketRandomiser::ChooseRandomBuckets() {
    if (scoreStateDuplicateMessages.empty()) return;
    auto bucket = TakeRandom(scoreStateDuplicateMessages);
    // The best comes first.
    auto place = std::size_t(PegboardPointEnum::High) - std::size_t(bucket->PegboardPointRank());
    // High is 2 and Low is 0, so a Medium bucket takes place 2 - 1 = 1, which pays 75 by default;
    // at() throws if the list is too short. The present points are noted for RevertRandomBuckets.
    chosenRandomScores.push_back({bucket, bucket->PointAmount(), higherScores.at(place), bucket->Object().FindBelow<Text>(Also::Inactive)});
}

void PegboardPointsBucketRandomiser::UpdateRandomBuckets() {
    for (auto& chosen : chosenRandomScores) {
        chosen.bucket->SetPointAmount(chosen.newScore);
        if (auto trigger = chosen.bucket->Object().Find<PegboardPointTrigger>()) trigger->UpdateTextScore();
    }
    TextGlowTween();
}

void PegboardPointsBucketRandomiser::RevertRandomBuckets() {
    for (auto& chosen : chosenRandomScores) chosen.bucket->SetPointAmount(chosen.originalScore);
}

void PegboardPointsBucketRandomiser::TextGlowTween() {
    for (auto& chosen : chosenRandomScores) {
        if (!chosen.scoreText) continue;
        // The text is captured by value, since the later steps run when the loop has long moved
        // on. Join lets the punch play along with the first glow.
        auto glow = [this, text = chosen.scoreText](Colour to) { return Animate::Value(*text, &Graphic::GetColour, &Graphic::SetColour, to, glowTweenTime); };
        Sequence()
            .Append([=, this] { return glow(glowColour); })
            .Join([this, text = chosen.scoreText] { return Animate::Punch(text->Object(), Animate::Of::Scale, doPunchScale, doPunchTweenTime, 0, 0.1f); })
            .Append([=, this] { return glow(originalColour); })
            .Start(*this);
    }
}

// Special gems

void PegboardRandomStarChanger::OnEnter(SceneObject& board) {
    auto gems = FindOnBoard(board, PegboardScoreTypeEnum::Gem);
    // With gemAmounts at 3 and only two gems, both become special and the loop ends.
    for (int i = 0; i < gemAmounts && !gems.empty(); ++i) UpdateGem(*TakeRandom(gems));
}

void PegboardRandomStarChanger::UpdateGem(PegboardScoreStateMessage& gem) const {
    gem.Object().Find<SpriteRenderer>()->sprite = specialSprite;
    gem.SetPointAmount(SPECIAL_POINTS);
}

// Boards

void PegboardBoardChooserManager::OnEnter() {
    ChooseRandomBoard();
    pointsBucketRandomiser->OnEnter(*currentBoard);
    randomStarChanger->OnEnter(*currentBoard);
}

void PegboardBoardChooserManager::ProcessJob(const PegboardMessage& message) {
    if (auto* buckets = dynamic_cast<const PegboardBucketRandomiserStateMessage*>(&message))
        pointsBucketRandomiser->ProcessPegboardBucketRandomiserStateMessage(*buckets);
}

void PegboardBoardChooserManager::ChooseRandomBoard() {
    auto index = std::size_t(Random::Int(0, int(boards.size())));
    currentBoard = boards.at(index);
    for (auto& board : boards) board->SetActive(board == currentBoard);
    // Pictures go by the same index as the boards; without one for this board, the background
    // keeps what it has.
    if (backgroundSprite && index < boardSprites.size() && boardSprites[index]) backgroundSprite->sprite = boardSprites[index];
}

REGISTER_TYPE(PegboardPointsBucketRandomiser)
REGISTER_TYPE(PegboardRandomStarChanger)
REGISTER_TYPE(PegboardBoardChooserManager)

}
