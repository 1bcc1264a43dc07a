/*
 * Connects the player's controls and the sight of the ball to the minigolf view. The zoom slider
 * sets the camera's distance and stores it shortly after the last change. Buttons and arrow keys
 * turn the camera frame by frame, and another button makes it face the way. The cutout looks for
 * things between camera and ball, has them hidden by a mask that grows round the ball, and frees
 * them once the mask has shrunk away.
 */
#include "games/minigolf/view/MiniGolfViewControls.h"

#include "core/tasks/PersistentTaskRunner.h"
#include "engine/camera/Camera.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "games/minigolf/MiniGolfDebug.h"
#include "online/user/UserPrefs.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfZoomControls)
REGISTER_TYPE(MiniGolfRotationControls)
REGISTER_TYPE(MiniGolfCutoutController)

using Core::UserPrefs;

void MiniGolfZoomControls::OnStarted() {
    _cameraController = World::Now().Find<MiniGolfCameraController>();
    if (!scrollbar || !_cameraController) return;
    scrollbar->onChanged.Add({this, &MiniGolfZoomControls::OnZoomAmountChanged});
    // Puts the first value off to the end of the frame, so that other components can start before
    // the zoom is applied.
    Core::Tasks::PersistentTaskRunner::WaitForEndOfFrame({this, &MiniGolfZoomControls::SetStartingValue});
}

void MiniGolfZoomControls::SetStartingValue() {
    float value = UserPrefs::HasKey(MINIGOLF_ZOOM_PREF_KEY) ? UserPrefs::GetFloat(MINIGOLF_ZOOM_PREF_KEY) : defaultStartingValue;
    // Set silently, so that the handler runs just once, by the call below. A second run would
    // count as the learner's choice and be stored.
    scrollbar->SetSilently(value);
    OnZoomAmountChanged(value);
}

void MiniGolfZoomControls::OnZoomAmountChanged(float value) {
    if (_cameraController) _cameraController->ChangeZoomAmount(value);
    // The first call takes the flag and leaves without saving, so a default is not stored as a
    // choice.
    if (std::exchange(_isInitialChange, false)) return;
    // Each change starts the wait again: changes at 0, 0.1 and 0.2 seconds lead to one write at
    // 0.45.
    _saving.Stop();
    _saving = Animate::Call(*this, 0.25f, {[value] {
        Debug::Log("Setting user prefs key: MiniGolfZoomAmount to: {0}", value);
        UserPrefs::SetFloat(MINIGOLF_ZOOM_PREF_KEY, value);
    }});
}

void MiniGolfZoomControls::DeleteUserPrefsKey() { UserPrefs::DeleteKey(MINIGOLF_ZOOM_PREF_KEY); }

void MiniGolfRotationControls::OnStarted() {
    if (centerButton) centerButton->onClick.Add({this, &MiniGolfRotationControls::OnCenterButtonPressed});
}

void MiniGolfRotationControls::OnCenterButtonPressed() {
    if (cameraController) cameraController->LookAtNextWaypoint();
}

void MiniGolfRotationControls::OnFrame() {
    // The amount comes from the button, so a key does nothing where its button is missing. With
    // both sides held the values add up, and -1 and 1 cancel out.
    auto amount = [](auto& button, Key key) { return button && (button->IsPressed() || Input::KeyIsDown(key)) ? button->Value() : 0; };
    // A value of 1 turns 60 degrees a second: 1 degree a frame at 60 frames, 2 at 30. Zero is not
    // passed on, because SetRotationX would stop the camera's own turning even then.
    float turn = amount(turnLeftButton, Key::Left) + amount(turnRightButton, Key::Right);
    // As quick on a slow device.
    if (turn != 0 && cameraController) cameraController->SetRotationX(turn * Time::Step() * 60);
}

void MiniGolfCutoutController::OnStarted() {
    if (!stencilMaskObject) return;
    stencilMaskObject->SetLocalScale(0.0f);
    stencilMaskObject->SetActive(false);
}

// More than a question: it also puts the mask on what it finds and notes it in _cut, for OnFrame
// to undo.
bool MiniGolfCutoutController::IsViewObstructed() {
    auto camera = Camera::Main();
    if (!camera || !ballTransform) return false;
    Vec3 from = camera->Object().Position(), way = ballTransform->Position() - from;
    float length = glm::length(way);
    // Avoids dividing by a length near zero below.
    if (length < 0.01f) return false;
    std::array<Hit, 8> hits;
    int count = Solid::RayAll(from, way / length, length, hits, {.layers = obstructionMask, .except = ballTransform.Get()});
    auto mask = stencilMaskObject ? stencilMaskObject->Find<Renderer>() : Ref<Renderer>();
    for (int i = 0; i < count; ++i)
        for (auto& seen : hits[std::size_t(i)].Object().FindAllBelow<Renderer>())
            if (!seen->hiddenBy) {
                seen->hiddenBy = mask;
                _cut.push_back(seen);
            }
    return count > 0;
}

void MiniGolfCutoutController::OnFrame() {
    if (!stencilMaskObject) return;
    bool hidden = IsViewObstructed();
    if (hidden) stencilMaskObject->SetActive(true);
    // Covers a share of the remaining way: with a step of 0.02 and a speed of 5, a tenth, so from
    // 0 to 0.15 and then 0.285. The clamp keeps a long frame from overshooting.
    Vec3 scale = glm::mix(stencilMaskObject->LocalScale(), Vec3(hidden ? cutoutRadius : 0), glm::clamp(Time::Step() * scaleSpeed, 0.0f, 1.0f));
    stencilMaskObject->SetLocalScale(scale);
    // Things stay cut until the mask is nearly gone, so that the opening closes smoothly instead
    // of at once.
    if (hidden || glm::length(scale) >= 0.01f) return;
    stencilMaskObject->SetActive(false);
    for (auto& renderer : _cut)
        if (renderer) renderer->hiddenBy = nullptr;
    _cut.clear();
}

void MiniGolfCutoutController::OnLateFrame() {
    // Done late in the frame, so that the mask follows the ball's movement of this same frame.
    if (stencilMaskObject && ballTransform) stencilMaskObject->SetPosition(ballTransform->Position());
}

}
