#pragma once
#include "core/progress/PunchableText.h"
#include "engine/animation/Animator.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::ProgressionBar {

/// One question of an animated bar.
class AnimatedBarElement : public Component {
public:
    void Initialise();
    /// Lights it.
    void Play();

private:
    Ref<Animator> animator;
    Ref<SceneObject> particlesParent;
    DESCRIBE(AnimatedBarElement, (Component), animator, particlesParent, Play)
};

/// The bar of a result: it lights one element for each right answer, with a rising count and sound, then shows
/// confetti by score and the percentage.
///
///     _bar->Initialise(7, 10);
///     _bar->Play();
class AnimatedBar : public Component {
public:
    static constexpr int TOTAL_BAR_MIN_CLAMP = 10, TOTAL_BAR_MAX_CLAMP = 40;

    void Initialise(int actualValue, int maxValue);
    void Play();
    /// Plays the count sound; wired to the count text's punch.
    void OnTextPunchAnim();
    void InitialiseTest() { Initialise(testActualVal, testMaxVal); }
    void PlayTest();

private:
    Routine PlayElements();
    std::vector<float> Gaps(int count) const;
    void ShowCount(int lit);
    void ShowConfetti();
    void ShowPercentage();

    Ref<SceneObject> barElementsParent;
    Ref<AnimatedBarElement> barElementTemplate;
    /// The relative length of each gap between two elements.
    Curve barFillCurve = Curve::Linear();
    /// What all gaps take together, for up to 10 and from 40 of them.
    float totalBarDurMin = 1, totalBarDurMax = 3;
    Ref<SceneObject> smallConfettiBurst, mediumConfettiBurst, largeConfettiBurst;
    Ref<PunchableText> barFillText;
    std::string barFillTextFormat = "{0}/{1}";
    Ref<Text> barPercentageText;
    Ref<Animator> barPercentageAnimator;
    Ref<AudioSource> audioSource;
    AssetRef<AudioClip> audioClip;
    float minPitch = 0.9f, maxPitch = 1.1f;
    int testActualVal = 0, testMaxVal = 0;

    std::vector<Ref<AnimatedBarElement>> _barElements;
    int _actualValue = 0, _maxValue = 0, _currentValue = 0;
    RunningRoutine _playRoutine;
    DESCRIBE(AnimatedBar, (Component), barElementsParent, barElementTemplate, barFillCurve, totalBarDurMin,
             totalBarDurMax, smallConfettiBurst, mediumConfettiBurst, largeConfettiBurst, barFillText,
             barFillTextFormat, barPercentageText, barPercentageAnimator, audioSource, audioClip, minPitch, maxPitch,
             testActualVal, testMaxVal, Play, OnTextPunchAnim, InitialiseTest, PlayTest)
};

}
