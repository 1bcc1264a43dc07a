#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Text.h"

namespace Kelvex::ProgressionBar {
using namespace Engine;

/// A text that can jump for attention.
class PunchableText : public Component {
public:
    void SetText(const std::string& text);
    void Punch() { Punch(defaultPunchAmount, defaultPunchDur); }
    void Punch(float duration) { Punch(defaultPunchAmount, duration); }
    void Punch(Vec3 amount) { Punch(amount, defaultPunchDur); }
    void Punch(Vec3 amount, float duration);

    /// Raised at each punch.
    Event<> onPunch;

private:
    Ref<Text> Element();

    Vec3 defaultPunchAmount{0.4f};
    float defaultPunchDur = 0.25f;
    int defaultPunchVibrato = 1;
    /// Whether a punch is dropped while another runs; otherwise it takes that one's place.
    bool killExistingPunches = false;
    Ref<Text> _text;
    Animation _punchTextTween;
    DESCRIBE(PunchableText, (Component), defaultPunchAmount, defaultPunchDur, defaultPunchVibrato,
             killExistingPunches, onPunch)
};

}
