#pragma once
#include "engine/animation/Animate.h"
#include "engine/drawing/Renderer.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class LaneController;
class MowerController;

/// The flowers at the end of a lane. A mower that gets there has its fill, which costs points, and is gone.
class PlantsController : public Component {
public:
    void OnReach(MowerController& mower);
    void PlayFX();
    void OnCreated() override { mAudioSource = Object().Find<AudioSource>(); }

private:
    static constexpr float COOLDOWN = 2, FX_DURATION = 1;
    static constexpr int NUM_OF_BLINKS = 8;
    Routine ShowSmoke();
    void TakePoints(const MowerController& mower, bool isOwn);

    Ref<LaneController> m_Lane;
    Ref<SceneObject> m_Smoke;
    bool blinkWhenDamaged = true;
    Ref<SpriteRenderer> patch;
    Colour blinkColour1{1, 1, 1, 0.5f}, blinkColour2{1, 1, 1, 1};

    /// While it runs, another mower costs nothing.
    Animation cooldownTimer;
    Animation blinkTween;
    Ref<AudioSource> mAudioSource;
    DESCRIBE(PlantsController, (Component), m_Lane, m_Smoke, blinkWhenDamaged, patch, blinkColour1, blinkColour2)
};

}
