/*
 * Shows one message in two texts that share a start but run on separate clocks. Burst sets both
 * clocks to zero and switches the texts on; OnFrame then moves each along its own duration and
 * switches it off.
 */
#include "core/effects/ComboNotice.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::Common::Effects {

void ComboNotice::Burst(const std::string& message) {
    _burstProgress = _baseProgress = 0;
    // Hidden until the next OnFrame, which scales it from 1 upwards.
    BurstText->Object().SetLocalScale(0);
    Object().SetEuler({0, 0, Random::Float(BurstRotationMin, BurstRotationMax)});
    for (auto& text : {BurstText, BaseText}) {
        text->SetText(message);
        text->Object().SetActive(true);
    }
}

void ComboNotice::Burst() {
    auto translation = LocalizedString.Text();
    Burst(translation.empty() ? BurstText->GetText() : translation);
}

void ComboNotice::OnFrame() {
    if (_baseProgress < BaseDuration) {
        _baseProgress += Time::Step();
        BaseText->SetColour(BaseColour.At(_baseProgress / BaseDuration));
    } else {
        BaseText->Object().SetActive(false);
    }
    if (_burstProgress < BurstDuration) {
        _burstProgress += Time::Step();
        // The step is added after the check, so this can pass 1: (0.48 + 0.05) / 0.5 is 1.06. The
        // clamp keeps the scale from overshooting.
        float t = _burstProgress / BurstDuration;
        BurstText->Object().SetLocalScale(glm::mix(Vec3(1), BurstScale, std::clamp(t, 0.0f, 1.0f)));
        BurstText->SetColour(BurstColour.At(t));
    } else {
        BurstText->Object().SetActive(false);
    }
}

REGISTER_TYPE(ComboNotice)

}
