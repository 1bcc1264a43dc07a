#pragma once
#include "engine/animation/Animator.h"
#include "engine/maths/Easing.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"

/// What makes the salon a lively place.
namespace Kelvex::Games::Haircut {
using namespace Engine;

/// Dryer, doorbell or spray, every now and then.
class HaircutAmbientAudio : public Component {
public:
    void OnStarted() override { StartRoutine(*this, Play()); }

private:
    Routine Play();

    /// In seconds.
    float minDelay = 10, maxDelay = 20;
    Ref<AudioSource> sfxSource;
    AssetRef<AudioClip> hairDryer, doorbell, spray;

    float randomDelay = 0;
    DESCRIBE(HaircutAmbientAudio, (Component), minDelay, maxDelay, sfxSource, hairDryer, doorbell, spray)
};

/// Lets the prompt grow and shrink.
class HaircutPromptPulse : public Component {
public:
    void OnStarted() override;

private:
    Vec2 scaleSize{2};
    float scaleTimer = 1;
    Easing easeType = Easing::InOutSine;
    DESCRIBE(HaircutPromptPulse, (Component), scaleSize, scaleTimer, easeType)
};

/// Something that jumps when it is tapped.
class HairItemBounceAnimation : public Component {
public:
    void OnFrame() override;

private:
    Ref<Animator> bounceAnimator;
    DESCRIBE(HairItemBounceAnimation, (Component), bounceAnimator)
};

/// Has its object's mesh drawn after others.
class MaskObject : public Component {
public:
    void OnStarted() override;

private:
    int renderQueNum = 3002;
    DESCRIBE(MaskObject, (Component), renderQueNum)
};

/// On a camera: a wide screen comes closer than a narrow one.
class CameraAspectChecker : public Component {
public:
    void OnCreated() override { Check(); }
    /// Screens are turned.
    void OnFrame() override { Check(); }

private:
    static void Check();
    DESCRIBE(CameraAspectChecker, (Component))
};

}
