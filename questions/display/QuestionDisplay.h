#pragma once
#include <array>

#include "questions/display/JudgingDisplay.h"
#include "questions/media/QuestionAssetDownloader.h"
#include "questions/session/QuestionTracker.h"

namespace Kelvex::Questions {
using namespace Engine;

class CoinTotal;

/// The question panel of a game: it has a display for each way of answering, and gives each question to the right one.
class QuestionDisplay : public Component {
public:
    /// They come before the registered callbacks.
    Event<const std::string&> OnAnswerCorrect, OnAnswerIncorrect;
    /// Gets the question's value in coins and the answer.
    void RegisterCorrectAnswer(Callback<int, const std::string&> callback) { _correctAnswerActions.Add(std::move(callback)); }
    void RegisterIncorrectAnswer(Callback<const std::string&> callback) { _incorrectAnswerActions.Add(std::move(callback)); }

    /// Fetches the question's media first. One of the two is called, unless another question comes in between.
    void PrepareQuestionForDisplay(const Question& question, int attempt, Callback<> onRenderComplete, Callback<> onError);
    void Show();
    void Hide();
    void AnswerQuestion(std::string answer, bool correct);

    bool FirstAttempt() const { return _attempt == 1; }
    /// The scene's; it may have none.
    Ref<Questions::CoinTotal> CoinTotal() const;

    void OnStarted() override;
    void OnLateFrame() override;

private:
    std::array<Ref<JudgingDisplay>, 3> Displays() const;
    /// Null for a presentation that this version does not know.
    Ref<JudgingDisplay> DisplayFor(const std::string& presentationType) const;
    Ref<JudgingDisplay> Shown() const;
    void SetPromptActive(bool active);

    Ref<JudgingDisplay> _multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay;
    Ref<SceneObject> _checkAnswerPrompt;
    /// Lies between the scene and the question; none where the game goes on.
    Ref<SceneObject> _behind;
    /// The scene's, unless named.
    Ref<QuestionTracker> _questionTracker;

    Event<int, const std::string&> _correctAnswerActions;
    Event<const std::string&> _incorrectAnswerActions;
    Question _question;
    int _attempt = 0;
    /// Counts the questions to prepare: an outdated one does nothing.
    int _preparation = 0;
    /// Frames since a question was last seen.
    int _framesWithout = 0;
    DESCRIBE(QuestionDisplay, (Component), _multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay,
             _checkAnswerPrompt, _behind, _questionTracker)
};

}
