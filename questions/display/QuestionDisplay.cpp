/*
 * Takes a question from its download to its verdict. PrepareQuestionForDisplay keeps the question
 * and fetches its media, then fills the display that its presentation type selects, and Show
 * brings that one up. The displays send a judged answer to AnswerQuestion, which shows the result,
 * tells the tracker, gives the coins and informs listeners. OnLateFrame runs the clocks behind the
 * time limit, the waiting sign, the backdrop and the moment from which input counts.
 */
#include "questions/display/QuestionDisplay.h"

#include "engine/input/Input.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "questions/coins/GameWidgets.h"

namespace Kelvex::Questions {

namespace {
constexpr const char* missingMedia = "Could not retrieve assets for question: ";
}

void QuestionDisplay::OnStarted() {
    if (!_questionTracker) _questionTracker = World::Now().Find<QuestionTracker>(Also::Inactive);
    // The displays get their way to report an answer before Hide touches them.
    for (auto& display : Displays()) display->Initialise({this, &QuestionDisplay::AnswerQuestion});
    Hide();
}

std::array<Ref<JudgingDisplay>, 3> QuestionDisplay::Displays() const {
    return {_multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay};
}

// A "numeric_input" with one answer is typed; with two it gives null here, so Shown() falls back
// to multiple choice.
Ref<JudgingDisplay> QuestionDisplay::KnownDisplay() const {
    auto& type = _question.presentationType;
    if (type == "multiple_choice") return _multipleChoiceQuestionDisplay;
    if (type == "audio_only" || type == "cover") return _textInputQuestionDisplay;
    // A number with nothing else to choose would give itself away.
    bool isTyped = type == "free_text" || (type == "numeric_input" && _question.answers.size() < 2);
    return isTyped ? _mathsFTEQuestionDisplay : nullptr;
}

Ref<JudgingDisplay> QuestionDisplay::Shown() const {
    auto display = KnownDisplay();
    return display ? display : _multipleChoiceQuestionDisplay;
}

void QuestionDisplay::PrepareQuestionForDisplay(const Question& question, int attempt, Callback<> onRenderComplete, Callback<> onError) {
    _question = question;
    _attempt = attempt;
    _onError = std::move(onError);
    _isPreparing = true;
    _prepares = 0;
    // The callbacks below keep this number. If another question is prepared or GiveUp runs first,
    // _preparation has moved on and they return without a word to the caller.
    int preparation = ++_preparation;
    // This fails at once: onError runs before the method returns, so _onError has to be stored
    // above.
    if (!Shown()->CanBeAnswered(question)) return GiveUp("There is no way to answer this question: ");
    Assets::QuestionAssetDownloader::GetDownloader()->PreloadAssets(question,
        {this, [=, this] {
             if (preparation != _preparation) return;
             _isPreparing = false;
             Shown()->PrepareQuestionForDisplay(_question);
             onRenderComplete();
         }},
        {this, [=, this](const HttpReply&) {
             if (preparation == _preparation) GiveUp(missingMedia);
         }});
}

void QuestionDisplay::GiveUp(const char* why) {
    // Whatever still comes is too late.
    ++_preparation;
    _isPreparing = false;
    Log::Error("[QuestionDisplay] " + (why + StrictJson::Write(_question)));
    _onError();
}

void QuestionDisplay::OnLateFrame() {
    // Adds up time only while media are on their way. GiveUp clears _isPreparing, so one
    // preparation runs out once.
    if (_isPreparing && (_prepares += Time::Step()) > _mostPreparation) GiveUp(missingMedia);
    bool asks = false;
    for (auto& display : Displays()) asks |= display->Object().IsActive();
    // Until answers count, the list is refilled each frame and the next line keeps the keys that
    // are down. Afterwards it can only shrink: a key let go is off the list, and its next press
    // counts. This comes before _seen grows, so the list is fresh when answers begin to count.
    if (!TakesAnswers()) _heldKeys = " 0123456789abcdefghijklmnopqrstuvwxyz";
    std::erase_if(_heldKeys, [](char letter) { return !Input::KeyIsDown(Key(letter)); });
    // A frame that took long does not count whole: what it brought was not to be seen yet.
    _seen = asks ? _seen + std::min(Time::RealStep(), 0.1f) : 0;
    // Stays 0 while a question is seen or awaited. The backdrop below survives counts 1 and 2 and
    // goes at 3, so a short gap between questions does not make it flicker.
    _framesWithout = asks || _isAwaited ? 0 : _framesWithout + 1;
    _waits = asks || !_isAwaited ? 0 : _waits + Time::Step();
    if (_waiting) _waiting->SetActive(_waits > _waitingDelay);
    // From one question to the next it stays.
    constexpr int patience = 3;
    if (_behind) _behind->SetActive(_framesWithout < patience);
}

bool QuestionDisplay::TakesAnswers() const {
    constexpr float secondsToNotice = 0.4f;
    return _seen >= secondsToNotice;
}

std::string QuestionDisplay::Meant(std::string typed) const {
    if (!TakesAnswers()) return "";
    // With "1" still held, "1a" becomes "a". Capitals are lowered for the comparison only, and
    // signs that are not on the list, such as a point, pass.
    std::erase_if(typed, [this](unsigned char letter) { return _heldKeys.find(char(std::tolower(letter))) != _heldKeys.npos; });
    return typed;
}

Ref<CoinTotal> QuestionDisplay::CoinTotal() const { return World::Now().Find<Questions::CoinTotal>(); }

void QuestionDisplay::SetPromptActive(bool active) {
    if (_checkAnswerPrompt) _checkAnswerPrompt->SetActive(active);
}

void QuestionDisplay::Show() {
    SetPromptActive(false);
    auto shown = Shown();
    for (auto& display : Displays())
        if (!(display == shown)) display->Hide();
    shown->Show();
    // A presentation that fell back to multiple choice gets no coin panel set up.
    if (auto display = KnownDisplay()) display->SetUpCoinPanel(FirstAttempt());
    if (auto total = CoinTotal()) total->Hide();
}

void QuestionDisplay::Hide() {
    // Reset here and not left to OnLateFrame, which would miss a Hide and Show within one frame
    // and let the new question take answers at once.
    _seen = 0;
    for (auto& display : Displays()) display->Hide();
    SetPromptActive(false);
}

// The result is displayed before listeners hear of it, as they may go on to change what is shown.
// A wrong answer leaves early, so it gives no coins.
void QuestionDisplay::AnswerQuestion(std::string answer, bool correct) {
    for (auto& display : Displays())
        if (display->Object().IsActive()) {
            display->DisplayResult(correct);
            break;
        }
    if (!correct) SetPromptActive(true);
    if (_questionTracker) correct ? _questionTracker->AnsweredCorrectly(_question.value) : _questionTracker->AnsweredIncorrectly(_question.value);
    if (!correct) {
        OnAnswerIncorrect(answer);
        return _incorrectAnswerActions(answer);
    }
    // Coins are for a first attempt. A later right answer still reports the question's value to
    // the listeners below.
    if (FirstAttempt()) {
        for (auto& display : Displays())
            if (display->Object().IsActive()) display->GiveCoinReward();
        if (auto total = CoinTotal()) total->GainCoins(_question.value);
    }
    OnAnswerCorrect(answer);
    _correctAnswerActions(_question.value, answer);
}

REGISTER_TYPE(QuestionDisplay)

}
