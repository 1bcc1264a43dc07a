/*
 * Fits the view to a tower and keeps other things in step with it. The zoom controller sets the
 * camera's half height and least width; BubblegumCamera compares the size each frame and tells of
 * a change; WorldScreenElement puts itself back in place in the late frame.
 */
#include "games/bubblegum3d/view/BubblegumCamera.h"

#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Games::Bubblegum3D {

void BubblegumCameraZoomController::OnCreated() {
    _initialHalfHeight = _camera->halfHeight;
    _initialWidth = _camera->leastWidth;
}

// Sweets from -3 to 3 in height ask for 6 / 0.6 / 2 = 5. Without sweets, or with all at one point,
// the zoom stays as it was.
void BubblegumCameraZoomController::CalculateZoom(const Candies& candies) {
    if (candies.empty()) return;
    Vec2 least(1e9f), most(-1e9f);
    for (auto& candy : candies) {
        Vec2 at = candy->Object().Position();
        least = glm::min(least, at), most = glm::max(most, at);
    }
    if (least == most) return;
    // The camera takes whichever needs more on this screen.
    _camera->halfHeight = (most.y - least.y) / MAX_SCREEN_FACTOR / 2;
    _camera->leastWidth = (most.x - least.x) / MAX_SCREEN_FACTOR;
}

void BubblegumCameraZoomController::ResetZoom() {
    _camera->halfHeight = _initialHalfHeight;
    _camera->leastWidth = _initialWidth;
}

void Background::ReScale(float worldScreenHeight) {
    // The bounds include the scale, so it goes back to 1 before measuring.
    Object().SetLocalScale(1);
    Vec3 size = Object().Find<SpriteRenderer>()->WorldBounds().size;
    Vec2 screen = Screen::Now().Size();
    Object().SetLocalScale(std::max(worldScreenHeight * screen.x / screen.y / size.x, worldScreenHeight / size.y));
}

void BubblegumCamera::OnStarted() {
    if (_background) _background->ReScale((OrthographicSize() + 0.15f) * 2);
}

void BubblegumCamera::OnFrame() {
    // The size starts at 0, so the first frame tells of a change too.
    float before = std::exchange(_size, OrthographicSize());
    if (_size != before) SizeChanged(_size, before);
}

float WorldScreenElement::InterfaceUnit() const {
    return 2 * _camera->OrthographicSize() / float(Screen::Now().Size().y) * Canvas::PixelsAUnit();
}

void WorldScreenElement::OnLateFrame() {
    Vec3 at = _camera->ViewportToWorldPoint(Vec3(_normalisedPosition, 0));
    Object().SetPosition({Vec2(at), Object().Position().z});
    Object().SetLocalScale(_normalisedScale * InterfaceUnit());
}

REGISTER_TYPE(BubblegumCameraZoomController)
REGISTER_TYPE(Background)
REGISTER_TYPE(BubblegumCamera)
REGISTER_TYPE(WorldScreenElement)

}
