/*
 * Runs the bear's states from a list of timed events. The master device draws a sequence and sends
 * it as text, and each device plays its own copy against the match time. Handle turns an event
 * into a state and tells the visuals and the music through SnowTreasureEvents. When a sequence
 * runs out during the match, the master draws the next. While the bear is awake, OnFrame spots the
 * players that this device runs, and Scare tells all devices.
 */
#include "games/snowtreasure/watcher/WatcherController.h"

#include "engine/random/Random.h"
#include "games/snowtreasure/MatchTime.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure {

const WatcherConfig& WatcherController::Config() const {
    return watcherConfig ? *watcherConfig : *SnowTreasureSingleton::Instance()->GameConfig()->watcherConfig;
}

bool WatcherController::CanOverrideSequence() const {
    return _state == State::Sleeping && !IsOverrideSequence() && Config().canBeAlertedEarly;
}

bool WatcherController::IntentionallyDodgedLatestAlertPhase() const {
    auto game = SnowTreasureSingleton::Instance();
    auto child = game->LocalPlayer();
    return !_localPlayerCaught && !game->IsQuestionTime() && child && child->CurrentIncrementIndex() != 0 && !child->IsInvulnerable();
}

// The match

void WatcherController::OnCreated() { _view = Object().Find<Network::NetworkView>(); }

void WatcherController::OnStartMatch() {
    SnowTreasureEvents::Instance()->onGameEnd.Add({this, &WatcherController::OnGameEnd});
    _isActive = true;
    StartRest(nullptr);
    if (_view->Connection().IsMaster()) GenerateAndStartBehaviourSequence_MasterClient();
}

void WatcherController::OnGameEnd() {
    _isActive = _isTracking = false;
    _trackingDelay.Stop();
}

void WatcherController::GoOnWithout() {
    // With a sequence still running there is nothing to do: Play draws the next one at its end, on
    // whichever device is master by then.
    if (_isActive && !_sequence && _view->Connection().IsMaster()) GenerateAndStartBehaviourSequence_MasterClient();
}

// What it will do

BehaviourSequence WatcherController::GenerateBehaviourSequence(float sleepDuration, bool isOverride) const {
    auto& config = Config();
    BehaviourSequence sequence{.isOverride = isOverride};
    double time = MatchTime();
    // Takes the time by reference, so each event gets it as advanced so far. At match time 100,
    // with 10 seconds of sleep, 2 of waking and 3 awake: Sleeping at 100, WakingUp at 110, Awake
    // at 112, Sleeping at 115. A feigned one goes from Feigning at 110 straight back to Sleeping.
    auto add = [&](State state) { sequence.events.push_back({time, state}); };
    // An override is meant for a bear that sleeps already, so it opens with the end of that sleep.
    if (!isOverride) add(State::Sleeping);
    bool feigns = Random::Int(1, feignChance) == 1;
    time += sleepDuration;
    sequence.endOfSleepTimestamp = time;
    add(feigns ? State::Feigning : State::WakingUp);
    if (feigns) {
        time += Random::Float(config.minFeignDuration, config.maxFeignDuration);
    } else {
        time += Random::Float(config.minWakingUpDuration, config.maxWakingUpDuration);
        add(State::Awake);
        time += Random::Float(config.minAlertDuration, config.maxAlertDuration);
    }
    add(State::Sleeping);
    return sequence;
}

void WatcherController::GenerateAndStartBehaviourSequence_MasterClient() {
    Begin(GenerateBehaviourSequence(Random::Float(Config().minRestDuration, Config().maxRestDuration), false));
    // Its first event has come already.
    if (SnowTreasureSingleton::ShouldSendRPCs()) _view->Call(Network::To::Others, "LoadSequence_RPC", {_sequence->ToText()});
}

void WatcherController::LoadSequence_RPC(const std::string& text) {
    // Only the present master draws the bear's own rhythm, so a text from another sender is
    // ignored.
    if (_view->Sender() != _view->Connection().Master()) return;
    // One that is over here in this very frame has ended elsewhere.
    if (IsOverrideSequence() && MatchTime() < _endOfSequence) return;
    // A text that is refused leaves the running sequence as it is.
    if (auto sequence = BehaviourSequence::FromText(text)) Begin(std::move(*sequence));
}

// The end of sleep decides between two overrides: while one for 50 runs, one for 52 or 50 is
// dropped and one for 48 takes over. A sequence of the bear's own rhythm gives way to any
// override.
void WatcherController::OverrideSequence(BehaviourSequence sequence) {
    // Of two golden finds at the same time the first one wakes it, on every device.
    bool isLater = IsOverrideSequence() && MatchTime() < _endOfSequence && _sequence->endOfSleepTimestamp <= sequence.endOfSleepTimestamp;
    if (!isLater) Begin(std::move(sequence));
}

void WatcherController::Begin(BehaviourSequence sequence) {
    _playback.Stop();
    // Needs at least one event. The end is kept apart because Play removes events as it goes, and
    // it is read before the move takes the list away.
    _endOfSequence = sequence.events.back().timestamp;
    _sequence = std::move(sequence);
    _playback = StartRoutine(*this, Play());
}

Routine WatcherController::Play() {
    while (!_sequence->events.empty()) {
        auto event = _sequence->events.front();
        // Taken out before the wait, so that the sequence holds just what is still to come; the
        // copy above lives on through the wait.
        _sequence->events.erase(_sequence->events.begin());
        // After the game the waking events are skipped, but a bear that is still up gets to lie
        // down.
        if (!_isActive && event.state != State::Sleeping) continue;
        co_await Until([&event] { return MatchTime() >= event.timestamp; });
        Handle(event);
        // Lets a frame pass between events, even when several are overdue.
        co_await NextFrame();
    }
    _sequence.reset();
    if (_isActive && _view->Connection().IsMaster()) GenerateAndStartBehaviourSequence_MasterClient();
}

// What it does

void WatcherController::Handle(const BehaviourSequenceEvent& event) {
    // WakingUp and Feigning both end the rest and differ in the state that is kept; in a drawn
    // sequence only WakingUp leads on to Awake.
    if (event.state == State::Sleeping) StartRest(&event);
    else if (event.state == State::Awake) EndWakingUp(event);
    else EndRest(event);
}

void WatcherController::StartRest(const BehaviourSequenceEvent* event) {
    // A look that ends within its first 0.15 seconds must not begin tracking during the rest.
    _trackingDelay.Stop();
    _isTracking = false;
    _state = State::Sleeping;
    if (IntentionallyDodgedLatestAlertPhase()) ++_timesLocalPlayerDodged;
    SnowTreasureEvents::Instance()->onRestStart(event);
}

void WatcherController::EndRest(const BehaviourSequenceEvent& event) {
    if (!_isActive) return;
    _trackingDelay.Stop();
    // Forgets the catch of the last look, so that the dodge test at the next rest speaks of this
    // one.
    _isTracking = _localPlayerCaught = false;
    _state = event.state;
    SnowTreasureEvents::Instance()->onRestEnd(event);
}

void WatcherController::EndWakingUp(const BehaviourSequenceEvent& event) {
    // A second Awake in a row would start the delay and its event again.
    if (!_isActive || _state == State::Awake) return;
    _state = State::Awake;
    constexpr float fromEyesOpenToSeeing = 0.15f;
    // The event is captured by value, since the reference may be gone when the delay ends.
    // Tracking starts together with the event that shows the bear alert.
    _trackingDelay = Animate::Call(*this, fromEyesOpenToSeeing, {this, [this, event] {
        _isTracking = true;
        SnowTreasureEvents::Instance()->onWakingUpEnded(event);
    }});
}

void WatcherController::OnFrame() {
    if (!_isTracking) return;
    bool anybody = false;
    for (auto& player : SnowTreasureSingleton::Instance()->Players()) {
        // Remote players are left to their own devices. One already spotted is passed over, or the
        // scare would be raised again in each frame.
        if (!player || player->IsRemote() || !player->CanBeSpotted() || player->Spotted()) continue;
        player->Spot();
        _localPlayerCaught |= player->IsLocal();
        anybody = true;
    }
    if (!anybody) return;
    // Called here directly, because the remote call reaches only the others.
    Scare();
    _view->Call(Network::To::Others, "Scare");
}

void WatcherController::Scare() {
    // The call carries no names, so each device lists the players it knows as spotted itself.
    std::vector<Ref<Player>> spotted;
    for (auto& player : SnowTreasureSingleton::Instance()->Players())
        if (player && player->Spotted()) spotted.push_back(player);
    SnowTreasureEvents::Instance()->onPlayersSpotted(spotted);
}

REGISTER_TYPE(WatcherController)

}
