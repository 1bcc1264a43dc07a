#pragma once
#include "core/timer/Timer.h"
#include "questions/display/QuestionDisplay.h"
#include "questions/session/QuestionManager.h"

namespace Kelvex::Questions {
using GamesFramework::Comms::Answer;

/// Asks a game's questions: takes them from the pool, shows them, tells everybody how they were answered, and asks again
/// after a mistake.
class QuestionDisplayManager : public Component {
public:
    // In the order registered: at once, and after the child has had a moment to look.
    using OnAnswer = Callback<const Answer&>;
    void RegisterForCorrectAnswer(OnAnswer callback) { _onCorrect.Add(std::move(callback)); }
    void RegisterForWrongAnswer(OnAnswer callback) { _onWrong.Add(std::move(callback)); }
    void RegisterPostCorrectAnswer(OnAnswer callback) { _postCorrect.Add(std::move(callback)); }
    void RegisterPostWrongAnswer(OnAnswer callback) { _postWrong.Add(std::move(callback)); }
    void RegisterForError(Callback<const std::string&> callback) { _onError.Add(std::move(callback)); }

    void AddQuestions(const std::vector<Question>& batch);
    /// The next one.
    void AskQuestion();
    void Show();
    /// A question whose media are still on their way stays hidden too.
    void Hide();

    std::vector<Question> PrimaryQuestions() const { return _questionManager.PrimaryQuestions(); }
    std::vector<Question> EasyQuestions() const { return _questionManager.EasyQuestions(); }
    bool IsMathsFTEQuestion() const { return _asked && _asked->Asked().IsFreeText(); }

    void OnCreated() override;
    void OnFrame() override;

private:
    void AskNext();
    void Ask();
    void OnPrepared();
    void OnNotToBeAsked();
    void OnRight(int value, const std::string& answer);
    void OnWrongAnswer(const std::string& answer);
    void GoOnAfterMistake(const Answer& answer, int asking);

    Ref<QuestionDisplay> _questionDisplayTemplate;
    /// In seconds.
    float _incorrectLockout = 2, _correctLockout = 0.5f;

    QuestionManager _questionManager;
    Event<const Answer&> _onCorrect, _postCorrect, _onWrong, _postWrong;
    Event<const std::string&> _onError;
    Ref<QuestionDisplay> _questionDisplay;
    Games::Common::Timer _timer;
    std::optional<GamesFramework::Questions::AskableQuestion> _asked;
    int _currentQuestionAttempt = 0;
    /// Of the whole game, repeats included.
    int _askings = 0;
    bool _haveQuestions = false, _isPrepared = false, _isWanted = false;
    /// Questions in a row that could not be asked.
    int _failures = 0;
    DESCRIBE(QuestionDisplayManager, (Component), _questionDisplayTemplate, _incorrectLockout, _correctLockout)
};

}
