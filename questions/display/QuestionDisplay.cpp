#include "questions/display/QuestionDisplay.h"

#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "questions/coins/GameWidgets.h"

namespace Kelvex::Questions {

namespace {
SceneObject& ObjectOf(const Ref<IJudgingDisplay>& display) { return dynamic_cast<Component&>(*display).Object(); }
}

void QuestionDisplay::OnStarted() {
    if (!_questionTracker) _questionTracker = World::Now().Find<QuestionTracker>(Also::Inactive);
    for (auto& display : Displays()) display->Initialise({this, &QuestionDisplay::AnswerQuestion});
    Hide();
}

std::array<Ref<IJudgingDisplay>, 3> QuestionDisplay::Displays() const {
    return {_multipleChoiceQuestionDisplay, _textInputQuestionDisplay, _mathsFTEQuestionDisplay};
}

Ref<IJudgingDisplay> QuestionDisplay::DisplayFor(const std::string& type) const {
    if (type == "multiple_choice") return _multipleChoiceQuestionDisplay;
    if (type == "audio_only" || type == "cover") return _textInputQuestionDisplay;
    return type == "free_text" ? _mathsFTEQuestionDisplay : nullptr;
}

Ref<IJudgingDisplay> QuestionDisplay::Shown() const {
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
    for (auto& display : Displays()) asks |= ObjectOf(display).IsActive();
    _framesWithout = asks ? 0 : _framesWithout + 1;
    // From one question to the next it stays.
    constexpr int patience = 3;
    _behind->SetActive(_framesWithout < patience);
}

void QuestionDisplay::SetPromptActive(bool active) {
    if (_checkAnswerPrompt) _checkAnswerPrompt->SetActive(active);
}

void QuestionDisplay::Show() {
    SetPromptActive(false);
    auto shown = Shown();
    for (auto& display : Displays())
        if (!(display == shown)) display->Hide();
    shown->Show();
    if (auto display = DisplayFor(_question.presentationType)) display->SetUpCoinPanel(_attempt == 1);
    if (auto total = World::Now().Find<CoinTotal>()) total->Hide();
}

void QuestionDisplay::Hide() {
    for (auto& display : Displays()) display->Hide();
    SetPromptActive(false);
}

void QuestionDisplay::AnswerQuestion(std::string answer, bool correct) {
    for (auto& display : Displays())
        if (ObjectOf(display).IsActive()) {
            display->DisplayResult(correct);
            break;
        }
    if (!correct) SetPromptActive(true);
    if (_questionTracker) correct ? _questionTracker->AnsweredCorrectly(_question.value) : _questionTracker->AnsweredIncorrectly(_question.value);
    if (!correct) {
        OnAnswerIncorrect(answer);
        return _incorrectAnswerActions(answer);
    }
    if (_attempt == 1) {
        for (auto& display : Displays())
            if (ObjectOf(display).IsActive()) display->GiveCoinReward();
        if (auto total = World::Now().Find<CoinTotal>()) total->GainCoins(_question.value);
    }
    OnAnswerCorrect(answer);
    _correctAnswerActions(_question.value, answer);
}

REGISTER_TYPE(QuestionDisplay)

}
