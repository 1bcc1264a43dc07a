#pragma once
#include "engine/maths/Curve.h"
#include "engine/ui/Text.h"

namespace Kelvex::Common::Effects {
using namespace Engine;

/// Pops up a combo or a tip: a text that stays a while, and the same text bursting out of it.
class ComboNotice : public Component {
public:
    void Burst(const std::string& message);
    /// With the translation of its term, or with what it showed before when there is none.
    void Burst();
    void OnFrame() override;

private:
    Ref<Text> BaseText;
    float BaseDuration = 1;
    Gradient BaseColour;
    Ref<Text> BurstText;
    Vec3 BurstScale{2};
    float BurstDuration = 0.5f;
    Gradient BurstColour;
    float BurstRotationMin = 0, BurstRotationMax = 0;
    LocalisedText LocalizedString;
    float _burstProgress = 0, _baseProgress = 0;
    DESCRIBE(ComboNotice, (Component), BaseText, BaseDuration, BaseColour, BurstText, BurstScale, BurstDuration,
             BurstColour, BurstRotationMin, BurstRotationMax, LocalizedString)
};

}
