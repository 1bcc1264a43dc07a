/*
 * Lets staff run questions by hand. The pool harness syncs questions into a display manager, asks
 * them and reports the answers to its own session. The display harness puts one question into a
 * copy of the panel, either a stored example or a step downloaded from the questions service; both
 * ways meet in Prepare. The cache view keeps a list of keys from the updates of one media cache
 * and writes it into its text.
 */
#include "questions/harness/QuestionHarnesses.h"

#include "core/audio/SimpleMixer.h"
#include "engine/http/Url.h"
#include "engine/json/JsonText.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "online/config/Deployment.h"
#include "online/requests/NetworkingUtil.h"
#include "questions/media/QuestionMediaCache.h"

namespace Kelvex::Questions {

namespace {

std::string List(std::string heading, const std::vector<Question>& questions) {
    for (auto& question : questions) heading += Format("{0}: {1}\n", {question.id, question.textNoAnswer});
    return heading;
}

}

void QuestionPoolTestHarness::OnStarted() {
    ReadyToGetQuestions();
    // Right and wrong answers share one callback, so the session gets the answer in both cases.
    Callback<const Answer&> report{this, [this](const Answer& answer) { _gameApiSession.SetAnswer(answer); }};
    _questionDisplayManager->RegisterForCorrectAnswer(report);
    _questionDisplayManager->RegisterForWrongAnswer(report);
}

void QuestionPoolTestHarness::Sync() {
    // Refuses until ReadyToGetQuestions has been called, which OnStarted does.
    if (!_readyToGetQuestions) return ReportError("Not yet ready to sync");
    _gameApiSession.CheckForQuestions({this, [this](const Synchronisation::QuestionsResponse& response) {
                                           // The questions go into the manager before the pools
                                           // are listed, so the lists include what this sync
                                           // brought.
                                           _questionDisplayManager->AddQuestions(response.questions);
                                           _syncQuestionsLog->SetText(List("Questions in latest sync:\n", response.questions));
                                           ShowPools();
                                       }},
                                      {this, [this] { ReportError("Failed to sync"); }});
}

void QuestionPoolTestHarness::AskQuestion() {
    _questionDisplayManager->AskQuestion();
    ShowPools();
}

void QuestionPoolTestHarness::ShowPools() {
    _primaryQuestionsLog->SetText(List("Questions in primary pool:\n", _questionDisplayManager->PrimaryQuestions()));
    _easyQuestionsLog->SetText(List("Questions in easy pool:\n", _questionDisplayManager->EasyQuestions()));
}

void QuestionPoolTestHarness::ReportError(const std::string& message) {
    Log::Error(message);
    _errorLog->Object().SetActive(true);
    // Messages add up, one on each line; earlier ones stay.
    _errorLog->SetText(_errorLog->GetText() + message + "\n");
}

REGISTER_TYPE(QuestionPoolTestHarness)

namespace Testing {

namespace {

// The part of a downloaded step that is read here: its questions, of which OnFetched shows the
// first.
struct DownloadedQuestion {
    std::vector<Question> sequence;
    DESCRIBE(DownloadedQuestion, (), sequence)
};
REGISTER_TYPE(DownloadedQuestion)

/// Empty for an environment that there is not.
std::string QuestionsServiceOf(const std::string& environment) {
    auto& domain = Deployment::Current().domain;
    // Production has no part of its own in the host name; test and dev put theirs between
    // "questions" and the domain. Names must match exactly, so "Test" counts as unknown.
    if (environment == "production") return "https://questions." + domain;
    if (environment == "test" || environment == "dev") return "https://questions." + environment + "." + domain;
    return "";
}

}

void QuestionDisplayTestHarness::OnCreated() {
    // The listeners below go to the copy and not to the template.
    _questionDisplay = Copy(_questionDisplayTemplate, &Object());
    _questionDisplay->RegisterCorrectAnswer([](int, const std::string&) { Log::Info("[Questions TestHarness] Correct"); });
    _questionDisplay->RegisterIncorrectAnswer([](const std::string&) { Log::Info("[Questions TestHarness] Wrong"); });
    Audio::SimpleMixer::Instance().EnableAudioForNonSpellingGame();
}

void QuestionDisplayTestHarness::GenerateQuestion() {
    auto& all = *_exampleQuestions;
    // The order gives the numbers of ChooseExample their meaning: 0 is small, 3 is audio only.
    // Moving an entry changes what the existing numbers show.
    const Question* examples[] = {&all.small, &all.large, &all.cover, &all.audio_only};
    // ChooseExample stores any number, so the range is checked here; one outside it does nothing.
    if (_questionType >= 0 && _questionType < int(std::size(examples))) Prepare(*examples[_questionType]);
}

void QuestionDisplayTestHarness::Prepare(const Question& question) {
    Log::Info(question.textNoAnswer);
    // The panel is shown through the callback and not right here, so the display decides when the
    // question is ready.
    _questionDisplay->PrepareQuestionForDisplay(question, 1, {this, &QuestionDisplayTestHarness::ShowQuestion}, {});
}

void QuestionDisplayTestHarness::ToggleMute() {
    auto& mixer = Audio::SimpleMixer::Instance();
    mixer.ToggleMute();
    // The label names what the next press does, so it is read after the switch: muted gives
    // "Unmute".
    _muteButtonText->SetText(mixer.IsMuted() ? "Unmute" : "Mute");
}

void QuestionDisplayTestHarness::FetchQuestion() {
    auto &environment = _serverInputField->GetText(), &step = _stepRefInputField->GetText();
    if (environment.empty() || step.empty()) return;
    auto service = QuestionsServiceOf(environment);
    if (service.empty()) return Log::Warning("There is no such environment: " + environment);
    // The step is escaped so that a character such as "&" stays part of the value and does not
    // begin another parameter.
    Networking::NetworkingUtil::Get(service + "/questions?step_refs=" + EscapeUrl(step),
                                    Networking::OnText(this, &QuestionDisplayTestHarness::OnFetched),
                                    Networking::OnError([](int, const std::string& error) {
                                        Log::Error("Error downloading step from questions");
                                        Log::Error(error);
                                    }), {});
}

void QuestionDisplayTestHarness::OnFetched(const std::string& reply) {
    // It is a list of one.
    std::optional<DownloadedQuestion> found;
    // Cuts off the first and last character, the brackets of the list, and reads what is between
    // as one object. An empty list "[]" has two characters, so nothing is read and the error below
    // is logged.
    if (reply.size() > 2) found = TolerantJson::Read<DownloadedQuestion>(std::string_view(reply).substr(1, reply.size() - 2));
    if (!found || found->sequence.empty()) return Log::Error("The questions service has no such step");
    Prepare(found->sequence.front());
}

void CacheView::OnCreated() {
    // Generic because each cache has its own update type. Here it is reduced to whether the key
    // was added; every other kind of update counts as a removal.
    auto watch = [this](auto& cache) {
        using Type = typename std::decay_t<decltype(cache)>::UpdateType;
        cache.OnCacheUpdated.Add({this, [this](const std::string& key, Type type) { Update(key, type == Type::Added); }});
    };
    // One cache is watched, chosen when the view is created. The list is built from updates alone.
    if (_cacheType == CacheType::Image) watch(QuestionImageCache::Instance());
    else watch(QuestionAudioCache::Instance());
}

void CacheView::Update(const std::string& key, bool isAdded) {
    auto held = std::find(_currentCache.begin(), _currentCache.end(), key);
    if (isAdded) _currentCache.push_back(key);
    else if (held != _currentCache.end()) _currentCache.erase(held);
    std::string lines;
    // The line break goes before each name except the first, so none is left at the end.
    for (auto& name : _currentCache) lines += (lines.empty() ? "" : "\n") + name;
    Object().Find<Text>()->SetText(lines);
}

REGISTER_TYPE(ExampleQuestionDatabase)
REGISTER_TYPE(QuestionDisplayTestHarness)
REGISTER_TYPE(CacheView)

}
}
