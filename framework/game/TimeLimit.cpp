#include "framework/game/TimeLimit.h"

#include "engine/animation/Animate.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/exit/ExitGameButton.h"
#include "framework/game/GameManager.h"

namespace Kelvex::Games::Common {

namespace {
/// In seconds.
constexpr float shownFor = 30, ticksFor = 10, readFor = 2.5f;
}

Ref<TimeLimit> TimeLimit::OfScene() {
    if (auto found = World::Now().Find<TimeLimit>()) return found;
    return SceneObject::Create("TimeLimit").Add<TimeLimit>();
}

void TimeLimit::Start(float seconds, Callback<> onEnd) {
    auto limit = OfScene();
    limit->_left = seconds;
    limit->_onEnd = std::move(onEnd);
}

void TimeLimit::OnFrame() {
    if (timeIsUp && timeIsUp->IsActive() && SecondsToRead() <= 0 && !IsOver()) timeIsUp->SetActive(false);
    if (_left <= 0) return;
    _left = IsOver() ? 0 : _left - Time::Step();
    ShowLeft();
    if (IsOver()) return;
    Tick(_left);
    if (_left > 0) return;
    SayTimeIsUp();
    std::exchange(_onEnd, {})();
}

bool TimeLimit::IsOver() {
    if (!_game) _game = World::Now().Find<IGameLifecycle>();
    return _game && _game->FinishedPlaying();
}

void TimeLimit::ShowLeft() {
    if (!clock) return;
    clock->SetActive(_left > 0 && _left <= shownFor);
    secondsText->SetText(std::to_string(int(std::ceil(_left))));
}

void TimeLimit::Tick(float left) {
    int second = int(std::ceil(left));
    if (second == _second || IsOver()) return;
    _second = second;
    if (left <= 0 || left > ticksFor) return;
    if (tickSound) Object().Find<AudioSource>()->PlayOneShot(tickSound);
    if (!clock) return;
    secondsText->SetColour(lastColour);
    Animate::Punch(*clock, Animate::Of::Scale, Vec3(.16f), .4f, 1, 0);
}

void TimeLimit::SayTimeIsUp() {
    if (!timeIsUp || IsOver()) return;
    timeIsUp->SetActive(true);
    _readUntil = Time::RealSeconds() + readFor;
    Object().Find<AudioSource>()->PlayOneShot(endSound);
}

float TimeLimit::SecondsToRead() const { return std::max(float(_readUntil - Time::RealSeconds()), 0.0f); }

REGISTER_TYPE(TimeLimit)

void PausingClock::OnCreated() { _clock = Object().Find<Kelvex::Common::UI::CountdownClock>(); }

void PausingClock::OnFrame() {
    if (Time::Scale() > 0 && !_isAway) {
        if (std::exchange(_stands, false)) _clock->Resume();
    } else if (_clock->IsOn()) {
        _clock->Pause();
        _stands = true;
    }
}

void PausingClock::OnAppPause(bool paused) {
    auto game = World::Now().Find<GameManager>();
    _isAway = paused && (!game || GamesFramework::Manager::IsPlayedAlone(*game));
    // There may be no frame until the child is back.
    OnFrame();
}

REGISTER_TYPE(PausingClock)

void GameClock::OnCreated() {
    PausingClock::OnCreated();
    if (tellsEnd) _clock->onTimeIsUp.Add({this, [] { TimeLimit::OfScene()->SayTimeIsUp(); }});
}

void GameClock::OnFrame() {
    PausingClock::OnFrame();
    if (_clock->IsOn()) TimeLimit::OfScene()->Tick(_clock->RemainingSeconds());
}

REGISTER_TYPE(GameClock)

}
