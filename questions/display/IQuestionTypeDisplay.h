#pragma once
#include <string>

#include "questions/records/Question.h"

namespace Kelvex::Questions {
using GamesFramework::Comms::Question;

/// One way of showing a question and taking its answer: by choosing, by spelling, by number keys. Games, assessments
/// and the question preview drive it.
class IQuestionTypeDisplay {
public:
    virtual ~IQuestionTypeDisplay() = default;
    /// What is chosen or typed at the moment.
    virtual std::string CurrentAnswer() const = 0;
    virtual const Question& CurrentQuestion() const = 0;
    /// Its pictures and sounds are already there.
    virtual void PrepareQuestionForDisplay(const Question& question) = 0;
    /// Shows an answer that was given earlier.
    virtual void PreselectAnswer(const std::string& answer) = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    /// As though the child had confirmed the current answer.
    virtual void Submit() = 0;
    virtual void SetUpCoinPanel(bool firstAttempt) = 0;
};

}
