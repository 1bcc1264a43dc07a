#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/Image.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

class DanceGame;

/// Fills a quarter with each level that was danced well. A full one turns the evening into a disco.
class Danceometer : public Component {
public:
    /// Goes on from where it was going, to a part between 0 and 1.
    void SetLevel(float target);
    void OnCreated() override;
    void OnFrame() override;

private:
    void Fill();
    void Arrive();
    void ShowDisco(bool on);

    Ref<DanceGame> danceGame;
    Ref<Graphic> borderImage;
    Ref<Image> fillImage;
    /// Says that stars count double.
    Ref<Graphic> pointsMultiplierText;
    /// Of a step, in seconds.
    float fillDuration = 1;
    Ref<Animator> fillCompleteEffect;
    /// Where the effect is at an empty and at a full meter.
    float fillEffectMinY = 0, fillEffectMaxY = 0;
    /// Rounds of the rainbow a second.
    float wonHueRotationSpeed = 0.4f;

    float currentProgress = 0, targetProgress = 0, fillTime = 0;
    bool playedEffect = false, wonGame = false;
    float rotatingHue = 0;
    Colour _borderColour;
    bool discoModeUISet = false;
    DESCRIBE(Danceometer, (Component), danceGame, borderImage, fillImage, pointsMultiplierText, fillDuration, fillCompleteEffect, fillEffectMinY,
             fillEffectMaxY, wonHueRotationSpeed)
};

}
