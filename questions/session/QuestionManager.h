#pragma once
#include <deque>
#include <optional>
#include <vector>

#include "questions/records/Question.h"

namespace Kelvex::Questions {
using GamesFramework::Comms::Question;

/// The questions of one game, and which comes next: newer batches first, sequences kept together, an easy one after a
/// mistake. When it runs dry, the oldest ones come again.
class QuestionManager {
public:
    void AddQuestions(const std::vector<Question>& batch);
    /// None only if there never was any.
    std::optional<Question> RetrieveQuestion();
    /// Unless the last one was asked for as an easy one.
    void MakeNextQuestionEasy() { _nextIsEasy = !_justGotEasy; }

    /// Those that wait, the next one first.
    std::vector<Question> PrimaryQuestions() const { return {_primaryQuestions.rbegin(), _primaryQuestions.rend()}; }
    std::vector<Question> EasyQuestions() const { return {_easyQuestions.rbegin(), _easyQuestions.rend()}; }

private:
    void Preload() const;
    /// The next one is the last of its list.
    std::vector<Question> _primaryQuestions, _easyQuestions;
    bool _nextIsEasy = false, _justGotEasy = false;
    std::optional<Question> _lastAsked;
    std::deque<Question> _askedQuestions;
};

}
