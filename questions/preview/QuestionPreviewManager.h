#pragma once
#include "core/timer/Timer.h"
#include "engine/ui/TextInput.h"
#include "online/records/AssessmentRecords.h"
#include "questions/display/JudgingDisplay.h"

namespace Kelvex::Questions {
using namespace Engine;

/// For staff: shows any question, by its number, as a child sees it. It sits on the panel that asks for the number.
class QuestionPreviewManager : public Component {
public:
    enum class QuestionDisplayType { MultipleChoice, MathsFTE, MathsFTE_Tests };
    QuestionDisplayType CurrentDisplayType = QuestionDisplayType::MultipleChoice;

    /// Fetches the question whose number was typed; only a whole number is looked up.
    void ButtonHandler();
    /// For the next question.
    void OnQuestionFormatChanged(int type);
    void OnGotQuestion(const Question& question) { OnGotQuestions({question}); }
    void OnGotQuestions(std::vector<Question> all);
    void AskNextQuestion();
    void OnAnswerSelected(const std::string& answer, bool correct);
    /// One to try things out with: "a" is right, "b" to "d" are not.
    static Question CreateQuestion(int id, GamesFramework::Comms::Priority priority, const std::string& content, bool hasNext);

    void OnCreated() override;
    void OnStarted() override { HideDisplays(); }

private:
    static constexpr float DELAY_BETWEEN_QUESTIONS = 1.5f;
    std::array<Ref<JudgingDisplay>, 3> Displays() const;
    void HideDisplays();
    void ShowQuestion();
    void OnError(int code, const std::string& error);
    void EndPreview();

    Ref<TextInput> questionIdInputField;
    Ref<JudgingDisplay> _multipleChoiceQuestionDisplay, _mathsFTEQuestionDisplay, _mathsFTEQuestionDisplayExpanded;
    Ref<SceneObject> ranOutOfQuestionsMessage;
    /// Texts to try out in place of the question's own.
    bool useCustomText = false, useSmallText = false;
    std::string smallText, largeText;

    std::vector<Question> questions;
    int currentQuestionIndex = -1;
    DESCRIBE(QuestionPreviewManager, (Component), questionIdInputField, _multipleChoiceQuestionDisplay, _mathsFTEQuestionDisplay,
             _mathsFTEQuestionDisplayExpanded, ranOutOfQuestionsMessage, useCustomText, useSmallText, smallText, largeText,
             ButtonHandler, OnQuestionFormatChanged)
};

Question ToQuestion(const PreviewQuestion& source);

}
