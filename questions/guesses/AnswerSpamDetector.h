#pragma once
#include "online/records/Answer.h"

/// Notices when a child guesses: quick answers, most of them wrong, over the last few questions. One for the process.
namespace Kelvex::Questions::AnswerSpamDetector {

using GamesFramework::Comms::Answer;

struct Verdict {
    bool isSpammer = false;
    /// Of the wrong attempts, in milliseconds; 0 when there were too few to tell.
    double meanResponseTime = 0;
    float accuracy = 0;
};

/// With repetition a wrong question may be asked again: its attempts count as one question.
void RecordAnswer(const Answer& answer, bool repeatIncorrectQuestions);
Verdict IsSpammer();
void Reset();

}
