#pragma once
#include "core/motion/ObjectAimer.h"
#include "engine/animation/Animate.h"
#include "engine/drawing/Sky.h"
#include "framework/kit/objects/Objects.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

class Dancer;

/// Brings each light to its intensity within some seconds; at once with 0.
template <class Light>
void SetLightsIntensities(const std::vector<Ref<Light>>& lights, const std::vector<float>& intensities, float duration) {
    if (lights.size() != intensities.size()) return;
    for (std::size_t i = 0; i < lights.size(); ++i) {
        lights[i]->fade = duration;
        lights[i]->SetIntensity(intensities[i]);
    }
}
template <class Light>
std::vector<float> GetLightsIntensities(const std::vector<Ref<Light>>& lights) {
    std::vector<float> intensities;
    for (auto& light : lights) intensities.push_back(light->intensity);
    return intensities;
}
template <class Light>
void SwitchOff(const std::vector<Ref<Light>>& lights, float duration) {
    SetLightsIntensities(lights, std::vector<float>(lights.size()), duration);
}
/// Colours the light that comes from all sides, whichever sky there is.
void ChangeAmbientLight(Colour end, float duration);

/// The evening's light.
class DanceDaytimeController : public Component {
public:
    void EnableDaytimeSceneLights();
    void DisableDaytimeSceneLights();
    void OnStarted() override;

private:
    std::vector<Ref<Sun>> daytimeSceneLights;
    Colour daytimeAmbientLightColour;
    std::vector<float> _intensities;
    DESCRIBE(DanceDaytimeController, (Component), daytimeSceneLights)
};

/// Turns and throws coloured light while it hangs over the floor.
class DanceDiscoBall : public Component {
public:
    void Setup();
    void StartDisco();
    void StopDisco();
    void SetDiscoLightsIntensity(float intensity, float duration);

private:
    Ref<Common::ObjectRotator> rotator;
    float lightsIntensity = 1, lightsFadeDuration = 2;
    std::vector<Ref<Lamp>> _lights;
    Animation _stop;
    DESCRIBE(DanceDiscoBall, (Component), rotator, lightsIntensity, lightsFadeDuration)
};

/// The disco's light: spotlights on the child's dancer, and the ball.
class DanceDiscoController : public Component {
public:
    void ConstrainSpotlightsToDancer(const Ref<Dancer>& dancer);
    void EnableDiscoSceneLights();
    void DisableDiscoSceneLights();
    void RevealDiscoBall();
    void HideDiscoBall();
    void OnStarted() override;

private:
    void MoveBall(const Ref<SceneObject>& place);

    Colour discoAmbientLightColour;
    std::vector<Ref<Lamp>> discoSceneLights;
    std::vector<Ref<GamesFramework::Utils::ObjectAimer>> discoSpotlightConstraints;
    /// What there is only at night.
    Ref<SceneObject> night;
    Ref<DanceDiscoBall> discoBall;
    float discoBallMoveDuration = 2;
    Ref<SceneObject> discoBallHiddenTrans, discoBallRevealedTrans;
    std::vector<float> _intensities;
    Animation _ballMoves;
    DESCRIBE(DanceDiscoController, (Component), discoAmbientLightColour, discoSceneLights, discoSpotlightConstraints, night, discoBall,
             discoBallMoveDuration, discoBallHiddenTrans, discoBallRevealedTrans)
};

/// Shows its object for some seconds.
class ShowForTime : public Component {
public:
    void Show();
    void OnStarted() override { Object().SetActive(false); }

private:
    float ShowDuration = 1;
    Animation _hiding;
    DESCRIBE(ShowForTime, (Component), ShowDuration, Show)
};

}
