#include "questions/display/QuestionDisplay.h"

#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "questions/coins/GameWidgets.h"

namespace Kelvex::Questions {

void QuestionDisplay::OnStarted() {
    if (!_questionTracker) _questionTracker = World::Now().Find<QuestionTracker>(Also::Inactive);
    for (auto& display : Displays()) display->Initialise({this, &QuestionDisplay::AnswerQuestion});
    Hide();
}

std::array<Ref<JudgingDisplay>, 3> QuestionDisplay::Displays() const {
    return {_multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay};
}

Ref<JudgingDisplay> QuestionDisplay::DisplayFor(const std::string& type) const {
    if (type == "multiple_choice") return _multipleChoiceQuestionDisplay;
    if (type == "audio_only" || type == "cover") return _textInputQuestionDisplay;
    return type == "free_text" ? _mathsFTEQuestionDisplay : nullptr;
}

Ref<JudgingDisplay> QuestionDisplay::Shown() const {
    auto display = DisplayFor(_question.presentationType);
    return display ? display : _multipleChoiceQuestionDisplay;
}

void QuestionDisplay::PrepareQuestionForDisplay(const Question& question, int attempt, Callback<> onRenderComplete, Callback<> onError) {
    _question = question;
    _attempt = attempt;
    int preparation = ++_preparation;
    Assets::QuestionAssetDownloader::GetDownloader()->PreloadAssets(question,
        {this, [=, this] {
             if (preparation != _preparation) return;
             Shown()->PrepareQuestionForDisplay(_question);
             onRenderComplete();
         }},
        {this, [=, this](const HttpReply&) {
             if (preparation != _preparation) return;
             Log::Error("[QuestionDisplay] Could not retrieve assets for question: " + StrictJson::Write(_question));
             onError();
         }});
}

void QuestionDisplay::OnLateFrame() {
    if (!_behind) return;
    bool asks = false;
    for (auto& display : Displays()) asks |= display->Object().IsActive();
    _framesWithout = asks ? 0 : _framesWithout + 1;
    // From one question to the next it stays.
    constexpr int patience = 3;
    _behind->SetActive(_framesWithout < patience);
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
    if (auto display = DisplayFor(_question.presentationType)) display->SetUpCoinPanel(FirstAttempt());
    if (auto total = CoinTotal()) total->Hide();
}

void QuestionDisplay::Hide() {
    for (auto& display : Displays()) display->Hide();
    SetPromptActive(false);
}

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
