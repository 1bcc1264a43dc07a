/*
 * Runs one player as a state machine along a row of places from home (index 0) to the heap.
 * OnFrame reads the input module, and only the resting states Idle, CanCollect and CanCache let it
 * start something; tweens and timers then lead to the next resting state. The owner's device acts
 * first and sends a remote call, and the copies run the same Step, StartCollecting, Bank or
 * TakeFright after checking the sender. SetUpPlayer must come before OnStartMatch, as it makes the
 * places and the module.
 */
#include "games/snowtreasure/players/Player.h"

#include "engine/maths/Rotation.h"
#include "framework/game/Kit.h"
#include "games/snowtreasure/MatchTime.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/input/AIInputModule.h"
#include "games/snowtreasure/input/LocalInputModule.h"
#include "games/snowtreasure/watcher/WatcherController.h"

namespace Kelvex::Games::SnowTreasure {

namespace {
constexpr int plainValue = 1, specialValue = 5, oneSpecialIn = 15;
}

// Who plays

void Player::OnCreated() {
    GameAvatarInstance::OnCreated();
    _view = Object().Find<Network::NetworkView>();
}

void Player::SetUpPlayer(PlayerType type, AssetRef<PlayerConfig> config, int index, const Network::PlayerRef& owner) {
    _config = std::move(config);
    _index = index;
    _owner = owner;
    _isRemote = type == PlayerType::RemotePlayer;
    _isLocal = type == PlayerType::LocalPlayer;
    // Reads _config, so it has to follow the assignment above.
    FindPlaces();
    if (_isRemote) AddInputModule<InputModules::RemoteInputModule>();
    else if (_isLocal) AddInputModule<InputModules::LocalInputModule>();
    else AddInputModule<InputModules::AIInputModule>();
}

template <class Module>
void Player::AddInputModule() {
    for (auto& old : Object().FindAllBelow<InputModules::InputModule>(Also::Inactive)) Destroy(*old);
    _inputModule = Object().Add<Module>();
    _inputModule->player = this;
}

void Player::FindPlaces() {
    Vec3 start = startTf->Position(), end = endTf->Position();
    int count = _config->increments;
    _positionIncrements.clear();
    for (int i = 0; i < count; ++i) {
        // With 5 increments the fractions are 0, 0.25, 0.5, 0.75 and 1, so both ends are places
        // too.
        Vec3 place = glm::mix(start, end, float(i) / float(count - 1));
        if (i > 0 && i < count - 1) place.y = movementCurve.At(float(i) / float(count));
        _positionIncrements.push_back(place);
    }
}

void Player::OnModelReturned() {
    GameAvatarInstance::OnModelReturned();
    bool sits = HasWheelchair();
    vulnerabilityController->Setup(sits);
    // The base class has just put the hands on their targets; in a wheelchair they are let go
    // again.
    if (sits) SetHandIK(true);
    receptacle->Object().SetLocalPosition(sits ? receptaclePos_Wheelchair : receptaclePos_NoWheelchair);
    if (auto animator = Animator()) animator->SetBool("IsRemote", _isRemote);
}

void Player::OnStartMatch() {
    if (auto computer = dynamic_cast<InputModules::AIInputModule*>(_inputModule.Get())) computer->ActivateAI();
    visibilityController->Setup();
    _lastFramePosition = Object().Position();
}

void Player::OnGameEnd(int place) {
    SetHandIK(true);
    receptacle->OnGameEnd();
    ChangeMovementDir(true);
    // Nobody hides from the applause.
    Destroy(_inputModule);
    Expose();
    auto animator = Animator();
    if (!animator) return;
    animator->SetNumber("Place", float(place));
    animator->SetTrigger("Finished");
}

void Player::OnFrame() {
    if (_inputModule) {
        HandleInput();
        UpdateVisibility();
    }
    ShowMovement();
    // Comes after ShowMovement, which measures speed from the position of the frame before.
    _lastFramePosition = Object().Position();
}

// Collect and BankBox go first, and a step is tried only if they did nothing. In the other states
// input is ignored. On a copy the module's input stays 0 and BankBox refuses, so steps, finds and
// banking come from remote calls.
void Player::HandleInput() {
    if (_state == State::Idle) Move();
    else if (_state == State::CanCollect && !Collect()) Move();
    else if (_state == State::CanCache && !BankBox()) Move();
}

// Walking

void Player::Move() {
    int input = _inputModule->VerticalInput();
    if (input && Step(float(input))) _view->Call(Network::To::Others, "ActuallyMove", {float(input), MatchTime()});
}

void Player::ActuallyMove(float input, double requestTime) {
    if (!IsCallFromOwner()) return;
    // Who walks is no longer afraid, whatever the bear does here.
    if (_calming.IsRunning()) CalmDown();
    Step(input, requestTime);
}

// Moves the index to the target place at once, before the walk there is done. With 5 places, input
// -1 at index 4 would give 5 and is refused. Only the sign of the input counts, not its size.
bool Player::Step(float input, std::optional<double> requestTime) {
    bool outwards = input < 0;
    int place = _currentPositionIncrement + (outwards ? 1 : -1);
    if (_spotted || place < 0 || place >= int(_positionIncrements.size())) return false;
    _currentPositionIncrement = place;
    if (_movingForward != outwards) ChangeMovementDir(outwards);
    _state = State::Moving;
    _movementTween.Stop();
    // If the call is 0.4 seconds old, this is multiplied by 1 + 0.4 * 0.5 = 1.2; from 0.6 seconds
    // on the factor stays at 1.3.
    float speed = Speed();
    // A copy that hears of it late makes up for that.
    if (requestTime)
        speed *= 1 + std::clamp(float(std::abs(MatchTime() - *requestTime)) * 0.5f, MIN_LAG_COMPENSATION, MAX_LAG_COMPENSATION);
    _movementTween = Animate::Position(Object(), _positionIncrements[std::size_t(place)], speed,
                                       {.easing = _config->moveEase, .bySpeed = true, .onComplete = {this, &Player::Arrive}});
    return true;
}

void Player::Arrive() {
    bool isHome = _currentPositionIncrement == 0;
    if (isHome) ChangeMovementDir(true);
    // A copy may have heard already what its owner does there.
    if (_state != State::Moving) return;
    bool isAtHeap = _currentPositionIncrement + 1 == int(_positionIncrements.size());
    _state = isHome ? State::CanCache : isAtHeap ? State::CanCollect : State::Idle;
}

void Player::ChangeMovementDir(bool forward) {
    _changeDirectionTween.Stop();
    _movingForward = forward;
    Vec3 angles = Object().LocalEuler();
    angles.y = forward ? 0 : 180;
    _changeDirectionTween = Animate::LocalRotation(Object(), FromEuler(angles), _config->changeDirectionSpeed,
                                                   {.easing = Easing::Linear, .bySpeed = true});
}

// With a default of 4 and a minimum of 2, a fill of 0.5 gives 3.
float Player::Speed() const { return std::lerp(_config->defaultSpeed, _config->minimumSpeed, receptacle->ReturnFillAmount()); }

float Player::YVelocity() const {
    Vec3 way = Object().Position() - _lastFramePosition;
    way.y = 0;
    return Time::Step() > 0 ? glm::length(way) / Time::Step() : 0;
}

float Player::AnimationSpeedMultiplier() const { return _config ? Speed() / _config->defaultSpeed : 1; }

void Player::ShowMovement() {
    auto animator = Animator();
    if (!animator) return;
    float speed = YVelocity();
    animator->SetNumber("MoveSpeed", speed);
    animator->SetNumber("MoveMultiplier", AnimationSpeedMultiplier());
    // Visualiser can't be null here, since Animator has just found something on it.
    if (speed > 0) Visualiser()->WheelchairRun();
    else Visualiser()->WheelchairIdle();
}

// Treasure

bool Player::CanCollect() const {
    bool hasRoom = !SnowTreasureSingleton::Instance()->GameConfig()->hardLimit || !receptacle->IsFull();
    return hasRoom && _inputModule->VerticalInput() < 0;
}

bool Player::Collect() {
    if (!CanCollect()) return false;
    auto& watcher = *SnowTreasureSingleton::Instance()->Watcher();
    bool special = Random::Int(0, oneSpecialIn) == 0;
    std::optional<BehaviourSequence> sequence;
    // The bear wakes as the find drops into the box.
    if (special && watcher.CanOverrideSequence()) sequence = watcher.GenerateBehaviourSequence(_config->collectionDelay, true);
    // Has to be written before StartCollecting, which takes the sequence by move. It is left unset
    // for a plain find.
    Network::Value text;
    if (special) text = sequence ? sequence->ToText() : std::string("null");
    int value = special ? specialValue : plainValue, seed = int(MatchTime());
    StartCollecting(special, value, seed, std::move(sequence));
    _view->Call(Network::To::Others, "ActuallyCollect_RPC", {special, value, seed, text});
    return true;
}

// The value must be 5 for a special find and 1 for a plain one, or the call is dropped.
void Player::ActuallyCollect_RPC(bool special, int value, int seed, const std::optional<std::string>& sequence) {
    if (!IsCallFromOwner() || value != (special ? specialValue : plainValue)) return;
    StartCollecting(special, value, seed, special && sequence ? BehaviourSequence::FromText(*sequence) : std::nullopt);
}

void Player::StartCollecting(bool special, int value, int seed, std::optional<BehaviourSequence> sequence) {
    // A frightened copy keeps fleeing, though its box is still given the find.
    if (!_spotted) _state = State::Collecting;
    _hintState = _hintState | HintState::HasCollected;
    if (sequence) SnowTreasureSingleton::Instance()->Watcher()->OverrideSequence(std::move(*sequence));
    receptacle->AddTo(_config->collectionDelay, special, value, seed, {this, [this] {
        // A copy may have to go on already.
        if (_state == State::Collecting) _state = State::CanCollect;
    }});
    SnowTreasureEvents::Instance()->onPlayerCollectibleDrawn(*this, special, value);
}

// Returns false on an empty box, so that HandleInput goes on to try a step.
bool Player::BankBox() {
    int amount = receptacle->Store();
    if (_isRemote || !amount) return false;
    if (_isLocal && receptacle->IsFull() && World::Now().ActiveScene().Name() == "snowtreasure")
        MessageBroker::Instance().PublishMessage(Message("Returned to base with MAX items in Divadida Dazudu"));
    Bank(amount);
    _view->Call(Network::To::Others, "ActuallyCache", {amount});
    return true;
}

// Accepts 1 to 1000 and banks the owner's amount, not the copy's own count.
void Player::ActuallyCache(int amount) {
    constexpr int most = 1000;
    if (IsCallFromOwner() && amount > 0 && amount <= most) Bank(amount);
}

void Player::Bank(int amount) {
    constexpr float duration = 2;
    if (!_spotted) _state = State::Caching;
    receptacle->Cache(amount, duration);
    // An older timer would end this Caching too early.
    _banking.Stop();
    _banking = Animate::Call(*this, duration, {this, [this] {
        if (_state == State::Caching) _state = State::CanCache;
    }});
    _hintState = _hintState | HintState::HasCached;
    SnowTreasureEvents::Instance()->onPlayerCache(*this, amount);
}

// The bear

void Player::Spot() {
    TakeFright();
    _view->Call(Network::To::Others, "OnSpotted");
}

void Player::OnSpotted() {
    if (IsCallFromOwner()) TakeFright();
}

void Player::TakeFright() {
    // Holds until CalmDown, so one fright can't spill or drop the box twice.
    if (_spotted) return;
    constexpr int mostSpilt = 15;
    constexpr float standsStill = 1.02f;
    _state = State::Fleeing;
    _canBeSpotted = false;
    _spotted = true;
    _movementTween.Stop();
    // Of 20 in the box 15 are spilt, of 8 all 8.
    if (receptacle->Store()) spiller->Spill(std::min(receptacle->Store(), mostSpilt));
    receptacle->Drop(Object().Position());
    onSpotted();
    SetHandIK(true);
    if (auto animator = Animator()) {
        animator->SetTrigger("Spotted");
        animator->SetBool("Fleeing", true);
    }
    _fright = Animate::Call(*this, standsStill, {this, &Player::FleeHome});
}

void Player::FleeHome() {
    ChangeMovementDir(false);
    std::vector<Vec3> way;
    // From index 3 the way is 2, 1, 0. From index 0 it is place 0 itself, which a child caught on
    // its last step home still has to reach, so the way is never empty.
    for (int i = std::max(_currentPositionIncrement - 1, 0); i >= 0; --i) way.push_back(_positionIncrements[std::size_t(i)]);
    auto arrive = [this] {
        constexpr float newBoxGrows = 0.75f;
        _currentPositionIncrement = 0;
        ChangeMovementDir(true);
        if (auto animator = Animator()) animator->SetBool("Fleeing", false);
        if (!SnowTreasureSingleton::Instance()->GameFinished()) {
            SetHandIK(HasWheelchair());
            receptacle->Respawn(newBoxGrows);
        }
        _calming = StartRoutine(*this, WaitForRest());
    };
    _movementTween = Animate::Along(Object(), way, _config->fleeSpeed, {.easing = _config->fleeEase, .bySpeed = true, .onComplete = {this, arrive}},
                                    {}, Animate::Through::Straight);
}

Routine Player::WaitForRest() {
    constexpr float looksEvery = 0.25f;
    while (SnowTreasureSingleton::Instance()->Watcher()->IsLooking()) co_await Seconds(looksEvery);
    CalmDown();
}

void Player::CalmDown() {
    // ActuallyMove calls CalmDown too. The routine must not go on waiting then, or it would set
    // CanCache in the middle of a walk.
    _calming.Stop();
    _spotted = false;
    _state = State::CanCache;
}

// Hiding

void Player::UpdateVisibility() {
    // _vulnerable remembers what was last asked for, so hiding or showing starts only on a change
    // and not each frame. Resting on the way or at the heap hides with a fade; at home the child
    // can't be spotted from the first frame; walking and collecting expose it unless it is
    // invulnerable.
    bool isHome = _state == State::Caching || _state == State::CanCache;
    if (_state == State::Idle || _state == State::CanCollect) {
        if (_vulnerable) Hide(true);
    } else if (isHome || (_state != State::Fleeing && IsInvulnerable())) {
        _canBeSpotted = false;
        if (_vulnerable) Hide(false);
    } else {
        _canBeSpotted = _state != State::Fleeing;
        if (!_vulnerable) Expose();
    }
}

void Player::Expose() {
    _vulnerable = true;
    WaitBeforeExecuting(0, {this, [this] {
        visibilityController->SetAlpha(_config->visibleAlpha, _config->invulnerabilityDelay);
        vulnerabilityController->SetInvulnerabilityState(false, _config->invulnerabilityDelay);
    }});
}

void Player::Hide(bool fades) {
    _vulnerable = false;
    // Copies don't blink between two steps.
    constexpr float untilNextStep = 0.25f;
    // A copy that steps on within 0.25 seconds never starts to fade, as Expose takes the place of
    // this call.
    WaitBeforeExecuting(fades && _isRemote ? untilNextStep : 0, {this, [this, fades] {
        // When fading, the child can still be spotted until a controller calls back. Otherwise
        // UpdateVisibility has cleared the flag already.
        Callback<> hidden = fades ? Callback<>(this, [this] { _canBeSpotted = false; }) : nullptr;
        if (fades) visibilityController->SetAlpha(_config->invisibleAlpha, _config->invulnerabilityDelay, hidden);
        vulnerabilityController->SetInvulnerabilityState(true, _config->invulnerabilityDelay, hidden);
    }});
}

// Hiding and showing share one slot, so the newest request wins. With a delay of 0 the action is
// called before this returns.
void Player::WaitBeforeExecuting(float delay, Callback<> action) {
    _waitBeforeExecuting.Stop();
    if (delay > 0) _waitBeforeExecuting = Animate::Call(*this, delay, action);
    else action();
}

REGISTER_TYPE(Player)

}
