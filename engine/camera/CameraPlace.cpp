#include "engine/camera/CameraPlace.h"

#include "engine/base/ProcessWide.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(CameraPlace)

namespace {

/// All of a camera that differs from place to place.
struct View {
    Vec3 position{0};
    Quat turn{1, 0, 0, 0};
    /// Field of view, upright too, half height, least width, subject's distance.
    std::array<float, 5> lens{};

    static View Of(Camera& camera) {
        return {camera.Object().Position(),
                camera.Object().Rotation(),
                {camera.fieldOfView, camera.portraitFieldOfView > 0 ? camera.portraitFieldOfView : camera.fieldOfView,
                 camera.halfHeight, camera.leastWidth, camera.SubjectDistance()}};
    }
    void GiveTo(Camera& camera) const {
        camera.Object().SetPosition(position);
        camera.Object().SetRotation(turn);
        std::tie(camera.fieldOfView, camera.portraitFieldOfView, camera.halfHeight, camera.leastWidth) =
            std::tie(lens[0], lens[1], lens[2], lens[3]);
        camera.subjectDistance = lens[4];
    }
};

/// Who has which camera, where it comes from, and what it was given last.
struct Taken {
    std::vector<CameraPlace*> places;
    Ref<Camera> camera;
    const CameraPlace* by = nullptr;
    View own, from, given;
    bool hadDistance = false;
    float part = 1;
};
ProcessWide<Taken> taken;

}

void CameraPlace::OnEnabled() { taken->places.push_back(this); }
void CameraPlace::OnDisabled() {
    std::erase(taken->places, this);
    if (taken->by == this) taken->by = nullptr;
}

Ref<CameraPlace> CameraPlace::Now() {
    CameraPlace* first = nullptr;
    for (auto* place : taken->places)
        if (!first || place->priority >= first->priority) first = place;
    return first;
}

bool CameraPlace::IsGliding() { return taken->part < 1; }

void CameraPlace::OnLateFrame() {
    auto camera = Camera::Main();
    if (Now() != this || !camera) return;
    auto& state = *taken;
    if (state.camera != camera) {
        // A new scene begins at its place.
        state.camera = camera;
        state.own = View::Of(*camera);
        state.hadDistance = camera->subjectDistance.has_value();
        state.by = this, state.part = 1;
    } else {
        // A screen that was turned gives the camera other values of its own.
        View present = View::Of(*camera);
        for (std::size_t i = 0; i < 4; ++i)
            if (present.lens[i] != state.given.lens[i]) state.own.lens[i] = present.lens[i];
        if (state.by != this) state.by = this, state.from = present, state.part = 0;
    }
    View goal{Object().Position(), Object().Rotation(), state.own.lens};
    auto set = [&](std::size_t i, const std::optional<float>& value) {
        if (value) goal.lens[i] = *value;
    };
    set(0, fieldOfView), set(1, portraitFieldOfView ? portraitFieldOfView : fieldOfView);
    set(2, halfHeight), set(3, leastWidth), set(4, subjectDistance);
    state.part = glide > 0 ? std::min(state.part + Time::Step() / glide, 1.0f) : 1;
    float t = state.part * state.part * (3 - 2 * state.part);
    View now = goal;
    if (t < 1) {
        now.position = glm::mix(state.from.position, goal.position, t);
        now.turn = glm::slerp(state.from.turn, goal.turn, t);
        for (std::size_t i = 0; i < now.lens.size(); ++i) now.lens[i] = glm::mix(state.from.lens[i], goal.lens[i], t);
    }
    now.GiveTo(*camera);
    state.given = now;
    // Without one set, it goes on looking for its subject on the ground.
    if (!subjectDistance && !state.hadDistance) camera->subjectDistance.reset();
}

}
