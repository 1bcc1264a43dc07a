#pragma once
#include <deque>
#include <optional>
#include <vector>

#include "questions/records/Question.h"

namespace Kelvex::Questions {
using GamesFramework::Comms::Question;

/// The questions of one game, and which comes next: newer batches first, an easy one after a mistake, and nothing between
/// those that belong together. When it runs dry, the oldest ones come again.
class QuestionManager {
public:
    void AddQuestions(const std::vector<Question>& batch);
    /// None only if there never was any.
    std::optional<Question> RetrieveQuestion();
    /// The last one could not be asked: what belongs to it makes no sense alone.
    void LeaveSequence();
    /// Unless the last one was asked for as an easy one.
    void MakeNextQuestionEasy() { _nextIsEasy = !_justGotEasy; }

    /// Those that wait, the next one first.
    std::vector<Question> PrimaryQuestions() const { return {_primaryQuestions.rbegin(), _primaryQuestions.rend()}; }
    std::vector<Question> EasyQuestions() const { return {_easyQuestions.rbegin(), _easyQuestions.rend()}; }

private:
    using Questions = std::vector<Question>;
    Questions& ListOf(const Question& question) { return question.IsEasy() ? _easyQuestions : _primaryQuestions; }
    bool IsInSequence() const { return _lastAsked && _lastAsked->hasNext; }
    void Preload() const;
    /// The next one is the last of its list.
    Questions _primaryQuestions, _easyQuestions;
    bool _nextIsEasy = false, _justGotEasy = false;
    /// The last new one; none while old ones come again.
    std::optional<Question> _lastAsked;
    /// The oldest first.
    std::deque<Question> _askedQuestions;
};

}
