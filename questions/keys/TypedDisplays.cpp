#include "questions/keys/TypedDisplays.h"

#include "engine/language/Culture.h"
#include "online/records/Activity.h"
#include "online/staff/StaffTools.h"
#include "online/user/User.h"
#include "questions/display/MultipleChoice.h"

namespace Kelvex::Questions {

namespace {
bool SkipsQuestions() {
    auto user = ::Common::User::Current();
    return user && user->IsSuperUser && Vovez::SkipQuestionsTool::ShouldSkipQuestions();
}
}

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
    if (!_onScreenCapsLock) SetShift(false);
}

void Keyboard::ToggleCapsLock() {
    _onScreenCapsLock = !_onScreenShiftEnabled;
    SetShift(_onScreenCapsLock);
}

void Keyboard::SetShift(bool on) {
    _onScreenShiftEnabled = on;
    if (!on) _onScreenCapsLock = false;
    for (auto& key : _onScreenKeyboardContainer->FindAllBelow<KeyboardButton>(Also::Inactive)) on ? key->SwitchToUpper() : key->SwitchToLower();
}

void Keyboard::InputSubmitted(const std::string& text) {
    // Whoever hears the answer may ask again at once.
    Deactivate();
    _targetQuestionDisplay->AnswerTextQuestion(text);
}

void TextInputQuestionDisplay::Initialise(Callback<std::string, bool> answerSelected) {
    _answerSelectedCallback = std::move(answerSelected);
    if (coinAndReadAloudParent) coinAndReadAloudParent->SetActive(true);
}

void TextInputQuestionDisplay::PrepareQuestionForDisplay(const Question& question) {
    _currentQuestion = question;
    _hasQuestion = _isOpen = true;
    questionAudio->PrepareAudio(question.audioPath);
    textInput->SetGhostWord(question.presentationType == "cover" ? question.answer : "");
    textInput->PrepareForQuestion();
    _keyboard->ClearInput();
    if (SkipsQuestions()) AnswerTextQuestion(question.answer);
}

void TextInputQuestionDisplay::Show() {
    if (!_hasQuestion) return;
    Object().SetActive(true);
    if (_currentQuestion.HasAudio()) questionAudio->PlayAudio();
    _keyboard->Activate();
}

void TextInputQuestionDisplay::Hide() {
    questionAudio->StopAudio();
    _keyboard->Deactivate();
    Object().SetActive(false);
}

void TextInputQuestionDisplay::AnswerTextQuestion(const std::string& text) {
    _isOpen = false;
    textInput->SetTyped(text);
    auto& answer = _currentQuestion.answer;
    auto from = text.find_first_not_of(" \t\r\n"), to = text.find_last_not_of(" \t\r\n");
    auto typed = from == text.npos ? "" : text.substr(from, to - from + 1);
    // A name needs its capital; other words may have any.
    auto first = answer.substr(0, answer.size() > 1 && (answer[1] & 0xC0) == 0x80 ? 2 : 1);
    bool isName = Culture::Current().Lower(first) != first;
    _answerSelectedCallback(text, !answer.empty() && (isName ? typed == answer : Culture::EqualIgnoringCase(typed, answer)));
}

void TextInputQuestionDisplay::OnLateFrame() {
    if (_isOpen) textInput->SetTyped(_keyboard->CurrentInput());
}

void TextInputQuestionDisplay::SetUpCoinPanel(bool firstAttempt) {
    if (firstAttempt && coinPanel) coinPanel->SetCoinValue(_currentQuestion.value);
}
void TextInputQuestionDisplay::GiveCoinReward() {
    if (coinPanel) coinPanel->GiveCoinReward();
}

void TextInputQuestionDisplay::DisplayResult(bool answeredCorrectly) {
    if (answeredCorrectly) return textInput->AnswerCorrectly();
    textInput->AnsweredIncorrectly(_currentQuestion.answers.empty() ? _currentQuestion.answer : _currentQuestion.answers[0].body);
    if (coinPanel) coinPanel->HideCoinReward();
}

void MathsFTEQuestionDisplay::OnCreated() {
    if (readAloud && !readAloudEnabled) readAloud->Object().SetActive(false);
    _inputSystem->Initialise(*this);
}

void MathsFTEQuestionDisplay::Initialise(Callback<std::string, bool> answerSelected) {
    _answerSelectedCallback = std::move(answerSelected);
    if (coinAndReadAloudParent) coinAndReadAloudParent->SetActive(true);
}

void MathsFTEQuestionDisplay::AllowViewer(bool allowed) {
    if (_imageFragmentViewer) _imageFragmentViewer->CanMaximiseImages = allowed;
}

void MathsFTEQuestionDisplay::PrepareQuestionForDisplay(const Question& question) {
    _selectedAnswer.clear();
    _inputSystem->Clear();
    _currentQuestion = question;
    _hasQuestion = true;
    _content->SetContent(question.textNoAnswer);
    if (readAloud && readAloudEnabled) readAloud->SetContent(question.audioPath);
    AllowViewer(true);
    auto assessment = std::dynamic_pointer_cast<Activities::AssessmentActivity>(Activities::Activity::Current());
    assessment && !assessment->expanded_fte_keyboard ? _inputSystem->DisableExtraChars() : _inputSystem->EnableExtraChars();
    _questionTextInput->SetGhostWord("");
    _questionTextInput->PrepareForQuestion();
    _inputSystem->StartListening();
    _listeningToInput = true;
    if (!SkipsQuestions()) return;
    InputSubmitted(AnswerToSkipWith(question));
    _inputSystem->Clear();
}

void MathsFTEQuestionDisplay::Show() {
    if (!_hasQuestion) return;
    Object().SetActive(true);
    if (readAloud && readAloudEnabled) readAloud->Show();
    FitViewport();
    if (handednessFteHandler) handednessFteHandler->Apply();
    if (_layout) _layout->Refresh();
}

void MathsFTEQuestionDisplay::FitViewport() const {
    if (!_expandViewportIfAbleTo || !_viewportRectTf) return;
    bool isShared = (readAloud && readAloud->Object().IsActiveInScene()) || (coinPanel && coinPanel->Object().IsActiveInScene());
    _viewportRectTf->SetOffsets({isShared ? _contractedViewportLeft : _expandedViewportLeft, _viewportRectTf->OffsetMin().y},
                                _viewportRectTf->OffsetMax());
}

void MathsFTEQuestionDisplay::Hide() {
    _selectedAnswer.clear();
    if (readAloud && readAloudEnabled) readAloud->Hide();
    Object().SetActive(false);
}

void MathsFTEQuestionDisplay::PreselectAnswer(const std::string& answer) {
    _inputSystem->Clear();
    _inputSystem->ProcessString(answer);
}

void MathsFTEQuestionDisplay::OnLateFrame() {
    if (!_listeningToInput) return;
    _selectedAnswer = _inputSystem->CurrentInput();
    _questionTextInput->SetTyped(_selectedAnswer);
}

void MathsFTEQuestionDisplay::InputSubmitted(const std::string& text) {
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

void MathsFTEQuestionDisplay::SetUpCoinPanel(bool firstAttempt) {
    if (firstAttempt && coinPanel) coinPanel->SetCoinValue(_currentQuestion.value);
}
void MathsFTEQuestionDisplay::GiveCoinReward() {
    if (coinPanel) coinPanel->GiveCoinReward();
}

void MathsFTEQuestionDisplay::DisplayResult(bool answeredCorrectly) {
    if (_imageFragmentViewer) _imageFragmentViewer->HideIfVisible();
    AllowViewer(!answeredCorrectly);
    if (answeredCorrectly) return _questionTextInput->AnswerCorrectly();
    _questionTextInput->AnsweredIncorrectly(_currentQuestion.answer);
    if (coinPanel) coinPanel->HideCoinReward();
}

REGISTER_TYPE(Keyboard)
REGISTER_TYPE(TextInputQuestionDisplay)
REGISTER_TYPE(MathsFTEQuestionDisplay)

}
