/*
 * Builds the rider and moves it from side to side. Ride goes towards _nextTurnPosition, whose sign
 * is also the direction; once past it on the water, a place on the other side is drawn and the
 * turn animation starts. When that completes, EndTurn mirrors the figure and runs what was queued.
 * Ride changes x and SetHeight changes y, so a jump goes on sideways.
 */
#include "avatars/flat/Avatar.h"
#include "engine/json/JsonText.h"
#include "games/kiteboarding/KiteboardingGame.h"

namespace Kelvex::Games::Kiteboarding {

using enum KiteboarderState;

void KiteboardingGame::BuildRider() {
    _nextTurnPosition = _initialStrafeToPosition;
    // Read before the first jump, as the height to which Fly brings the rider back.
    _seaLevel = _kiteboarderTransform->Position().y;
    _armature = _skeletonData->Make(_kiteboarderArmatureName, "", &*_kiteboarderTransform);
    _armature->Object().SetLocalPosition({0, 0, 0});
    _armature->Completed.Add({this, &KiteboardingGame::OnAnimationCompleted});
    Play(_idleWaterAnimationName);
    _waterSpray = _armature->Object().Below("spray");
    ApplyAvatar(StrictJson::Read<Synchronisation::UserAvatar>(RandomItem(_avatars)));
}

void KiteboardingGame::ApplyAvatar(const Synchronisation::UserAvatar& avatar) {
    _head->SetHead(avatar);
    auto& face = _head->Object();
    face.SetParent(&*_armature->Object().Below("avatar head"), Keep::LocalPose);
    face.SetLocalScale(_headScale);
    face.SetLocalPosition(_normalHeadOffset);

    // The colour is one number with red in the highest of three bytes: 0xFF8000 gives 1, 0.5 and
    // 0.
    int skin = int(GamesFramework::Characters::Avatar(avatar.head, avatar.body, false, true).Skin.Colour);
    auto part = [&](int shift) { return float(skin >> shift & 0xFF) / 255; };
    for (auto& bone : _skinnableBones)
        if (auto picture = _armature->Part(bone)) picture->colour = {part(16), part(8), part(0), 1};
}

// The state is checked along with the name, so that an animation which ends after the state has
// moved on does nothing.
void KiteboardingGame::OnAnimationCompleted(const std::string& animation) {
    if (_kiteboarderState == Turning && animation == _turnAnimationName) EndTurn();
    else if (_kiteboarderState == Wipeout && animation == _wipeoutAnimationName) EndWipeout();
}

// Along the water

void KiteboardingGame::Ride() {
    if (_kiteboarderState == Wipeout) return;
    auto at = _kiteboarderTransform->Position();
    // One test for both sides: at -4.1 with the turn at -4 it is -1 * -0.1, above 0.
    bool isPast = Direction() * (at.x - _nextTurnPosition) > 0;
    if (isPast && _kiteboarderState == IdleWater) {
        float distance = Random::Float(_minStrafeDistance, _maxStrafeDistance);
        _nextTurnPosition = _nextTurnPosition >= 0 ? -distance : distance;
        StartTurn();
    }
    // In a turn it goes on the old way at first, slower and slower.
    float speed = _strafeSpeed;
    // Direction() already points the new way, so the minus keeps the old one: a speed of 3 starts
    // as -3 and is -0.45 after one second.
    if (_kiteboarderState == Turning) speed *= -(1 - 0.85f * float(Time::Seconds() - _turnStartTime));
    at.x += Time::Step() * speed * Direction();
    _kiteboarderTransform->SetPosition(at);
}

void KiteboardingGame::StartTurn() {
    _turnStartTime = Time::Seconds();
    Play(_turnAnimationName);
    _kiteboarderState = Turning;
}

void KiteboardingGame::EndTurn() {
    Play(_idleWaterAnimationName);
    Flip();
    // Must come before the queue runs, for StartTrick jumps from IdleWater only.
    _kiteboarderState = IdleWater;
    RunQueuedActions();
}

/// The figure is mirrored; its face is not.
void KiteboardingGame::Flip() {
    auto mirror = [](SceneObject& object, float x) {
        auto scale = object.LocalScale();
        object.SetLocalScale({x, scale.y, scale.z});
    };
    _scaleX = -_scaleX;
    mirror(_armature->Object(), _scaleX);
    auto& face = _head->Object();
    // The face hangs below the figure and is mirrored with it; turning its own x round as well
    // undoes that.
    mirror(face, -face.LocalScale().x);
    face.SetLocalPosition(face.LocalScale().x < 0 ? _flippedHeadOffset : _normalHeadOffset);
}

void KiteboardingGame::SetHeight(float height) {
    auto at = _kiteboarderTransform->Position();
    _kiteboarderTransform->SetPosition({at.x, height, at.z});
}

// What it is told

void KiteboardingGame::Announce(ComboNotice& notice, const LocalisedText& message, int count) {
    notice.Burst(message.Text());
    if (_cameraShaker && count > 0) _cameraShaker->StartShaking();
}

void KiteboardingGame::SetStomps(int stomps) {
    _stomps = stomps;
    Announce(*_stompNotice, _stompNoticeMessage, stomps);
    _soundEffectsAudioSource->PlayOneShot(RandomItem(_cheerSounds));
    _soundEffectsAudioSource->PlayOneShot(_stompSplashSound);
}

void KiteboardingGame::SetWipeouts(int wipeouts) {
    _wipeouts = wipeouts;
    Announce(*_wipeoutNotice, _wipeoutNoticeMessage, wipeouts);
    _soundEffectsAudioSource->PlayOneShot(_painfulOohSound);
    _soundEffectsAudioSource->PlayOneShot(_stompSplashSound);
}

}
