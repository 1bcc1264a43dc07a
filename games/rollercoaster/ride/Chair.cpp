/*
 * Steers the seat sideways and keeps the score. The dolly's changes place the parent on the track,
 * while OnFrame moves only the seat's own local x, so the two do not disturb each other. Touching
 * a target raises score and streak; the miss detector's callback ends the streak. Once the rider
 * is placed, the game is told that it may start.
 */
#include "games/rollercoaster/ride/Chair.h"

#include "core/language/ScriptLocalization.h"
#include "core/messaging/MessageBroker.h"
#include "core/text/SafeString.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/random/Random.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "framework/exit/MayPlay.h"
#include "games/rollercoaster/RollerCoasterGame.h"
#include "games/rollercoaster/ride/RollerCoasterTransformsController.h"
#include "games/rollercoaster/targets/Target.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(Chair)

void Chair::OnCreated() {
    _missDetector->RegisterForMiss({this, &Chair::OnMiss});
    _dolly->DollyTransformChange.Add({this, &Chair::OnDollyTransformChange});
    SetScore(0);
    SetStreak(0);
    _rider->onPlaced.Add({this, &Chair::OnRiderSeated});
}

void Chair::OnRiderSeated() {
    auto rider = _rider->Avatar();
    auto moves = World::Now().Find<RollerCoasterTransformsController>();
    if (!rider) Log::Error("[Chair] AvatarAssetBundleLoader.Collection is null.");
    else if (moves) moves->SetRider(*rider->Object().Find<Animator>());
    // Set even without an avatar, so that the ride can start anyway, and before the call below,
    // which checks it.
    _avatarLoaded = true;
    _game->StartTheGameIfReadyAndAvatarLoaded();
}

float Chair::Steering() {
    Vec2 pointer = Input::PointerPosition();
    // Any movement of the pointer takes the steering back from the keys.
    if (std::exchange(_pointer, pointer) != pointer) _byKeys = false;
    auto held = [](Key arrow, Key letter) { return Input::KeyIsDown(arrow) || Input::KeyIsDown(letter) ? 1 : 0; };
    int way = held(Key::Right, Key::D) - held(Key::Left, Key::A);
    // The first key press takes over from where the seat is: at x = 0.5 with a sensitivity of 2 it
    // begins at 0.25, so nothing jumps.
    if (way && !std::exchange(_byKeys, true)) _keySteering = Object().LocalPosition().x / _sensitivity;
    // On a screen 1280 wide, a pointer at 960 gives 0.25.
    if (!_byKeys) return (pointer.x * 2 / float(Screen::Now().Size().x) - 1) * 0.5f;
    constexpr float keySpeed = 1.2f;
    // From one edge to the other takes about 0.83 seconds.
    _keySteering = glm::clamp(_keySteering + float(way) * keySpeed * Time::Step(), -0.5f, 0.5f);
    return _keySteering;
}

void Chair::OnFrame() {
    if (!GamesFramework::MayPlay()) return;
    // Outside play time the target is the middle, and the seat glides back there.
    float input = RollerCoasterGame::PlayTime ? Steering() : 0;
    Vec3 place = Object().LocalPosition();
    float target = glm::clamp(_sensitivity * input, -_trackWidth / 2, _trackWidth / 2);
    // With a limit of 0.3 per frame, going from -1 to 1 takes seven frames.
    place.x = glm::clamp(target, place.x - _maxXMove, place.x + _maxXMove);
    Object().SetLocalPosition(place);
}

void Chair::OnDollyTransformChange(const GamesFramework::Manager::TransformSystem&) {
    // OnStarted calls this too, perhaps before there is a finish line to ride to.
    if (!_dolly->FinishLinePathIndex()) return;
    auto place = _dolly->GetPoint(_dollyStartOffset);
    Object().Parent()->SetPosition(place.Position);
    Object().Parent()->SetRotation(place.Rotation);
}

void Chair::OnTriggerBegin(Contact& contact) {
    auto target = contact.other ? contact.other->Object().Find<Target>() : nullptr;
    if (!target) return;
    // So that it can't count as missed any more.
    contact.other->SetOn(false);
    if (target->Harvestable) target->Harvestable->Harvest();
    SetScore(_score + 1);
    SetStreak(_streak + 1);
    // A gap of 10 cheers at 10, 20, 30 and so on. The gap must not be 0.
    if (_streak % _streakGap == 0) Cheer();
}

void Chair::Cheer() {
    if (_comboNotice && !_streakMessages.empty()) {
        auto& message = _streakMessages[std::size_t(Random::Int(0, int(_streakMessages.size())))];
        _comboNotice->Burst("+" + std::to_string(_streak) + "x " + message.DisplayMessage());
    }
    // With a gap of 10 this publishes again at 110, 120 and later cheers, so a listener must
    // expect repeats.
    if (_streak >= 100 && Scenes::ActiveName() == "rollercoaster-scene")
        Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Rollercoaster Streak"));
    if (auto moves = World::Now().Find<RollerCoasterTransformsController>()) moves->RaiseArms();
}

void Chair::OnMiss() {
    SetStreak(0);
    ++_misses;
}

void Chair::SetScore(int score) {
    _score = score;
    if (_scoreText) _scoreText->SetText(std::to_string(score));
}

void Chair::SetStreak(int streak) {
    _streak = streak;
    // The best streak is kept here, as a miss sets only the current one back to 0.
    _maxCombo = std::max(_maxCombo, streak);
    // Looked up while still empty, then kept; the English text stands in if there is no
    // translation.
    if (_comboTextFormat.empty()) _comboTextFormat = ScriptLocalization::Games::Combo_Format_1();
    if (_comboTextFormat.empty()) _comboTextFormat = "{0} COMBO";
    if (_streakIndicator) _streakIndicator->SetText(::Utils::SafeString::Format(_comboTextFormat, std::to_string(streak)));
}

}
