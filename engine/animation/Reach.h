#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// On a hand or foot: takes it to a place after the animator, by turning the two bones above it.
///
///     - {name: RightHand, Bone: {}, Reach: {target: Wheel/Right, towards: [.5, -1, -.5]}}
class Reach : public Component {
public:
    static constexpr int order = -900;
    /// Without one it stays as the animator has it.
    Ref<SceneObject> target;
    /// How far it goes there, and how far it turns as the target does; from 0 to 1.
    float weight = 1, turnWeight = 0;
    /// For what the limb is too short for, the body bends after it, by at most so many degrees.
    float lean = 0;
    /// Where the elbow or knee points, as the body sees it.
    Vec3 towards{0, 0, 1};

    void OnFrame() override { LetGo(); }
    void OnLateFrame() override;
    void OnDisabled() override { LetGo(); }
    DESCRIBE(Reach, (Component), target, weight, turnWeight, lean, towards)

private:
    void Lean(SceneObject& body, Vec3 root, float length);
    void Turn(SceneObject& bone, Quat rotation, float part);
    /// As the animator left it, whoever has turned it since: both hands lean the same body.
    static Quat LeftByAnimator(const SceneObject& bone);
    /// Gives the animator back what it left.
    void LetGo();
    std::vector<std::pair<Ref<SceneObject>, Quat>> _before;
};

}
