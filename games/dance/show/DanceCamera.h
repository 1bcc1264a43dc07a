#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

/// Looks at the child's own dancer, from one place while it dances and from another above the questions.
class DanceCamera : public Component {
public:
    void SetFocus(SceneObject& dancer);
    void MoveToPlayTimePosition() { _isPlayTime = true; }
    void MoveToQuestionTimePosition() { _isPlayTime = false; }
    void OnLateFrame() override;

private:
    Vec3 TargetFocus() const { return _isPlayTime ? focusOffset : focusOffsetQuestionTime; }
    Vec3 TargetPosition() const { return _isPlayTime ? positionOffset : positionOffsetQuestionTime; }

    // From the dancer: what it looks at, and where it stands.
    Vec3 focusOffset{0}, focusOffsetQuestionTime{0}, positionOffset{0}, positionOffsetQuestionTime{0};

    bool _isPlayTime = false;
    Vec3 _focus{0}, _position{0};
    Ref<SceneObject> _dancer;
    DESCRIBE(DanceCamera, (Component), focusOffset, focusOffsetQuestionTime, positionOffset, positionOffsetQuestionTime)
};

}
