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

    /// Fetches the question's media first. One of the two is called, unless another question comes in between: the second if
    /// there is no way to answer it, or its media are missing or take too long.
    void PrepareQuestionForDisplay(const Question& question, int attempt, Callback<> onRenderComplete, Callback<> onError);
    /// The game waits for a question that is on its way: after a moment a sign says so.
    void Await(bool awaited) { _isAwaited = awaited; }
    void Show();
    void Hide();
    void AnswerQuestion(std::string answer, bool correct);
    /// Whether a press or a letter can be an answer by now. At first the child's hands are still playing.
    bool TakesAnswers() const;
    /// What of a typed text is: nothing too early, and no letters of keys that are held since then.
    std::string Meant(std::string typed) const;

    bool FirstAttempt() const { return _attempt == 1; }
    /// The scene's; it may have none.
    Ref<Questions::CoinTotal> CoinTotal() const;

    void OnStarted() override;
    void OnLateFrame() override;

private:
    std::array<Ref<JudgingDisplay>, 3> Displays() const;
    /// Null for a presentation that this version does not know: answers to choose from serve then.
    Ref<JudgingDisplay> KnownDisplay() const;
    Ref<JudgingDisplay> Shown() const;
    void GiveUp(const char* why);
    void SetPromptActive(bool active);

    Ref<JudgingDisplay> _multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay;
    Ref<SceneObject> _checkAnswerPrompt;
    /// Lies between the scene and the question; none where the game goes on.
    Ref<SceneObject> _behind;
    /// Says that a question is on its way.
    Ref<SceneObject> _waiting;
    /// In seconds: until that shows, and until another question is taken.
    float _waitingDelay = 0.5f, _mostPreparation = 8;
    /// The scene's, unless named.
    Ref<QuestionTracker> _questionTracker;

    Event<int, const std::string&> _correctAnswerActions;
    Event<const std::string&> _incorrectAnswerActions;
    Question _question;
    int _attempt = 0;
    /// Counts the questions to prepare: an outdated one does nothing.
    int _preparation = 0;
    bool _isPreparing = false, _isAwaited = false;
    Callback<> _onError;
    /// Seconds that the question takes to come, and that the child has seen none.
    float _prepares = 0, _waits = 0;
    /// How long the child has seen the question, and the keys that it still holds from playing.
    float _seen = 0;
    std::string _heldKeys;
    /// Frames since a question was last seen.
    int _framesWithout = 0;
    DESCRIBE(QuestionDisplay, (Component), _multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay,
             _checkAnswerPrompt, _behind, _waiting, _waitingDelay, _mostPreparation, _questionTracker)
};

}
