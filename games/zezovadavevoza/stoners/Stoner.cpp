/*
 * Moves one racer along its lane, hop by hop. On the racer's own device JumpToNextStone picks the
 * place, has the stone laid and sends both to the other devices, where JumpToNextStoneRemote
 * checks them and shows the same hop. OnFrame then takes either kind of hop through turning,
 * flying and turning ahead again. Hops of an answer wait in _queuedJumps and hops from afar in
 * _lateJumps. Assign must come first, as it sets the place from which the first hop is measured.
 */
#include "games/zezovadavevoza/stoners/Stoner.h"

#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"
#include "framework/game/Kit.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zezovadavevoza/ZezovadaVevozaGame.h"
#include "games/zezovadavevoza/ZezovadaVevozaMultiplayer.h"

namespace Kelvex::Games::ZezovadaVevoza {

namespace {
constexpr Vec3 ahead{0, 0, -1};
/// Which way to hop and to slip, as the figure's moves have them.
const std::vector<float> _jumpTypeSentinelValues{0, 0.5f, 1}, _slipTypeSentinelValues{0, 1};
}

void Stoner::OnCreated() {
    _figure = Object().Find<Avatar3D::PlacedAvatar>();
    _figure->onPlaced.Add({this, &Stoner::OnPlaced});
    _view = Object().Find<Network::NetworkView>();
    // The lane starts where the one before it ends. With a width of 8.4, lane 1 goes from 2.1 -
    // 4.2 = -2.1 to 4.2 - 4.2 = 0.
    _leftLaneBoundary = Boundary(_lane);
    _rightLaneBoundary = Boundary(_lane + 1);
}

const std::string& Stoner::SceneName() {
    if (_sceneName.empty()) _sceneName = World::Now().ActiveScene().Name();
    return _sceneName;
}

// Who hops here

void Stoner::Assign(int playerIndex, bool isLocalPlayer) {
    // Must come before Score is set to 0, because Unassign looks at the old score to decide
    // whether the first stone goes too.
    if (Assigned) Unassign();
    PlayerIndex = playerIndex;
    _isLocalPlayer = isLocalPlayer;
    Assigned = true;
    Score = 0;
    StandStill();
    // The middle of the lane, -1.05 for lane 1. It is kept as the jump target because the first
    // hop from afar is checked against it.
    _jumpTarget = {(_leftLaneBoundary + _rightLaneBoundary) / 2, 0, INITIAL_Z};
    Object().SetPosition(_jumpTarget);
    Object().SetRotation(LookRotation(ahead));
    _firstStone = _stonePlacement->PlaceFirstStone(playerIndex, _jumpTarget);
}

void Stoner::Unassign() {
    Assigned = _isLocalPlayer = _hasWheelchair = false;
    StandStill();
    _figure->RemoveAvatar();
    Character = nullptr;
    Animator = nullptr;
    // Who never hopped leaves no trace.
    if (Score == 0) _stonePlacement->RemoveStone(_firstStone);
}

void Stoner::Show(int userId, const AssetRef<StateMachine>& moves) {
    _figure->machine = moves;
    _figure->Show(userId);
}

void Stoner::OnPlaced() {
    auto avatar = _figure->Avatar();
    // Without an avatar the racer keeps its lane and moves unseen; Character and Animator stay
    // empty, so their users have to check.
    if (!avatar) return;
    Character = avatar->Object();
    Character->SetTag("Player");
    Animator = Character->Find<Engine::Animator>();
    _hasWheelchair = _figure->Model().HasWheelchair();
}

// Hopping

void Stoner::JumpBetweenStones(int numTurns) {
    _queuedJumps += numTurns;
    // An idle figure reports nothing from OnFrame, so an answer without hops has to be reported
    // here, or the game would wait for its end.
    if (numTurns <= 0) return _game->FinishedMoving(PlayerIndex);
    JumpToNextStone();
}

// Starts one hop of those queued. For an answer worth 3 the first starts at once and leaves 2,
// which OnFrame starts one by one as each turn ahead ends.
void Stoner::JumpToNextStone() {
    ++Score;
    --_queuedJumps;
    Vec3 target = NextPosition();
    auto stone = _stonePlacement->PlaceStone(PlayerIndex, target);
    // The stone is sent as it was chosen, since the other devices would draw another one by
    // themselves.
    if (IsOnline()) _view->Call(Network::To::Others, "JumpToNextStoneRemote", {target, stone.funStone, stone.stoneIndex, stone.rotation});
    BeginJump(target);
    if (!_isLocalPlayer) return;
    PlayOneOf(_jumpSounds);
    // Holds for each hop from the fiftieth on, so the 51st publishes again.
    if (Score >= SCORE_NEEDED_FOR_ACHIEVEMENT) PublishFeat();
}

// Draws places across the lane, one hop ahead, until one is free. After ten failures the last one
// drawn is used, so a crowded lane cannot stop the race.
Vec3 Stoner::NextPosition() const {
    constexpr int mostTries = 10;
    Vec3 place{0, 0, Position().z - BASE_JUMP_DISTANCE};
    for (int i = 0; i < mostTries; ++i) {
        place.x = Random::Float(_leftLaneBoundary, _rightLaneBoundary);
        if (_stonePlacement->IsFree(place, LARGEST_RADIUS)) break;
    }
    return place;
}

void Stoner::BeginJump(Vec3 target) {
    // Taken from where the figure is now, so that a hop begun before the last one ended goes on
    // without a leap.
    _jumpStart = Position();
    _jumpTarget = target;
    Face(target - _jumpStart, State::FacingTarget);
    if (!Animator) return;
    Animator->SetNumber("Jump Type", RandomItem(_jumpTypeSentinelValues));
    Animator->SetTrigger("Jump Start");
}

void Stoner::PublishFeat() {
    // Any other scene gives no place, and then nothing is published.
    const char* place = SceneName() == "cavejump" ? "Ruda Dere" : SceneName() == "zezovadavevoza" ? "Zezovada Vevoza" : nullptr;
    if (place) MessageBroker::Instance().PublishMessage(Message(std::string("Scored 50 points or more in ") + place));
}

void Stoner::Face(Vec3 direction, State state) {
    _state = state;
    _stateProgress = 0;
    _rotationStart = Object().Rotation();
    // The height is left out so that the figure turns about the upright axis and does not lean.
    _rotationTarget = LookRotation({direction.x, 0, direction.z});
}

// One hop takes 1.6 seconds: 0.4 to face the stone, 0.8 in the air and 0.4 to face ahead. The game
// hears of the end only after the last queued hop.
void Stoner::OnFrame() {
    if (_state == State::Idle) return;
    _stateProgress += Time::Step();
    if (_state == State::Jumping) return Fly();
    Object().SetRotation(glm::slerp(_rotationStart, _rotationTarget, std::min(_stateProgress / ROTATION_TIME, 1.0f)));
    if (_stateProgress <= ROTATION_TIME) return;
    if (_state == State::FacingTarget) {
        _state = State::Jumping;
        _stateProgress = 0;
    } else if (_queuedJumps > 0) {
        JumpToNextStone();
    } else {
        _state = State::Idle;
        _game->FinishedMoving(PlayerIndex);
    }
}

void Stoner::Fly() {
    // Quick at first and slower towards the end. Halfway through the time, part is 0.5 * 1.5 =
    // 0.75, so three quarters of the way are done and the height is 0.75 * (1 - 0.5) = 0.375.
    float t = std::min(_stateProgress / JUMP_DURATION, 1.0f), part = t * (2 - t);
    Vec3 place = glm::mix(_jumpStart, _jumpTarget, part);
    place.y = JUMP_HEIGHT * (1 - std::abs(2 * part - 1));
    Object().SetPosition(place);
    // By now t is held at 1, so the figure stands exactly on its target, from which the next hop
    // is measured.
    if (_stateProgress > JUMP_DURATION) Land();
}

void Stoner::Land() {
    // With a late hop waiting, the turn ahead is skipped and the figure turns straight to the next
    // stone, which helps it catch up.
    if (_lateJumps.empty()) return Face(ahead, State::FacingFoward);
    BeginJump(_lateJumps.front());
    _lateJumps.pop_front();
}

void Stoner::StandStill() {
    _state = State::Idle;
    _queuedJumps = 0;
    _lateJumps.clear();
}

// Slipping

void Stoner::Slip() {
    ShowSlip();
    if (IsOnline()) _view->Call(Network::To::Others, "SlipRemote");
    if (_isLocalPlayer) PlayOneOf(_slipSounds);
}

void Stoner::ShowSlip() {
    if (Animator) {
        Animator->SetNumber("Slip Type", RandomItem(_slipTypeSentinelValues));
        Animator->SetTrigger("Slip Start");
    }
    // The flag is set only after Character, and Unassign clears both, so Wobble has a figure to
    // tilt.
    if (_hasWheelchair) Wobble();
}

void Stoner::Wobble() {
    auto to = [this](float tilt, float seconds) {
        return [character = Character, tilt, seconds] { return Animate::LocalRotation(*character, FromEuler({0, 0, tilt}), seconds); };
    };
    // Left, right, left and upright again; the last swing goes half as far and gets half the time,
    // so at 0.25 the whole takes 0.875 seconds.
    Sequence().Append(to(-5, wobbleDelay)).Append(to(5, wobbleDelay)).Append(to(-5, wobbleDelay)).Append(to(0, wobbleDelay / 2)).Start(*Character);
}

void Stoner::CelebrateWin() {
    // The hop under way still ends as usual; only those not yet begun are dropped.
    _queuedJumps = 0;
    if (Animator) Animator->SetTrigger("cheer");
}

void Stoner::PlayOneOf(const std::vector<AssetRef<AudioClip>>& sounds) {
    if (_audioEmitter && !sounds.empty()) _audioEmitter->PlayOneShot(RandomItem(sounds));
}

// From the others

bool Stoner::IsFromPlayer(const char* call) const {
    auto sender = _view->Sender();
    // The sender is checked for being there first, because an empty one would equal an empty
    // PlayerAt.
    if (Assigned && !_isLocalPlayer && sender && sender == _multiplayer->MultiplayerPlayerManager()->PlayerAt(PlayerIndex)) return true;
    Log::Info("[Stoner] " + std::string(call) + " did not come from the player of lane " + std::to_string(_lane));
    return false;
}

void Stoner::JumpToNextStoneRemote(Vec3 nextPosition, bool funStone, int stoneIndex, float stoneRotation) {
    if (!IsFromPlayer("JumpToNextStoneRemote")) return;
    StoneChoice stone{funStone, stoneIndex, stoneRotation};
    // Measured from the newest hop accepted and not from the figure, which may lag behind. From
    // the start at 0.5 the first must go to -0.5 and the second to -1.5, even if the first is
    // still in the air.
    Vec3 last = _lateJumps.empty() ? _jumpTarget : _lateJumps.back();
    bool isNext = nextPosition.x >= _leftLaneBoundary && nextPosition.x <= _rightLaneBoundary && AreNear(nextPosition.y, 0) &&
                  std::abs(nextPosition.z - (last.z - BASE_JUMP_DISTANCE)) < 0.01f;
    if (!isNext || !_stonePlacement->Has(stone) || stoneRotation < 0 || stoneRotation > 360)
        return Log::Info("[Stoner] There can be no such stone in lane " + std::to_string(_lane));
    // Counted on arrival, as on the sender's device, so the score can be ahead of what is seen.
    ++Score;
    _stonePlacement->PlaceStone(PlayerIndex, nextPosition, stone);
    // On a slow line the next one may come before the last has ended: each is seen as whole as where it was made.
    if (_state == State::FacingTarget || _state == State::Jumping) _lateJumps.push_back(nextPosition);
    else BeginJump(nextPosition);
}

void Stoner::SlipRemote() {
    if (IsFromPlayer("SlipRemote")) ShowSlip();
}

REGISTER_TYPE(Stoner)

}
