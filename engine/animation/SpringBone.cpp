/*
 * Lets a bone's tip trail behind in the world and turns the bone towards it. The tip keeps its
 * speed as the difference between its last two places, is drawn back to rest, pushed out of
 * colliders, and then set at the bone's length again.
 */
#include "engine/animation/SpringBone.h"

#include "engine/maths/Rotation.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(SpringCollider)
REGISTER_TYPE(SpringBone)

Vec3 SpringCollider::PushOut(Vec3 centre, float size) const {
    float scale = Object().WorldScale().y;
    Vec3 half = Object().Up() * (height * scale / 2), from = Object().Position() - half, along = 2.0f * half;
    // The nearest point on the capsule's middle line, as a part from 0 to 1. Without height it is
    // the centre of a ball.
    float length = glm::dot(along, along), part = length > 0 ? glm::clamp(glm::dot(centre - from, along) / length, 0.0f, 1.0f) : 0;
    Vec3 out = centre - (from + along * part);
    float away = glm::length(out), least = radius * scale + size;
    // At 0.05 from the line with 0.13 needed, it moves out by 0.08. Right on the line there is no
    // direction to push in, so it stays.
    return away >= least || away < 1e-5f ? centre : centre + out * (least / away - 1);
}

Quat SpringBone::Carried() const {
    auto parent = Object().Parent();
    return parent ? parent->Rotation() * _rest : _rest;
}
Vec3 SpringBone::Way(Quat carried) const { return carried * end * Object().WorldScale().y; }

void SpringBone::OnEnabled() { _tip = _before = Object().Position() + Way(Carried()); }

void SpringBone::OnLateFrame() {
    float step = Time::Step();
    Quat carried = Carried();
    Vec3 root = Object().Position(), way = Way(carried);
    float length = glm::length(way), size = radius * Object().WorldScale().y;
    if (step <= 0 || length < 1e-5f) return;
    // Put somewhere else, it does not fly there.
    if (glm::distance(_tip, root) > 5 * length) _tip = _before = root + way;
    for (int rounds = glm::clamp(int(std::lround(step * 60)), 1, 6); rounds-- > 0;) {
        Vec3 next = _tip + (_tip - _before) * (1 - drag) + (root + way - _tip) * stiffness;
        _before = _tip;
        for (auto& collider : colliders)
            if (collider) next = collider->PushOut(next, size);
        // A tip exactly on the root has no direction, and normalising it would give no valid
        // number.
        if (next == root) next = root + way;
        _tip = root + glm::normalize(next - root) * length;
    }
    // Starts from the carried rotation, not the present one, so that swings don't pile up.
    Object().SetRotation(FromTo(way, _tip - root) * carried);
}

}
