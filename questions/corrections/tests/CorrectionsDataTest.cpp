/*
 * Checks the arithmetic of the record without a scene: accuracy is 0 with no questions, wrong
 * answers earn no coins, and Reset brings the counts back to 0.
 */
#include "questions/corrections/CorrectionsData.h"

#include <gtest/gtest.h>

namespace {

TEST(CorrectionsDataTest, CountsFirstAttempts) {
    Corrections::CorrectionsData data;
    EXPECT_EQ(data.Accuracy(), 0);
    for (int i = 0; i < 10; ++i) data.HandleCorrectAnswer(3);
    for (int i = 0; i < 5; ++i) data.HandleIncorrectAnswer({"1 + 1 =", "2", "3"});
    EXPECT_NEAR(data.Accuracy(), 66.67f, 0.01f);
    EXPECT_EQ(data.CoinsAwarded, 30);
    EXPECT_EQ(data.RightAnswers(), 10);
    data.Reset();
    EXPECT_EQ(data.TotalQuestions + data.CoinsAwarded + int(data.Corrections.size()), 0);
}

}
