#include "games/minigolf/MiniGolfGame.h"

#include <charconv>

#include "engine/language/Format.h"
#include "engine/language/Language.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::MiniGolf {

using Common::ResultType;

void MiniGolfGame::OnCreated() {
    Game::OnCreated();
    auto& events = MiniGolfEvents::Instance();
    events.onResultsPropagated.Add({this, [this](const MiniGolfCourseResultsContainer& results) { FinishGame(results.TotalScore(), &results); }});
    events.onBallStopped.Add({this, &MiniGolfGame::OnBallStopped});
    courseManager->Initialise(*this, *miniGolfBall, numberOfHoles);
    if (scorepad) scorepad->Initialise(courseManager->Courses());
    gameUICanvasGroup->SetOpacity(0);
    _gameLifecycle->GameInitialisationComplete();
}

void MiniGolfGame::OnFrame() { _timer.Tick(Time::Step()); }

void MiniGolfGame::StartGame() {
    _initialised = true;
    _timer.AddEvent(float(gameLength), {this, [this] { FinishGame(-1, nullptr); }});
    AskQuestion();
}

void MiniGolfGame::AskQuestion() {
    if (!_initialised) return;
    _gameLifecycle->AskQuestion();
    gameUICanvasGroup->SetOpacity(0);
}

void MiniGolfGame::CorrectAnswerLockoutEnded(const Common::Answer&) {
    _gameLifecycle->HideQuestions();
    MiniGolfEvents::Instance().onCorrectAnswerLockoutEnded();
    gameUICanvasGroup->SetOpacity(1);
}

void MiniGolfGame::OnBallStopped(MiniGolfBallController& ball, bool reachedHole) {
    if (reachedHole) return;
    if (!ball.OutOfShots()) return AskQuestion();
    if (auto& course = courseManager->CurrentCourse()) course->OnCourseOver(false);
}

void MiniGolfGame::FinishGame(int score, const MiniGolfCourseResultsContainer* results) {
    if (_gameLifecycle->FinishedPlaying()) return;
    if (results)
        _gameLifecycle->ShowLocalGameResults({{results->TotalScore(), ResultType::MainScore}, {results->TotalShotsTaken(), ResultType::ShotsFired},
                                              {results->HolesUnderPar(), ResultType::Bonus}, {results->HolesInOne(), ResultType::Tricks}});
    else
        _gameLifecycle->ShowLocalGameResults({{Language::Now().Text("Common/DidNotFinish_SinglePlayer"), ResultType::MainScore}});
    _gameLifecycle->FinishPlaying(score, true);
    _timer.AddEvent(endScreenDelay, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

float* MiniGolfGameConfigApplier::ValueOf(const std::string& id) const {
    auto body = ball->Object().Find<Body>();
    auto& surface = ball->Object().Find<Collider>()->OwnMaterial();
    if (id == "ball_angular_drag") return &body->spinDamping;
    if (id == "ball_drag") return &body->damping;
    if (id == "ball_mass") return &body->mass;
    if (id == "ball_max_hit_force") return &ball->maxForce;
    if (id == "ball_bounciness") return &surface.bounce;
    if (id == "ball_dynamic_friction") return &surface.friction;
    if (id == "ball_static_friction") return &surface.grip.emplace(surface.grip.value_or(surface.friction));
    return nullptr;
}

void MiniGolfGameConfigApplier::OnDataNotFound(GameConfigManager::GameConfigElementBase& element, const std::string& id) {
    if (id == "ball_apply_force_linearly") element.Initialise(ball->ApplyPowerLinearly ? "True" : "False");
    else if (auto* value = ValueOf(id)) element.Initialise(FormatValue(*value).Text());
}

void MiniGolfGameConfigApplier::OnValueChanged(const std::string& id, const std::string& text) {
    if (id == "ball_apply_force_linearly") {
        if (text == "True" || text == "False") ball->ApplyPowerLinearly = text == "True";
        return;
    }
    float number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    auto* value = ValueOf(id);
    if (value && error == std::errc() && end == text.data() + text.size()) *value = number;
}

REGISTER_TYPE(MiniGolfGame)
REGISTER_TYPE(MiniGolfGameConfigApplier)

}
