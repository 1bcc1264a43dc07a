/*
 * Turns a pixel into a world point by giving the main camera the object's distance along z, then
 * putting the object's own z into the result.
 */
#include "core/helpers/InputUtil.h"

#include "engine/camera/Camera.h"
#include "engine/input/Input.h"

namespace Kelvex::GamesFramework::Utils::InputUtil {
using namespace Engine;

Vec3 MouseWorldPosition(const SceneObject& object) { return WorldPositionUnder(Input::PointerPosition(), object); }

Vec3 WorldPositionUnder(Vec2 pixel, const SceneObject& object) {
    auto camera = Camera::Main();
    float depth = object.Position().z;
    return {Vec2(camera->ScreenToWorld(Vec3(pixel, depth - camera->Object().Position().z))), depth};
}

}
