/*
 * Asks questions whose answer is typed, and judges the answer. The text display gets it from
 * Keyboard, which wraps an input handler and adds shift and caps lock; the maths display is itself
 * the target of its handler. In both, preparing resets the line, each late frame copies the input
 * into it while the question is open, and submission ends that copying before the callback hears
 * the verdict. DisplayResult then marks the line.
 */
#include "questions/keys/TypedDisplays.h"

#include "core/text/StringExtension.h"
#include "engine/language/Culture.h"
#include "engine/object/World.h"
#include "engine/text/Utf16.h"
#include "online/records/Activity.h"
#include "online/staff/StaffTools.h"
#include "questions/display/MultipleChoice.h"
#include "questions/session/IQuestionedGame.h"

namespace Kelvex::Questions {

using Vovez::SkipQuestionsTool;

void Keyboard::Activate() {
    Object().SetActive(true);
    _onScreenKeyboardContainer->SetActive(true);
    _inputSystem->StartListening();
    SetShift(false);
}

void Keyboard::Deactivate() {
    _inputSystem->StopListening();
    Object().SetActive(false);
}

void Keyboard::ProcessString(const std::string& text) {
    _inputSystem->ProcessString(text);
    // Shift holds for one key press only, unless caps lock keeps it.
    if (!_onScreenCapsLock) SetShift(false);
}

void Keyboard::ToggleCapsLock() {
    // Goes by shift and not by the lock: with shift off both come on, with shift on both go off.
    _onScreenCapsLock = !_onScreenShiftEnabled;
    SetShift(_onScreenCapsLock);
}

void Keyboard::SetShift(bool on) {
    _onScreenShiftEnabled = on;
    if (!on) _onScreenCapsLock = false;
    // Hidden keys are switched too, so they show the right case when they appear.
    for (auto& key : _onScreenKeyboardContainer->FindAllBelow<KeyboardButton>(Also::Inactive)) on ? key->SwitchToUpper() : key->SwitchToLower();
}

void Keyboard::InputSubmitted(const std::string& text) {
    // Whoever hears the answer may ask again at once.
    Deactivate();
    _targetQuestionDisplay->AnswerTextQuestion(text);
}

void TextInputQuestionDisplay::PrepareQuestionForDisplay(const Question& question) {
    _currentQuestion = question;
    _hasQuestion = _isOpen = true;
    questionAudio->PrepareAudio(question.audioPath);
    textInput->SetGhostWord(question.presentationType == "cover" ? question.answer : "");
    textInput->PrepareForQuestion();
    _keyboard->ClearInput();
    // Comes last because the answer callback runs inside this call and may already prepare the
    // next question.
    if (SkipQuestionsTool::ShouldSkipQuestions()) AnswerTextQuestion(question.answer);
}

void TextInputQuestionDisplay::Show() {
    if (!_hasQuestion) return;
    Object().SetActive(true);
    if (_currentQuestion.HasAudio()) questionAudio->PlayAudio();
    // The keyboard starts listening only here, not when the question is prepared.
    _keyboard->Activate();
}

void TextInputQuestionDisplay::Hide() {
    questionAudio->StopAudio();
    _keyboard->Deactivate();
    Object().SetActive(false);
}

void TextInputQuestionDisplay::AnswerTextQuestion(const std::string& text) {
    // Keeps OnLateFrame from writing the keyboard's input over the submitted answer.
    _isOpen = false;
    textInput->SetTyped(text);
    auto& answer = _currentQuestion.answer;
    auto typed = GamesFramework::Utils::StringExtension::Trim(text);
    // A name needs its capital; other words may have any.
    auto first = ToUtf8(ToCodePoints(answer).substr(0, 1));
    // A first letter that lowering changes marks a name: for "Paris", "paris" is wrong. For "dog",
    // "Dog" is right as well.
    bool isName = Culture::Current().Lower(first) != first;
    // Spaces around the text are ignored for the verdict, but the callback gets the text as it was
    // typed. A question without an answer is never answered rightly.
    _answerSelectedCallback(text, !answer.empty() && (isName ? typed == answer : Culture::EqualIgnoringCase(typed, answer)));
}

bool TextInputQuestionDisplay::CanBeAnswered(const Question& question) const {
    // The typed text is trimmed before it is compared, so an answer with spaces at its ends could
    // never be matched.
    return !question.answer.empty() && GamesFramework::Utils::StringExtension::Trim(question.answer) == question.answer;
}

void TextInputQuestionDisplay::OnLateFrame() {
    if (_isOpen) textInput->SetTyped(_keyboard->CurrentInput());
}

void TextInputQuestionDisplay::DisplayResult(bool answeredCorrectly) {
    if (answeredCorrectly) return textInput->AnswerCorrectly();
    // The first listed answer is shown as the correction; the plain answer stands in when there is
    // no list.
    textInput->AnsweredIncorrectly(_currentQuestion.answers.empty() ? _currentQuestion.answer : _currentQuestion.answers[0].body);
    if (coinPanel) coinPanel->HideCoinReward();
}

void MathsFTEQuestionDisplay::OnCreated() {
    if (readAloud && !readAloudEnabled) readAloud->Object().SetActive(false);
    _inputSystem->Initialise(*this);
}

void MathsFTEQuestionDisplay::AllowViewer(bool allowed) {
    if (_imageFragmentViewer) _imageFragmentViewer->CanMaximiseImages = allowed;
}

/// An assessment may do without. A game has them, also while an assessment is the child's task.
bool MathsFTEQuestionDisplay::HasExtraChars() const {
    // Null when there is no current activity or it is of another kind; both count as no
    // assessment, and the extra keys are shown.
    auto assessment = std::dynamic_pointer_cast<Activities::AssessmentActivity>(Activities::Activity::Current());
    return !assessment || assessment->expanded_fte_keyboard || World::Now().Find<IQuestionedGame>();
}

void MathsFTEQuestionDisplay::PrepareQuestionForDisplay(const Question& question) {
    _selectedAnswer.clear();
    _inputSystem->Clear();
    _currentQuestion = question;
    _hasQuestion = true;
    _content->SetContent(question.textNoAnswer);
    if (readAloud && readAloudEnabled) readAloud->SetContent(question.audioPath);
    AllowViewer(true);
    HasExtraChars() ? _inputSystem->EnableExtraChars() : _inputSystem->DisableExtraChars();
    _questionTextInput->SetGhostWord("");
    _questionTextInput->PrepareForQuestion();
    // Listening begins with the preparation, before Show, unlike in the text display.
    _inputSystem->StartListening();
    _listeningToInput = true;
    if (!SkipQuestionsTool::ShouldSkipQuestions()) return;
    // Goes past the input handler, so its filter and character limit do not touch this answer.
    InputSubmitted(AnswerToSkipWith(question));
    _inputSystem->Clear();
}

void MathsFTEQuestionDisplay::Show() {
    if (!_hasQuestion) return;
    Object().SetActive(true);
    if (readAloud && readAloudEnabled) readAloud->Show();
    // Must follow the showing of the read aloud button, as the width depends on whether that is
    // active in the scene.
    FitViewport();
    if (handednessFteHandler) handednessFteHandler->Apply();
    if (_layout) _layout->Refresh();
}

void MathsFTEQuestionDisplay::FitViewport() const {
    if (!_expandViewportIfAbleTo || !_viewportRectTf) return;
    bool isShared = (readAloud && readAloud->Object().IsActiveInScene()) || (coinPanel && coinPanel->Object().IsActiveInScene());
    // Only the left edge moves: further in when the read aloud button or the coins need the room,
    // otherwise out to the expanded value.
    _viewportRectTf->SetOffsets({isShared ? _contractedViewportLeft : _expandedViewportLeft, _viewportRectTf->OffsetMin().y},
                                _viewportRectTf->OffsetMax());
}

void MathsFTEQuestionDisplay::Hide() {
    _selectedAnswer.clear();
    if (readAloud && readAloudEnabled) readAloud->Hide();
    Object().SetActive(false);
}

void MathsFTEQuestionDisplay::PreselectAnswer(const std::string& answer) {
    // Cleared first, so the answer replaces what was typed and is not added to it. It passes the
    // same filter as typing and arrives only while the handler listens.
    _inputSystem->Clear();
    _inputSystem->ProcessString(answer);
}

void MathsFTEQuestionDisplay::OnLateFrame() {
    // Submission empties the handler's input; without this check the next frame would wipe the
    // submitted answer from the line.
    if (!_listeningToInput) return;
    _selectedAnswer = _inputSystem->CurrentInput();
    _questionTextInput->SetTyped(_selectedAnswer);
}

void MathsFTEQuestionDisplay::InputSubmitted(const std::string& text) {
    // Listening ends before the callback is called, since that may prepare another question, which
    // starts it again. The verdict needs an exact match, with neither trimming nor a change of
    // case.
    _inputSystem->StopListening();
    _listeningToInput = false;
    _selectedAnswer = text;
    _questionTextInput->SetTyped(text);
    if (_imageFragmentViewer) _imageFragmentViewer->HideIfVisible();
    AllowViewer(false);
    // Whoever hears it may allow pictures again.
    _answerSelectedCallback(text, text == _currentQuestion.answer);
}

void MathsFTEQuestionDisplay::ShowImageFragmentViewer(AssetRef<Sprite> picture) {
    if (_imageFragmentViewer) _imageFragmentViewer->Show(std::move(picture));
}

void MathsFTEQuestionDisplay::DisplayResult(bool answeredCorrectly) {
    if (_imageFragmentViewer) _imageFragmentViewer->HideIfVisible();
    // After a wrong answer the pictures can be enlarged again, to look at the question once more;
    // after a right one they stay closed.
    AllowViewer(!answeredCorrectly);
    if (answeredCorrectly) return _questionTextInput->AnswerCorrectly();
    _questionTextInput->AnsweredIncorrectly(_currentQuestion.answer);
    if (coinPanel) coinPanel->HideCoinReward();
}

REGISTER_TYPE(Keyboard)
REGISTER_TYPE(TextInputQuestionDisplay)
REGISTER_TYPE(MathsFTEQuestionDisplay)

}
