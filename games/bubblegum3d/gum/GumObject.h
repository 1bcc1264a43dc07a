#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/animation/Animator.h"
#include "engine/events/Event.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

/// A blob of gum that cuts the stick which it sticks to.
class GumObject : public KelvexGameObject {
public:
    Event<> Explode;
    bool HasExploded() const { return _hasExploded; }

    void ShowNormal() { GoToAnimatorState(NORMAL); }
    /// It won't hold there.
    void ShowX() { GoToAnimatorState(CROSSED); }
    void Squash() { GoToAnimatorState(SQUASHED); }
    void BlowUp();

    void OnCreated() override { _animator = Object().Find<Animator>(); }

private:
    static constexpr int NORMAL = 0, CROSSED = 1, SQUASHED = 2;
    static constexpr const char* GUM_EXPLODE_ANIMATION_NAME = "GumExplode";

    void GoToAnimatorState(int state);
    void SplitParentAndSendParticleEvent();
    /// Where it sticks: 0 is the stick's left end and 1 its right one.
    float PercentageLocationInParent() const;

    Ref<Animator> _animator;
    /// What flies when it bursts.
    Ref<SceneObject> _bits;
    bool _hasExploded = false;
    DESCRIBE(GumObject, (KelvexGameObject), _bits)
};

}
