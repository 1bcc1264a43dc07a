#pragma once
#include "engine/animation/Animate.h"
#include "engine/describe/Type.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

/// Lets the hoop wander: from side to side, up and down, or along a path. After every third pattern it stands still.
class TweenHoop : public Component {
public:
    /// Brings the hoop back to its middle, then goes on with the next pattern.
    void KillTween();
    void SetPattern();

    // The patterns, as `patternOrder` names them
    void TweenToLeft();
    void TweenRightLeft();
    void TweenDownUp();
    void InfinityLoop();

private:
    /// To one side, as a stand goes from its middle.
    static constexpr float Aside = 1.8f;
    static constexpr float PoleHeight = 3.066666f, LowPoleHeight = 2.33f;

    void MoveStand(float x, const Motion& motion);

    /// The stand carries the pole, the pole the hoop.
    Ref<SceneObject> hoop, stand, pole;
    /// In seconds: to the middle, and from one end of a pattern to the other.
    float hoopMoveSpeed = 2, poleMoveSpeed = 3;
    /// Where the hoop goes round, from its middle back there, and in how many seconds.
    std::vector<Vec3> tweenPath;
    float tweenPathSeconds = 8;
    Easing easeType = Easing::InOutSine;
    std::vector<std::string> patternOrder;

    Animation _pattern, _centring;
    int hoopAction = -1;
    DESCRIBE(TweenHoop, (Component), hoop, stand, pole, hoopMoveSpeed, poleMoveSpeed, tweenPath, tweenPathSeconds, easeType,
             patternOrder, TweenToLeft, TweenRightLeft, TweenDownUp, InfinityLoop)
};

}
