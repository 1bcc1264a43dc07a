#include "questions/guesses/AnswerSpamDetector.h"

#include <gtest/gtest.h>

#include <sstream>

namespace {

using namespace Kelvex::Questions;

/// Each attempt is "x" or "v", wrong or right, and when it was given, in milliseconds since the question came. One in capitals
/// is at the same question as the one before.
AnswerSpamDetector::Verdict Judge(const std::string& attempts) {
    AnswerSpamDetector::Reset();
    std::istringstream all(attempts);
    int number = 0;
    for (std::string attempt; all >> attempt;) {
        number = std::isupper(attempt[0]) ? number + 1 : 1;
        AnswerSpamDetector::RecordAnswer({1, "", std::tolower(attempt[0]) == 'v', 3, std::stoi(attempt.substr(1)), number}, true);
    }
    return AnswerSpamDetector::IsSpammer();
}

TEST(AnswerSpamDetectorTest, KnowsGuessesFromMistakes) {
    struct Case {
        const char* attempts;
        bool guesses;
        double mean;
    };
    for (auto& [attempts, guesses, mean] : {Case{"x1000 V2000 x1000 V2000 x1000", true, 1000},
                                            // Fast and right, or too few to tell
                                            {"v300 v300 v300 v300", false, 0},
                                            {"x500 V900 x500 X900 X1300", false, 0},
                                            // Only the time since the attempt before counts.
                                            {"x4000 X5200 V6000 x1000 V2000 x1000", true, 1800},
                                            // On the number keys another question comes after a mistake.
                                            {"x500 x500 x500", true, 500},
                                            {"x5000 x4900 x5100", false, 5000},
                                            // Both limits belong to it.
                                            {"x2500 V3000 x2500 V3000 x2500", true, 2500},
                                            {"x2501 V3000 x2501 V3000 x2501", false, 2501},
                                            // Long ago is forgotten.
                                            {"x100 V200 x100 V200 x100 V200 v900 v900 v900", false, 0}}) {
        auto verdict = Judge(attempts);
        EXPECT_EQ(verdict.isSpammer, guesses) << attempts;
        EXPECT_EQ(verdict.meanResponseTime, mean) << attempts;
    }
    AnswerSpamDetector::Reset();
}

}
