#include "questions/guesses/AnswerSpamDetector.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

using namespace Kelvex::Questions;

/// Each attempt is "x" or "v", wrong or right, and when it was given, in milliseconds since the question came.
AnswerSpamDetector::Verdict Judge(const std::string& attempts) {
    AnswerSpamDetector::Reset();
    std::istringstream all(attempts);
    for (std::string attempt; all >> attempt;)
        AnswerSpamDetector::RecordAnswer({1, "", attempt[0] == 'v', 3, std::stoi(attempt.substr(1)), 1}, true);
    return AnswerSpamDetector::IsSpammer();
}

TEST(AnswerSpamDetectorTest, KnowsGuessesFromMistakes) {
    struct Case {
        const char* attempts;
        bool guesses;
        double mean;
    };
    for (auto& [attempts, guesses, mean] : {Case{"x1000 v2000 x1000 v2000 x1000", true, 1000},
                                            // Fast and right, or too few to tell
                                            {"v300 v300 v300 v300", false, 0},
                                            {"x500 v900 x500 x900 x1300", false, 0},
                                            // Only the time since the attempt before counts.
                                            {"x4000 x5200 v6000 x1000 v2000 x1000", true, 1800},
                                            // Both limits belong to it.
                                            {"x2500 v3000 x2500 v3000 x2500", true, 2500},
                                            {"x2501 v3000 x2501 v3000 x2501", false, 2501},
                                            // Long ago is forgotten.
                                            {"x100 v200 x100 v200 x100 v200 v900 v900 v900", false, 0}}) {
        auto verdict = Judge(attempts);
        EXPECT_EQ(verdict.isSpammer, guesses) << attempts;
        EXPECT_EQ(verdict.meanResponseTime, mean) << attempts;
    }
    AnswerSpamDetector::Reset();
}

}
