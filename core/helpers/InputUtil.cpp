#include "core/helpers/InputUtil.h"

#include "engine/camera/Camera.h"
#include "engine/input/Input.h"

using namespace Engine;

Vec3 Kelvex::GamesFramework::Utils::InputUtil::MouseWorldPosition(const SceneObject& object) {
    auto camera = Camera::Main();
    float depth = object.Position().z;
    Vec3 point = camera->ScreenToWorld(Vec3(Input::PointerPosition(), depth - camera->Object().Position().z));
    return {point.x, point.y, depth};
}
