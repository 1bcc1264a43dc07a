/*
 * Shows a question on a fixed set of answer buttons and reports the choice to the listener kept by
 * the base class. Preparing a question picks the answers that fit, fills or blanks the buttons and
 * clears what was chosen or typed. A pointer or the keyboard then reaches a button's SelectAnswer,
 * which marks and locks it and calls the display's SelectAnswer; that one locks the other buttons
 * and tells the listener. DisplayResult finds the chosen button through _selectedAnswer, so it has
 * to come before Hide, which clears it.
 */
#include "questions/display/MultipleChoice.h"

#include <limits>

#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "online/staff/StaffTools.h"
#include "online/user/User.h"
#include "questions/display/AnswerButton.h"

namespace Kelvex::Questions {

namespace {
bool IsSuperUser() {
    auto user = ::Common::User::Current();
    return user && user->IsSuperUser;
}

// Lets a typed 5 match an answer written £5. The length comes from the sign itself because £ and €
// take more than one byte in UTF-8.
std::string_view WithoutCurrency(std::string_view text) {
    for (std::string_view sign : {"£", "$", "€"})
        if (text.starts_with(sign)) return text.substr(sign.size());
    return text;
}
}

void MultipleChoiceAnswerButton::OnCreated() { _button->onClick.Add({this, &MultipleChoiceAnswerButton::SelectAnswer}); }

void MultipleChoiceAnswerButton::SetContent(const OrderedAnswer& answer, float letterSize) {
    _answer = answer;
    _isValid = answer.IsValid();
    _content->Write(answer.body, letterSize);
    // Comes before the staff colour, which the normal look would otherwise cover.
    ResetButton();
    // Staff see which one is right.
    if (answer.isCorrect && IsSuperUser()) Colour(_correctLook);
}

void MultipleChoiceAnswerButton::Colour(PlateLook look) { _button->Object().Find<Plate>()->SetLook(look); }

void MultipleChoiceAnswerButton::ResetButton() {
    Colour(_normalLook);
    _button->SetChosen(false);
    _tick->SetActive(false);
    _cross->SetActive(false);
    for (auto& fragment : Object().FindAllBelow<Fragment>(Also::Inactive)) fragment->AdjustAnyUIElements(_defaultTextColour, true);
    _button->Object().Find<Plate>()->takesPointers = true;
    _isLocked = false;
}

void MultipleChoiceAnswerButton::SelectAnswer() {
    // The keyboard calls this directly, so turning off the plate's pointers is not enough and the
    // lock is checked here too.
    if (!_isValid || _isLocked) return;
    PreSelectAnswer();
    _onAnswer(_answer.body);
}

void MultipleChoiceAnswerButton::PreSelectAnswer() {
    _button->SetChosen(true);
    LockAnswer();
}

void MultipleChoiceAnswerButton::LockAnswer() {
    _button->Object().Find<Plate>()->takesPointers = false;
    _isLocked = true;
}

void MultipleChoiceAnswerButton::SetBlank() {
    _isValid = false;
    _answer = {};
}

void MultipleChoiceAnswerButton::DisplayCorrectState() {
    _button->SetChosen(false);
    Colour(_answer.isCorrect ? _correctLook : _incorrectLook);
    (_answer.isCorrect ? _tick : _cross)->SetActive(true);
    if (!_answer.isCorrect) Animate::Punch(Object(), Animate::Of::LocalPosition, {10, 0, 0}, 0.3f);
}

void MultipleChoiceQuestionDisplay::OnCreated() {
    for (auto& button : _answerButtons) button->RegisterForQuestionAnswered({this, &MultipleChoiceQuestionDisplay::SelectAnswer});
}

/// With more answers than buttons the right one is among those shown.
std::vector<OrderedAnswer> MultipleChoiceQuestionDisplay::AnswersToShow(const Question& question) const {
    std::vector<OrderedAnswer> valid;
    // Whether an answer is right is decided by comparing its text with question.answer.
    for (auto& answer : question.answers)
        if (answer.IsValid()) valid.push_back({answer.body, answer.body == question.answer});
    auto places = std::ptrdiff_t(_answerButtons.size());
    if (std::ptrdiff_t(valid.size()) <= places) return valid;
    // With 4 buttons and 6 valid answers, a right one in sixth place changes places with the
    // fourth, and the last two are cut off. If none beyond the fourth is right, the first four
    // stay.
    auto right = std::find_if(valid.begin() + places, valid.end(), [](auto& answer) { return answer.isCorrect; });
    if (right != valid.end()) std::swap(*right, valid[std::size_t(places - 1)]);
    valid.resize(std::size_t(places));
    return valid;
}

bool MultipleChoiceQuestionDisplay::CanBeAnswered(const Question& question) const {
    return std::ranges::any_of(AnswersToShow(question), &OrderedAnswer::isCorrect);
}

void MultipleChoiceQuestionDisplay::PrepareQuestionForDisplay(const Question& question) {
    if (_tryAgain) _tryAgain->SetActive(false);
    _currentQuestion = question;
    _hasQuestion = true;
    _selectedAnswer.clear();
    _typed.clear();
    _content->SetContent(question.textNoAnswer);
    readAloud->SetContent(question.audioPath);
    _imageFragmentViewer->CanMaximiseImages = true;
    auto answers = AnswersToShow(question);
    // All as large as the longest: a larger one would look like a hint.
    float letterSize = std::numeric_limits<float>::max();
    for (auto& answer : answers) letterSize = std::min(letterSize, _answerButtons[0]->LetterSizeFor(answer));
    for (std::size_t i = 0; i < _answerButtons.size(); ++i) {
        auto& button = _answerButtons[i];
        bool isUsed = i < answers.size();
        button->Object().SetActive(isUsed);
        if (isUsed) button->SetContent(answers[i], letterSize);
        else button->SetBlank();
    }
    // Has to be last: SelectAnswer locks the buttons, and SetContent would unlock them again. The
    // listener hears the answer before this method returns.
    if (Vovez::SkipQuestionsTool::ShouldSkipQuestions()) SelectAnswer(AnswerToSkipWith(question));
}

std::string AnswerToSkipWith(const Question& question) {
    // The question's own answer comes first. Without one a valid answer is drawn at random, and
    // the result is empty if there is none.
    if (!question.answer.empty()) return question.answer;
    std::vector<std::string> valid;
    for (auto& answer : question.answers)
        if (answer.IsValid()) valid.push_back(answer.body);
    return valid.empty() ? "" : valid[std::size_t(Random::Int(0, int(valid.size())))];
}

void MultipleChoiceQuestionDisplay::Show() {
    if (!_hasQuestion) return;
    Object().SetActive(true);
    _layout->Refresh();
    readAloud->Show();
}

void MultipleChoiceQuestionDisplay::Hide() {
    _selectedAnswer.clear();
    readAloud->Hide();
    Object().SetActive(false);
}

void MultipleChoiceQuestionDisplay::PreselectAnswer(const std::string& answer) {
    // Marks the earlier answer without telling the listener, which Submit does. The other buttons
    // are left as they are.
    _selectedAnswer = answer;
    for (auto& button : _answerButtons)
        if (button->IsValidAnswer() && button->AnswerBody() == answer) button->PreSelectAnswer();
}

void MultipleChoiceQuestionDisplay::Submit() { _answerSelectedCallback(_selectedAnswer, _selectedAnswer == _currentQuestion.answer); }

void MultipleChoiceQuestionDisplay::SelectAnswer(const std::string& answer) {
    _selectedAnswer = answer;
    for (auto& button : _answerButtons) {
        if (button->IsValidAnswer() && button->AnswerBody() != answer) button->ResetButton();
        // Follows the reset, which would undo the lock.
        button->LockAnswer();
    }
    _imageFragmentViewer->HideIfVisible();
    _imageFragmentViewer->CanMaximiseImages = false;
    // Whoever hears it may allow pictures again.
    _answerSelectedCallback(answer, answer == _currentQuestion.answer);
}

void MultipleChoiceQuestionDisplay::OnFrame() {
    for (char key : TypedAnswerFor(Object())) TakeKey(key);
}

void MultipleChoiceQuestionDisplay::TakeKey(char key) {
    constexpr double pause = 1, never = std::numeric_limits<double>::infinity();
    // A deadline is set only when the typed text begins no answer. The next key uses it up, and if
    // that key comes after it the old text is dropped first.
    if (Time::RealSeconds() > std::exchange(_forgetAt, never)) _typed.clear();
    if (key == '\b') {
        if (!_typed.empty()) _typed.pop_back();
        return;
    }
    // The text must begin with a minus or a digit, but later characters may be others, as in 1/2.
    if (_typed.empty() && key != '-' && (key < '0' || key > '9')) return;
    bool isDone = key == '\r';
    if (!isDone) _typed += key;
    std::vector<Ref<MultipleChoiceAnswerButton>> begunSo;
    Ref<MultipleChoiceAnswerButton> meant;
    for (auto& button : _answerButtons) {
        auto number = WithoutCurrency(button->AnswerBody());
        if (!button->IsValidAnswer() || !number.starts_with(_typed)) continue;
        begunSo.push_back(button);
        if (number == _typed) meant = button;
    }
    // With the answers cat, dog and fox, a 3 begins none of them and so means the third button.
    // For 0 and the minus the subtraction below wraps round to a huge number, which fails the
    // range check.
    bool isPlace = begunSo.empty() && _typed.size() == 1;
    if (isPlace) {
        auto place = std::size_t(key - '1');
        if (place < _answerButtons.size()) meant = _answerButtons[place];
    } else if (begunSo.size() == 1) {
        // With 20, 30 and 40 a typed 2 leaves one candidate, which is taken on Return or once a 0
        // completes it.
        if (isDone) meant = begunSo[0];
    } else if (!isDone) {
        // A 1 may yet become 14 or 16, unless Return says that it is all.
        meant = nullptr;
    }
    if (meant || isPlace || isDone) _typed.clear();
    // No answer begins like that: after a pause the child begins anew.
    else if (begunSo.empty()) _forgetAt = Time::RealSeconds() + pause;
    if (meant) meant->SelectAnswer();
}

void MultipleChoiceQuestionDisplay::DisplayResult(bool answeredCorrectly) {
    _imageFragmentViewer->HideIfVisible();
    _imageFragmentViewer->CanMaximiseImages = !answeredCorrectly;
    for (auto& button : _answerButtons) {
        if (button->IsValidAnswer() && button->AnswerBody() == _selectedAnswer) button->DisplayCorrectState();
        // After a wrong answer the buttons stay locked too, until ResetButton opens them, as it
        // does when a question is prepared.
        button->LockAnswer();
    }
    if (answeredCorrectly) return;
    if (_tryAgain) _tryAgain->SetActive(true);
    if (coinPanel) coinPanel->HideCoinReward();
}

REGISTER_TYPE(MultipleChoiceAnswerButton)
REGISTER_TYPE(MultipleChoiceQuestionDisplay)

}
