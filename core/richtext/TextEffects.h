#pragma once
#include "engine/maths/Curve.h"
#include "engine/routines/Routine.h"
#include "engine/ui/Text.h"

namespace Common::Components::RichText {
using namespace Engine;

namespace Extensions {

/// From one range to another, also beyond its ends.
inline float Map(float value, float fromLow, float fromHigh, float toLow, float toHigh) {
    return (value - fromLow) * (toHigh - toLow) / (fromHigh - fromLow) + toLow;
}

}

/// Lets colours run through the text beside it, letter by letter, again and again.
///
///     TextColorWaveAnimator: {colourGradient: [3B2F57, F6455D, 3B2F57], animationDelay: 1}
class TextColorWaveAnimator : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine Waves();
    void Show(float t);

    Gradient colourGradient;
    /// Seconds that a wave takes, and the part of them in which one letter changes.
    float stringAnimationDuration = 2, charAnimatorDuration = 0.1f;
    /// Before each wave.
    float animationDelay = 0;
    Ref<Text> _animatedText;
    std::string _message;
    float _timeElapsed = 0;
    RunningRoutine _waves;
    DESCRIBE(TextColorWaveAnimator, (Component), colourGradient, stringAnimationDuration, charAnimatorDuration,
             animationDelay)
};

/// Keeps the layout element beside it at least as wide as the text beside it.
class TextLayoutWidthAdjuster : public Component {
public:
    void OnCreated() override;

private:
    void Adjust();
    Ref<Text> _text;
    Ref<LayoutElement> _layoutElement;
    DESCRIBE(TextLayoutWidthAdjuster, (Component))
};

/// Aligns a text in another way when it is asked to.
class TextAlignmentChanger : public Component {
public:
    void ChangeAlignment();

private:
    Ref<Text> text;
    TextAlign newAlignment = TextAlign::Left;
    DESCRIBE(TextAlignmentChanger, (Component), text, newAlignment, ChangeAlignment)
};

}
