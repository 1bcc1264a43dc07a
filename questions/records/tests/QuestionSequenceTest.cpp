/*
 * Follows one sequence of two questions from its unloaded media to its last question, then
 * compares it with others made from the same questions. The order of the steps matters, as
 * downloads, SetAsked() and Next() all change the sequence for the checks that follow.
 */
#include "questions/records/QuestionSequence.h"

#include <gtest/gtest.h>

#include "questions/preview/QuestionPreviewManager.h"

namespace {

using namespace Kelvex::GamesFramework::Questions;
using Kelvex::GamesFramework::Comms::OrderedAnswer;
using Kelvex::GamesFramework::Comms::Priority;
using Kelvex::Questions::QuestionPreviewManager;

TEST(QuestionSequenceTest, KnowsTheMediaItNeedsAndWhatWasAsked) {
    auto first = QuestionPreviewManager::CreateQuestion(7, Priority::PRIMARY, "image(a.png) or image(b.png)?", true);
    auto second = QuestionPreviewManager::CreateQuestion(3, Priority::PRIMARY, "Which?", false);
    second.audioPath = "which.wav";
    QuestionSequence sequence({first, second});
    std::string needed;
    for (auto& asset : sequence.Assets) needed += asset.RelativePath + (asset.AssetType == QuestionAssetType::Audio ? "! " : " ");
    EXPECT_EQ(needed, "a.png b.png which.wav! ");
    EXPECT_EQ(sequence.Id(), 7);
    // The check comes before the completion, so it sees none, one and two of the three assets
    // done: a single missing file holds the sequence back.
    for (auto& asset : sequence.Assets) {
        EXPECT_FALSE(sequence.IsDownloadedAndNotAsked());
        asset.DownloadState = DownloadState::Completed;
    }
    EXPECT_TRUE(sequence.IsDownloadedAndNotAsked());
    sequence.SetAsked(true);
    EXPECT_FALSE(sequence.IsDownloadedAndNotAsked());
    // SetAsked() leaves the reading position alone, so Next() still starts with the first
    // question.
    EXPECT_EQ(sequence.Next()->id, 7);
    EXPECT_EQ(sequence.Next()->id, 3);
    EXPECT_EQ(sequence.Next(), nullptr);
    // The same questions are the same sequence, whatever their numbers are.
    first.id = 70;
    QuestionSequence again({first, second}), other({second, first});
    EXPECT_TRUE(sequence == again);
    EXPECT_EQ(sequence.Hash(), again.Hash());
    EXPECT_NE((OrderedAnswer{"4", true}.Hash()), (OrderedAnswer{"4", false}.Hash()));
    EXPECT_FALSE(sequence == other);
}

}
