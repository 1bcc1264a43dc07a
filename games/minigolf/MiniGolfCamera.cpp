/*
 * Steers the yaw, pitch and distance of an orbit camera. The start of the scene, and a ball that
 * rests outside the hole, begin an eased turn towards the next waypoint; the rotation controls and
 * the circling after a reached hole add degrees to that same yaw in the fixed step. The zoom
 * slider moves the camera at once and saves its value a little later.
 */
#include "games/minigolf/MiniGolfCamera.h"

#include <cmath>

#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "games/minigolf/MiniGolfBall.h"
#include "online/user/UserPrefs.h"

namespace Kelvex::Games::MiniGolf {

float ShortestTurn(float from, float to) {
    // From 350 to 10 the remainder is -340, which becomes 20; from 10 to 350 it is 340, which
    // becomes -20.
    float turn = std::fmod(to - from, 360.0f);
    if (turn < 0) turn += 360;
    return turn <= 180 ? turn : turn - 360;
}

void MiniGolfCameraController::OnStarted() {
    // The yaw of a turn already under way is put back after the base start, whatever that start
    // sets.
    float turned = yaw;
    OrbitCamera::OnStarted();
    if (_turn.IsActive()) yaw = turned;
    pitch = viewPitch;
    auto& events = MiniGolfEvents::Instance();
    events.onBallStopped.Add({this, [this](MiniGolfBallController&, bool reachedHole) {
                                  if (!reachedHole) LookAtNextWaypoint();
                              }});
    events.onCourseStarted.Add({this, [this](const MiniGolfCourseModel&, bool) { _circles = false; }});
    events.onCourseCompleted.Add({this, [this](int, bool reachedGoal, bool) { _circles = reachedGoal; }});
    LookAtNextWaypoint();
}

void MiniGolfCameraController::OnFixedStep() {
    constexpr float slowly = 0.5f;
    if (_circles) SetRotationX(slowly);
}

void MiniGolfCameraController::LookAtNextWaypoint() {
    auto ball = World::Now().Find<MiniGolfBallController>(Also::Inactive);
    if (!ball || !ball->Course()) return;
    auto from = ball->Object().Position(), way = ball->Course()->NextWaypoint(from) - from;
    // With the waypoint straight above or below the ball there is no direction to face.
    if (glm::length(Vec2(way.x, way.z)) < 1e-5f) return;
    float wanted = glm::degrees(std::atan2(way.x, way.z));
    _turn.Stop();
    // The goal is counted from the present yaw and may pass 360: from 350 to a wanted 10 it runs
    // to 370, not back through 180.
    _turn = Animate::Value(*this, &MiniGolfCameraController::Yaw, &MiniGolfCameraController::SetYaw, yaw + ShortestTurn(yaw, wanted), faceTargetSpeed,
                           {.easing = Easing::OutCubic, .bySpeed = true});
}

void MiniGolfZoomControls::OnStarted() {
    using Core::UserPrefs;
    bool isKept = UserPrefs::HasKey(MINIGOLF_ZOOM_PREF_KEY);
    float amount = isKept ? UserPrefs::GetFloat(MINIGOLF_ZOOM_PREF_KEY) : defaultStartingValue;
    slider->SetSilently(amount);
    camera->ChangeZoomAmount(amount);
    slider->onChanged.Add({this, &MiniGolfZoomControls::OnZoomAmountChanged});
}

void MiniGolfZoomControls::OnZoomAmountChanged(float amount) {
    camera->ChangeZoomAmount(amount);
    // Each change starts the wait anew, so a slider being dragged is written once, after it rests.
    _save.Stop();
    constexpr float restsFor = 0.25f;
    _save = Animate::Call(*this, restsFor, [amount] { Core::UserPrefs::SetFloat(MINIGOLF_ZOOM_PREF_KEY, amount); });
}

void MiniGolfRotationControls::OnFixedStep() {
    float turn = 0;
    for (auto [button, key] : {std::pair{turnLeftButton, Key::Left}, {turnRightButton, Key::Right}})
        if (button->IsPressed() || Input::KeyIsDown(key)) turn += button->Value();
    if (turn != 0) cameraController->SetRotationX(turn);
}

REGISTER_TYPE(MiniGolfCameraController)
REGISTER_TYPE(MiniGolfZoomControls)
REGISTER_TYPE(MiniGolfRotationControls)

}
