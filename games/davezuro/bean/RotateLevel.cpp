/*
 * Turns the stalk by keys, by dragging or by the left and right halves, and by itself when the
 * bean has stopped on a leaf. OnFrame first asks AcceptsInput(), and a refusal also ends the drag
 * under way. Refresh puts the stalk back to its starting angle and holds input off for a moment.
 */
#include "games/davezuro/bean/RotateLevel.h"

#include <algorithm>

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "framework/exit/MayPlay.h"
#include "games/davezuro/BounceGameSingleton.h"
#include "games/davezuro/bean/Player.h"
#include "games/davezuro/stalk/Platform.h"

namespace Kelvex::Games::DaveZuro {

namespace {
/// In degrees for each unit of the interface.
constexpr float LEVEL_ROTATE_SENSITIVITY = 0.2f;
/// In degrees a second.
constexpr float TURN_TO_FACE_PLAYER_SPEED = 200;
/// In seconds.
constexpr float TURN_TO_FACE_PLAYER_DURATION = 0.25f;
}

void RotateLevel::Subscribe() { BounceGameEvents::Instance()->onPlayerStopped.Add({this, &RotateLevel::RotateToFacePlayer}); }

// Reads Config(), so it has to wait until the way to play is chosen.
void RotateLevel::Initialise() {
    _leftOrRightInputMode = BounceGameSingleton::Instance()->Config().leftOrRightInputMode;
    arrowControlsObj->SetActive(_leftOrRightInputMode);
}

void RotateLevel::Refresh() {
    // A turn still under way would carry the stalk off its starting angle again.
    _rotateTowardsPlayerTween.Stop();
    _hasRefreshed = false;
    Object().SetEuler(_beginGameRotation);
    Animate::Call(*this, TURN_TO_FACE_PLAYER_DURATION, {this, [this] { _hasRefreshed = true; }});
}

bool RotateLevel::AcceptsInput() const {
    auto& game = *BounceGameSingleton::Instance();
    return _hasRefreshed && !game.IsQuestionTime() && !game.IsGameOver() && game.IsPlayerActive() && GamesFramework::MayPlay();
}

void RotateLevel::OnFrame() {
    if (!AcceptsInput()) {
        _initialClickRegistered = false;
        return;
    }
    if (_leftOrRightInputMode) return HandleLeftOrRightInput();
    if (float keys = HeldKeys(); keys != 0) {
        // Makes Drag() take its starting point anew after the keys have turned the stalk; with the
        // old one it would undo their turn.
        _initialClickRegistered = false;
        Turn(keys);
    }
    bool isHeld = Input::ButtonIsDown(0) || !Input::Touches().empty();
    if (isHeld) Drag();
    if (!isHeld || Input::ButtonWentUp(0)) _initialClickRegistered = false;
}

float RotateLevel::HeldKeys() const {
    auto isHeld = [](const std::vector<Key>& keys) { return std::any_of(keys.begin(), keys.end(), Input::KeyIsDown); };
    // Right alone gives 1, left alone -1, and both together cancel out to 0.
    return float(isHeld(_rightCodes)) - float(isHeld(_leftCodes));
}

void RotateLevel::Turn(float input) {
    Object().Turn({0, rotationMultiplier * Time::Step() * input, 0});
    _wasTurned = true;
}

void RotateLevel::Drag() {
    Vec2 pointer = Input::PointerPosition();
    if (!std::exchange(_initialClickRegistered, true)) {
        _beginDragRotation = Object().Euler();
        _beginDragPos = pointer;
    }
    // Measured from where the drag began, not from the last frame, so the angle follows the finger
    // exactly. A finger that goes from x 300 to 200, in units, gives 100 and turns the stalk by 20
    // degrees.
    float way = Input::ToUnits(_beginDragPos - pointer).x;
    Object().SetEuler(_beginDragRotation + Vec3(0, way * LEVEL_ROTATE_SENSITIVITY, 0));
    constexpr float moreThanATap = 30;
    if (std::abs(way) > moreThanATap) _wasTurned = true;
}

void RotateLevel::RotateToFacePlayer(Player& player, Platform& leaf) {
    auto flat = [](Vec3 direction) { return Vec3(direction.x, 0, direction.z); };
    // Height is dropped from both directions below, so the angle is purely one about the upright
    // axis, from the leaf's front to the bean.
    Vec3 toPlayer = Normalise(player.Object().Position() - leaf.Object().Position());
    float angle = SignedAngle(flat(leaf.Object().Forward()), flat(toPlayer), {0, 1, 0});
    Ref<Platform> faced = leaf;
    // Runs by speed, so 100 degrees take half a second. The leaf may be gone by the end, hence the
    // check before onLevelFacingPlayer.
    _rotateTowardsPlayerTween = Animate::LocalEuler(Object(), Object().LocalEuler() + Vec3(0, angle, 0), TURN_TO_FACE_PLAYER_SPEED,
                                                    {.bySpeed = true, .onComplete = {this, [faced] {
                                                        if (faced) BounceGameEvents::Instance()->onLevelFacingPlayer(*faced);
                                                    }}});
}

REGISTER_TYPE(RotateLevel)

}
