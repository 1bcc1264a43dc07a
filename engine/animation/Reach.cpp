/*
 * Bends a limb of two bones so that its end reaches a target, leaning the body first if the limb
 * is too short. It works on top of the animator's pose in the late frame: Turn notes a bone's
 * rotation before changing it, and LetGo puts the noted ones back in the next frame or when
 * disabled.
 */
#include "engine/animation/Reach.h"

#include "engine/maths/Rotation.h"

namespace Engine {

REGISTER_TYPE(Reach)

void Reach::LetGo() {
    for (auto& [bone, turn] : std::exchange(_before, {}))
        if (bone) bone->SetLocalRotation(turn);
}

Quat Reach::LeftByAnimator(const SceneObject& bone) {
    // If another Reach has already turned this bone, its note is taken over. Otherwise the second
    // would note the leaned body and later give that back as the animator's.
    for (auto& reach : bone.FindAllBelow<Reach>())
        for (auto& [turned, before] : reach->_before)
            if (turned.Get() == &bone) return before;
    return bone.LocalRotation();
}

void Reach::Turn(SceneObject& bone, Quat rotation, float part) {
    _before.emplace_back(bone, LeftByAnimator(bone));
    bone.SetRotation(glm::slerp(bone.Rotation(), rotation, glm::clamp(part, 0.0f, 1.0f)));
}

/// It bends in the middle and doesn't twist: another hand may reach for something too.
void Reach::Lean(SceneObject& body, Vec3 root, float length) {
    Vec3 way = target->Position() - root, up = body.Up();
    float far = glm::length(way);
    if (lean <= 0 || far <= length) return;
    Vec3 spine = up * glm::dot(root - body.Position(), up);
    // With the target 1.2 away and a limb of 0.9, the top of the spine is to move by a quarter of
    // the way, the missing 0.3.
    Quat turned = FromTo(spine, spine + way * (1 - length / far)) * body.Rotation();
    Turn(body, RotateTowards(body.Rotation(), turned, lean), weight);
}

void Reach::OnLateFrame() {
    auto lower = Object().Parent(), upper = lower ? lower->Parent() : lower,
         body = upper ? upper->Parent() : upper;
    if (!target || !body) return;
    // Leaning carries the whole limb along, so positions are read only after it.
    Lean(*body, upper->Position(), glm::distance(upper->Position(), lower->Position()) + glm::distance(lower->Position(), Object().Position()));
    Vec3 root = upper->Position(), way = target->Position() - root;
    Vec3 arm = lower->Position() - root, forearm = Object().Position() - lower->Position();
    float first = glm::length(arm), second = glm::length(forearm), far = glm::length(way);
    if (far < 1e-5f || first < 1e-5f || second < 1e-5f) return;
    way /= far;
    // Keeps the three lengths a possible triangle, a hair short of fully stretched or folded.
    far = glm::clamp(far, std::abs(first - second) + 1e-4f, (first + second) * 0.9999f);
    // The joint between lies on a circle round the way there; it is taken where it points best.
    Vec3 out = body->DirectionToWorld(towards);
    out -= way * glm::dot(out, way);
    if (glm::length(out) < 1e-4f) out = glm::cross(way, body->Right());
    // By the law of cosines: bones of 0.3 each and a way of 0.4 put the joint 0.2 along it and
    // about 0.22 out.
    float along = (first * first - second * second + far * far) / (2 * far);
    Vec3 joint = way * along + glm::normalize(out) * std::sqrt(std::max(0.0f, first * first - along * along));
    Quat swing = FromTo(arm, joint), stretch = FromTo(swing * forearm, way * far - joint) * swing;
    // Must be worked out before the upper bone turns, since that carries the lower one along and
    // the swing would count twice.
    Quat lowerTurn = stretch * lower->Rotation();
    Turn(*upper, swing * upper->Rotation(), weight);
    Turn(*lower, lowerTurn, weight);
    Turn(Object(), target->Rotation(), turnWeight);
}

}
