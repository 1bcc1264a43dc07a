/*
 * Moves the meter smoothly to each new level, fires an effect on arrival and reports the win when
 * it is full. OnFrame first runs Fill until fillTime passes 1, then Arrive. The disco colours run
 * beside this and follow the game's mode.
 */
#include "games/dance/levels/Danceometer.h"

#include "engine/maths/Colours.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "games/dance/DanceGame.h"

namespace Kelvex::Games::Dance {

void Danceometer::OnCreated() {
    _borderColour = borderImage->GetColour();
    pointsMultiplierText->Object().SetActive(false);
}

void Danceometer::SetLevel(float target) {
    fillTime = 0;
    playedEffect = false;
    // The old target becomes the new start, so it must be copied before it is replaced.
    currentProgress = targetProgress;
    targetProgress = target;
}

void Danceometer::OnFrame() {
    if (fillTime <= 1) Fill();
    else if (!wonGame) Arrive();
    // The second condition gives one more call after the disco ends, which hides the text and
    // restores the border.
    if (danceGame->InDiscoMode() || discoModeUISet) ShowDisco(danceGame->InDiscoMode());
}

void Danceometer::Fill() {
    fillTime += Time::Step() / fillDuration;
    fillImage->fillAmount = SmoothStep(currentProgress, targetProgress, fillTime);
}

void Danceometer::Arrive() {
    fillImage->fillAmount = targetProgress;
    if (!std::exchange(playedEffect, true)) {
        auto& effect = fillCompleteEffect->Object();
        auto place = effect.LocalPosition();
        // The target is mapped onto the effect's range: between -100 and 100, a target of 0.75
        // gives 50.
        place.y = fillEffectMinY + targetProgress * (fillEffectMaxY - fillEffectMinY);
        effect.SetLocalPosition(place);
        fillCompleteEffect->SetTrigger("Fire");
    }
    if (targetProgress < 1) return;
    // From now on OnFrame skips Arrive, so OnWin is called only once.
    wonGame = true;
    danceGame->OnWin();
}

void Danceometer::ShowDisco(bool on) {
    if (std::exchange(discoModeUISet, on) != on) pointsMultiplierText->Object().SetActive(on);
    if (!on) return borderImage->SetColour(_borderColour);
    rotatingHue += Time::Step() * wonHueRotationSpeed;
    // Keeps the hue within one round, which takes 2.5 seconds at 0.4 a second.
    if (rotatingHue > 1) rotatingHue -= 1;
    auto colour = FromHsv({rotatingHue, 1, 1});
    borderImage->SetColour(colour);
    pointsMultiplierText->SetColour(colour);
}

REGISTER_TYPE(Danceometer)

}
