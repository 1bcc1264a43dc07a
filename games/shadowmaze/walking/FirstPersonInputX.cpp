/*
 * Turns keys, on-screen buttons and drags into steps and angles of the avatar. OnFrame follows one
 * of two schemes: tank controls turn and walk by directions alone, while otherwise LookStep comes
 * before WalkStep, so that a step goes where the view has just turned. A drag lives on between
 * frames in _rotating, _wasRotating and the id of its button or finger.
 */
#include "games/shadowmaze/walking/FirstPersonInputX.h"

#include "core/build/MobilePlatformDetector.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "framework/exit/MayPlay.h"

namespace Games::ShadowMaze::Controllers {

void FirstPersonInputX::OnCreated() {
    bool isForced = _forceTouchControls && Device::Now().IsDevelopmentBuild();
    _useTouchControls = isForced || Kelvex::Utils::MobilePlatformDetector::IsMobilePlatform();
}

void FirstPersonInputX::Enable() {
    SetOn(true);
    _onScreenInput->Object().SetActive(_useTouchControls);
}

void FirstPersonInputX::Disable() {
    SetOn(false);
    _onScreenInput->Object().SetActive(false);
    // Without this a button held at the moment of hiding could walk on after the next Enable.
    _onScreenInput->ClearInput();
    StopRotating();
}

void FirstPersonInputX::ResetFacing() {
    // The stored angles go back too, or the next drag would jump to the old view.
    _yaw = _pitch = 0;
    _avatar->Rotate(0);
    _avatar->Look(0);
}

void FirstPersonInputX::OnFrame() {
    // With the drag dropped, a finger or button that is still down must press anew before it turns
    // the view.
    if (!Kelvex::GamesFramework::MayPlay()) return StopRotating();
    if (_tankControls) return TankStep();
    LookStep();
    WalkStep();
}

// Walking

int FirstPersonInputX::Ahead() const {
    // Forward wins when both are held, as left does in Aside.
    if (Input::KeyIsDown(Key::W) || Input::KeyIsDown(Key::Up) || _onScreenInput->Up()) return 1;
    return Input::KeyIsDown(Key::S) || Input::KeyIsDown(Key::Down) || _onScreenInput->Down() ? -1 : 0;
}
int FirstPersonInputX::Aside() const {
    if (Input::KeyIsDown(Key::A) || Input::KeyIsDown(Key::Left) || _onScreenInput->Left()) return -1;
    return Input::KeyIsDown(Key::D) || Input::KeyIsDown(Key::Right) || _onScreenInput->Right() ? 1 : 0;
}

void FirstPersonInputX::WalkStep() {
    Vec3 way(Aside(), 0, Ahead());
    // Standing still leaves no direction to normalise. A diagonal (1, 0, 1) becomes about (0.71,
    // 0, 0.71), so it is no faster than straight ahead.
    if (way != Vec3(0)) _avatar->Move(Normalise(way));
}

void FirstPersonInputX::TankStep() {
    if (int turn = Aside()) _avatar->RotateAdditive(float(turn) * _lookSpeed * Time::Step());
    if (int way = Ahead()) _avatar->Move({0, 0, way});
}

// Looking about

void FirstPersonInputX::LookStep() {
    Vec2 position = _useTouchControls ? TouchInput() : MouseInput();
    if (_rotating) {
        Vec2 turn = Input::ToUnits(position - _previousRotatingCursorPosition) * _lookSpeed;
        _yaw += turn.x;
        // The stored angle itself is limited, so pulling on past the end builds up nothing that
        // must be pulled back.
        _pitch = std::clamp(_pitch - turn.y, _pitchMinimum, _pitchMaximum);
        _avatar->Rotate(_yaw);
        _avatar->Look(_pitch);
    }
    _previousRotatingCursorPosition = position;
    _wasRotating = _rotating;
}

void FirstPersonInputX::StartRotating(int id, Vec2 position) {
    _rotating = true;
    _rotatingInputId = id;
    // Makes the first difference zero, so the view does not jump when a drag begins.
    _previousRotatingCursorPosition = position;
}

Vec2 FirstPersonInputX::MouseInput() {
    Vec2 position = Input::PointerPosition();
    // A drag that is under way follows its own button; the other one cannot take it over.
    if (_wasRotating) _rotating = Input::ButtonIsDown(_rotatingInputId);
    else
        for (int button : {0, 1})
            if (Input::ButtonWentDown(button) && !Pointers::IsOverInterface()) StartRotating(button, position);
    return position;
}

Vec2 FirstPersonInputX::TouchInput() {
    for (auto& touch : Input::Touches()) {
        bool isOverInterface = Pointers::IsOverInterface(touch.finger);
        if (_wasRotating && touch.finger == _rotatingInputId) {
            // A lifted finger still appears once with its last phase, and that ends the drag.
            _rotating = touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled;
            // The view waits there for the finger to come back.
            if (isOverInterface) _previousRotatingCursorPosition = touch.position;
            return touch.position;
        }
        // A touch begins just once, so one that began on a button cannot start a drag later.
        if (!_wasRotating && touch.phase == TouchPhase::Began && !isOverInterface) {
            StartRotating(touch.finger, touch.position);
            return touch.position;
        }
    }
    // A finger that is gone without a word no longer turns.
    _rotating = false;
    // Never used for turning, since StartRotating sets the previous position before the next drag.
    return {0, 0};
}

REGISTER_TYPE(FirstPersonInputX)

}
