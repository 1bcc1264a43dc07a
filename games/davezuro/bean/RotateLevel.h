#pragma once
#include "engine/animation/Animate.h"
#include "framework/kit/input/LeftOrRightInputHandler.h"
#include "games/davezuro/BounceGameEvents.h"

namespace Kelvex::Games::DaveZuro {

/// The stalk turns as the child drags it, and with the keys. A leaf that the bean waits on turns to the viewer.
class RotateLevel : public Common::LeftOrRightInputHandler {
public:
    /// Hears what happens, from when the child has chosen how to play.
    void Subscribe();
    void Initialise();
    /// As it stands when the bean is at its foot; it can't be turned for a moment.
    void Refresh();

    /// The child has found out how.
    bool WasTurned() const { return _wasTurned; }

    void OnFrame() override;

protected:
    void TurnLeft() override { Turn(-1); }
    void TurnRight() override { Turn(1); }

private:
    bool AcceptsInput() const;
    /// As quickly as it can with 1, the other way with -1.
    void Turn(float input);
    float HeldKeys() const;
    void Drag();
    void RotateToFacePlayer(Player& player, Platform& leaf);

    /// Where to touch, when it is turned by the halves of the screen.
    Ref<SceneObject> arrowControlsObj;
    /// Degrees a second.
    float rotationMultiplier = 5;

    Animation _rotateTowardsPlayerTween;
    Vec3 _beginGameRotation{0, 10, 0};
    /// Since the finger came down: how the stalk and the finger were then.
    bool _initialClickRegistered = false;
    Vec3 _beginDragRotation{0};
    Vec2 _beginDragPos{0};
    bool _hasRefreshed = true, _leftOrRightInputMode = false, _wasTurned = false;
    DESCRIBE(RotateLevel, (LeftOrRightInputHandler), arrowControlsObj, rotationMultiplier)
};

}
