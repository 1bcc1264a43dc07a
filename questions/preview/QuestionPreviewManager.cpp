/*
 * Runs a preview from a typed number to the last answer. ButtonHandler looks the number up,
 * converts the reply and hands it on as a list of one. AskNextQuestion then preloads the media,
 * ShowQuestion picks the display, and a chosen answer leads after a pause to the next question.
 * The list and its index carry the state between these callbacks. When the list is used up, or
 * after an error, EndPreview hides the displays and brings the panel back.
 */
#include "questions/preview/QuestionPreviewManager.h"

#include <charconv>

#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/animation/Animate.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "questions/media/QuestionAssetDownloader.h"

namespace Kelvex::Questions {

// Where several answers are marked correct, the last one becomes the question's answer; with none
// it stays empty. hasNext, priority and value keep their defaults.
Question ToQuestion(const PreviewQuestion& source) {
    Question question;
    question.id = source.id;
    question.textNoAnswer = source.body;
    question.presentationType = source.presentation_type;
    question.audioPath = source.audio_path;
    for (auto& answer : source.answers) {
        question.answers.push_back({answer.body, answer.correct});
        if (answer.correct) question.answer = answer.body;
    }
    return question;
}

Question QuestionPreviewManager::CreateQuestion(int id, GamesFramework::Comms::Priority priority, const std::string& content, bool hasNext) {
    Question question;
    question.id = id;
    question.textNoAnswer = std::to_string(id) + ": " + content;
    question.answer = "a";
    // answer is a std::string, so the comparison is by letters and not by address.
    for (auto* body : {"a", "b", "c", "d"}) question.answers.push_back({body, body == question.answer});
    question.hasNext = hasNext;
    question.priority = priority == GamesFramework::Comms::Priority::EASY ? "EASY" : "PRIMARY";
    return question;
}

// The order must match QuestionDisplayType, whose number is the index in ShowQuestion.
std::array<Ref<JudgingDisplay>, 3> QuestionPreviewManager::Displays() const {
    return {_multipleChoiceQuestionDisplay, _mathsFTEQuestionDisplay, _mathsFTEQuestionDisplayExpanded};
}

void QuestionPreviewManager::OnCreated() {
    for (auto& display : Displays()) display->Initialise({this, &QuestionPreviewManager::OnAnswerSelected});
}

void QuestionPreviewManager::HideDisplays() {
    for (auto& display : Displays()) display->Hide();
}

void QuestionPreviewManager::ButtonHandler() {
    auto& text = questionIdInputField->GetText();
    int id = 0;
    auto [end, problem] = std::from_chars(text.data(), text.data() + text.size(), id);
    // The whole text must be a number: "12a" stops before the end, " 12" and "+12" are not taken,
    // and too large a number sets problem. "-5" gets through.
    if (text.empty() || problem != std::errc() || end != text.data() + text.size())
        return Log::Warning("This is no question's number: " + text);
    ::Synchronisation::WebAPI::GetQuestionWithID(id, {this, [this](const std::optional<PreviewQuestion>& found) {
        // The panel stays open here, so another number can be typed.
        if (!found) return Log::Warning("Got null question returned from web!");
        auto question = *found;
        if (useCustomText) question.body = useSmallText ? smallText : largeText;
        Log::Info("Got question: " + WriteJson(KindOf<PreviewQuestion>().Write(&question, {})));
        OnGotQuestion(ToQuestion(question));
        Object().SetActive(false);
    }}, {this, &QuestionPreviewManager::OnError});
}

void QuestionPreviewManager::OnQuestionFormatChanged(int type) {
    constexpr const char* names[] = {"MultipleChoice", "MathsFTE", "MathsFTE_Tests"};
    // Checked before the number indexes names and becomes an enum value.
    if (type < 0 || type > 2) throw std::out_of_range("There is no such way of showing a question");
    // ShowQuestion reads this late, so a question that is still loading already appears in the new
    // format.
    CurrentDisplayType = QuestionDisplayType(type);
    Log::Info(std::string("CurrentDisplayType set to ") + names[type]);
}

void QuestionPreviewManager::OnGotQuestions(std::vector<Question> all) {
    questions = std::move(all);
    // AskNextQuestion counts up first, so -1 makes it begin at 0; an empty list ends the preview
    // at once.
    currentQuestionIndex = -1;
    AskNextQuestion();
}

void QuestionPreviewManager::AskNextQuestion() {
    if (++currentQuestionIndex >= int(questions.size())) return EndPreview();
    Assets::QuestionAssetDownloader::GetDownloader()->PreloadAssets(
        questions[std::size_t(currentQuestionIndex)], {this, &QuestionPreviewManager::ShowQuestion},
        {this, [this](const HttpReply& reply) { OnError(reply.status, reply.error); }});
}

void QuestionPreviewManager::ShowQuestion() {
    // The format may have changed since the last question, so all displays are hidden and not just
    // the one about to show.
    HideDisplays();
    auto display = Displays()[std::size_t(CurrentDisplayType)];
    display->PrepareQuestionForDisplay(questions.at(std::size_t(currentQuestionIndex)));
    display->Show();
}

void QuestionPreviewManager::OnAnswerSelected(const std::string& answer, bool correct) {
    Log::Info("Selected answer: " + answer + ". Correct: " + (correct ? "True" : "False"));
    Animate::Call(*this, DELAY_BETWEEN_QUESTIONS, {this, &QuestionPreviewManager::AskNextQuestion});
}

void QuestionPreviewManager::EndPreview() {
    ranOutOfQuestionsMessage->SetActive(true);
    Object().SetActive(true);
    HideDisplays();
}

void QuestionPreviewManager::OnError(int code, const std::string& error) {
    // Both a failed lookup and failed media end here. EndPreview is passed to the error screen
    // instead of being called at once.
    auto message = Utils::SafeString::Format(ScriptLocalization::Errors::QuestionPreviewManager_ErrorGettingQuestionPreview_MessageFormat(), code, error);
    ::Common::Components::HumanReadableErrorScreen::DisplayErrorScreen(message, ScriptLocalization::Buttons::Okay(),
                                                                       {this, &QuestionPreviewManager::EndPreview}, false);
}

REGISTER_TYPE(QuestionPreviewManager)

}
