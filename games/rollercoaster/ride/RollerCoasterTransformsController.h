#pragma once
#include "avatars/look/BodypartAnimation.h"
#include "engine/animation/Animate.h"
#include "framework/kit/path/DollyController.h"

namespace Kelvex::Games::RollerCoaster {
using namespace Engine;

/// Its object moves sideways as hard as the next bend pushes.
class SideForce : public Component {
public:
    void OnFrame() override;

private:
    Ref<GamesFramework::Stage::DollyController> dolly;
    /// How far ahead the bend is felt, in seconds.
    float ahead = 0.3f;
    DESCRIBE(SideForce, (Component), dolly, ahead)
};

/// Lets the rider lean in bends and throw up its arms.
class RollerCoasterTransformsController : public Component {
public:
    /// In every frame in which the bend is sharp.
    Event<> GoingFast;

    void SetRider(Animator& rider) { _body.emplace(rider); }
    Vec3 GetForce() const { return _forceView->LocalPosition(); }
    void RaiseArms();
    void OnFrame() override;

private:
    void Lean(const GamesFramework::Characters::BodypartMove& head, const GamesFramework::Characters::BodypartMove& legs);
    void SitUp();

    Ref<SceneObject> _forceView;
    std::optional<GamesFramework::Characters::BodypartAnimationController> _body;
    enum { Straight, Left, Right } _leans = Straight;
    double LastAnimationTime = 0;
    Animation _handsUpTimer;
    DESCRIBE(RollerCoasterTransformsController, (Component), _forceView)
};

}
