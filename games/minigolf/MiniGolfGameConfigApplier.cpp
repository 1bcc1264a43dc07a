/*
 * Links the keys of the tweak panel to the ball's physics numbers and its one switch. Showing and
 * changing a number share one lookup, which returns a pointer to the live field, so a change takes
 * hold there directly. Unknown keys are ignored.
 */
#include "games/minigolf/MiniGolfGameConfigApplier.h"

#include <charconv>

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfGameConfigApplier)

namespace {
constexpr const char* linearly = "ball_apply_force_linearly";
}

float* MiniGolfGameConfigApplier::NumberOf(const std::string& id) {
    auto& surface = _ballMaterial->OwnMaterial();
    if (id == "ball_angular_drag") return &_ballRigidBody->spinDamping;
    if (id == "ball_drag") return &_ballRigidBody->damping;
    if (id == "ball_mass") return &_ballRigidBody->mass;
    if (id == "ball_max_hit_force") return &_ballController->maxForce;
    if (id == "ball_bounciness") return &surface.bounce;
    if (id == "ball_dynamic_friction") return &surface.friction;
    if (id != "ball_static_friction") return nullptr;
    // An unset grip takes over the friction first, so that there is a number to point to. Even
    // showing it does this, and later friction changes no longer reach it.
    if (!surface.grip) surface.grip = surface.friction;
    return &*surface.grip;
}

void MiniGolfGameConfigApplier::OnDataNotFound(GameConfigManager::GameConfigElementBase& element, const std::string& elementId) {
    if (elementId == linearly) element.Initialise(_ballController->ApplyPowerLinearly ? "True" : "False");
    else if (auto* number = NumberOf(elementId)) {
        char text[32];
        // The text has no closing zero, so the string is built from its two ends.
        element.Initialise({text, std::to_chars(text, text + sizeof text, *number).ptr});
    }
}

void MiniGolfGameConfigApplier::OnValueChanged(const std::string& elementId, const std::string& value) {
    if (elementId == linearly) {
        if (value == "True" || value == "False") _ballController->ApplyPowerLinearly = value == "True";
        return;
    }
    float read = 0;
    auto end = value.data() + value.size();
    auto [at, error] = std::from_chars(value.data(), end, read);
    // The whole text must be a number: "2.5x" stops at the x and changes nothing, as does empty
    // text.
    if (error != std::errc() || at != end) return;
    if (auto* number = NumberOf(elementId)) *number = read;
}

}
