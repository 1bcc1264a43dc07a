/*
 * Turns a camera's settings and its object's place into matrices, pixel areas and conversions
 * between world, view and screen. The area in pixels gives the aspect, which the field of view and
 * the half height depend on, so a change there reaches nearly all the rest. Enabled cameras stand
 * in a process-wide list, of which callers get a sorted copy.
 */
#include "engine/camera/Camera.h"

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/Screen.h"

namespace Engine {

REGISTER_TYPE(Camera)

namespace {

ProcessWide<std::vector<Camera*>> live;

/// How many times as high as on a phone of 9:16 the picture is.
float ExtraHeight(const Camera& camera) {
    Vec2 size = Screen::Now().Size();
    // 1080 by 2400 gives 2400 / 1080 * 9 / 16 = 1.25; a screen of 9:16 or wider gives 1.
    return camera.target ? 1 : std::max(size.y / std::max(size.x, 1.0f) * 9 / 16, 1.0f);
}

}

void Camera::OnEnabled() { live->push_back(this); }
void Camera::OnDisabled() { std::erase(*live, this); }

std::vector<Camera*> Camera::Live() {
    auto cameras = *live;
    // Stable, so that cameras of equal order keep the order in which they were enabled.
    std::stable_sort(cameras.begin(), cameras.end(),
                     [](Camera* a, Camera* b) { return a->drawOrder < b->drawOrder; });
    return cameras;
}

Ref<Camera> Camera::Main() {
    Camera* first = nullptr;
    for (auto* camera : Live()) {
        if (camera->Object().Tag() == "MainCamera") return camera;
        if (!first && !camera->target) first = camera;
    }
    return first;
}

Rect Camera::PixelRect() const {
    Vec2 size = target ? target->Size() : Screen::Now().Size();
    return {view.x * size.x, view.y * size.y, view.width * size.x, view.height * size.y};
}

float Camera::Aspect() const {
    Rect pixels = PixelRect();
    return pixels.width / std::max(pixels.height, 1.0f);
}

float Camera::FieldOfView() const {
    float angle = portraitFieldOfView > 0 && Aspect() < 1 ? portraitFieldOfView : fieldOfView;
    float extra = ExtraHeight(*this);
    if (leastWidth <= 0 && extra == 1) return angle;
    // Works on the tangent, which grows evenly with the height seen, as the angle does not. A
    // least width of 6 at aspect 0.5 and distance 10 needs 3 / 5 = 0.6, or about 62 degrees.
    float half = std::max(std::tan(glm::radians(angle) / 2) * extra, leastWidth / 2 / (Aspect() * SubjectDistance()));
    return glm::degrees(2 * std::atan(half));
}

float Camera::HalfHeightFor(float width) const { return std::max(halfHeight * ExtraHeight(*this), width / 2 / Aspect()); }

Mat4 Camera::ViewMatrix() const {
    Mat4 turn = glm::mat4_cast(glm::inverse(Object().Rotation()));
    // A point is first moved by the negative position and then turned back.
    return glm::translate(turn, -Object().Position());
}

Mat4 Camera::ProjectionMatrix() const {
    float aspect = Aspect();
    if (orthographic) {
        float half = HalfHeight();
        return glm::orthoLH_NO(-half * aspect, half * aspect, -half, half, nearest, farthest);
    }
    return glm::perspectiveLH_NO(glm::radians(glm::clamp(FieldOfView(), 1.0f, 179.0f)), aspect, nearest,
                                 farthest);
}

float Camera::SubjectDistance() const {
    if (subjectDistance) return std::max(*subjectDistance, 0.1f);
    float down = -Object().Forward().y;
    // Follows the forward axis down to height 0: from 10 m up with a `down` of 0.5 that is 20 m. A
    // view that is level or upward would never arrive there, so it counts as 10.
    return glm::clamp(down > 0.05f ? Object().Position().y / down : 10.0f, 2.0f, 60.0f);
}

Vec3 Camera::WorldToView(Vec3 point) const {
    Vec4 seen = ViewMatrix() * Vec4(point, 1);
    Vec4 projected = ProjectionMatrix() * seen;
    // Points in the plane of the camera have w near 0 and would divide by it. Behind a perspective
    // camera x and y come out mirrored; a negative z tells such points apart.
    float w = std::abs(projected.w) > 1e-6f ? projected.w : 1e-6f;
    return {projected.x / w * 0.5f + 0.5f, projected.y / w * 0.5f + 0.5f, seen.z};
}

Vec3 Camera::ViewToWorld(Vec3 point) const {
    Vec2 side = Vec2(point) * 2.0f - 1.0f;
    // In perspective the visible height grows with the distance z; an orthographic camera sees the
    // same height everywhere.
    float half = orthographic ? HalfHeight() : std::tan(glm::radians(FieldOfView()) / 2) * point.z;
    Vec3 seen(side.x * half * Aspect(), side.y * half, point.z);
    return Object().Position() + Object().Rotation() * seen;
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
    Vec3 seen = WorldToView(point);
    Rect pixels = PixelRect();
    return {pixels.x + seen.x * pixels.width, pixels.y + seen.y * pixels.height, seen.z};
}

Vec3 Camera::ScreenToWorld(Vec3 point) const {
    Rect pixels = PixelRect();
    return ViewToWorld({(point.x - pixels.x) / pixels.width, (point.y - pixels.y) / pixels.height, point.z});
}

Ray Camera::RayThrough(Vec2 screenPoint) const {
    // Two points under the same pixel, 1 m apart in depth, give the direction for both kinds of
    // projection. The ray begins on the nearest plane, not at the camera.
    Vec3 from = ScreenToWorld(Vec3(screenPoint, nearest)),
         beyond = ScreenToWorld(Vec3(screenPoint, nearest + 1));
    return {from, glm::normalize(beyond - from)};
}

void Camera::DrawNow() { Drawing::DrawCamera(*this); }

}
