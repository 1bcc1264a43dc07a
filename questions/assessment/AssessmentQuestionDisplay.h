#pragma once
#include "engine/http/Http.h"
#include "questions/display/JudgingDisplay.h"

namespace Kelvex::Questions::Assets { class QuestionAssetDownloader; }

namespace Assessments {
using namespace Engine;
using Kelvex::Questions::JudgingDisplay;
using Kelvex::Questions::Question;

/// Shows each question of an assessment in the way that it is answered.
class AssessmentQuestionDisplay : public Component {
public:
    using OnFailure = Callback<const HttpReply&>;

    void SetAnswerSelectedCallback(Callback<std::string, bool> callback);
    /// Fetches pictures and voice first. Calls one of the two, unless another question comes in between.
    void PreloadQuestion(const Question& question, Callback<> onSucceeded, OnFailure onFailed);
    /// The one that was fetched last.
    void DisplayQuestion(const std::string& existingAnswer = "");
    void ShowSpinner();
    void Hide();
    void SubmitCurrentAnswer();
    /// Empty while nothing is shown.
    std::string CurrentAnswer() const;
    bool IsUsingTextInputQuestionDisplay() const;

    void OnCreated() override;
    void OnStarted() override;

private:
    Ref<JudgingDisplay> DisplayFor(const std::string& presentationType) const;

    Ref<JudgingDisplay> _multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay;
    Ref<SceneObject> _loadingSpinner;

    Ref<Kelvex::Questions::Assets::QuestionAssetDownloader> _questionAssetDownloader;
    Question _currentQuestion;
    Ref<JudgingDisplay> _currentQuestionTypeDisplay;
    /// Counts what was fetched: the outdated does nothing.
    int _preload = 0;
    DESCRIBE(AssessmentQuestionDisplay, (Component), _multipleChoiceQuestionDisplay, _textInputQuestionDisplay,
             _mathsFTEQuestionDisplay, _loadingSpinner)
};

}
