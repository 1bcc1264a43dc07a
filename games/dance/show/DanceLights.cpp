/*
 * Fades the scene between evening and disco by keeping the intensities that its lights have at the
 * start and going back to them when they are enabled. Both controllers must have started before
 * they enable anything, since that is when the values are read. The disco then goes dark at once,
 * with the ball set up but not lit. Revealing moves the ball into place and starts it; disabling
 * the disco hides it too.
 */
#include "games/dance/show/DanceLights.h"

#include "engine/object/World.h"
#include "games/dance/dancers/Dancer.h"

namespace Kelvex::Games::Dance {

namespace {
/// From the evening to the disco and back, in seconds.
constexpr float FADE = 2;
}

void ChangeAmbientLight(Colour end, float duration) {
    for (auto& sky : World::Now().FindAll<Sky>(Also::Inactive)) sky->fade = duration, sky->ambient = end;
}

void DanceDaytimeController::OnStarted() {
    _intensities = GetLightsIntensities(daytimeSceneLights);
    if (auto sky = Sky::Now()) daytimeAmbientLightColour = sky->ambient;
}
void DanceDaytimeController::DisableDaytimeSceneLights() { SwitchOff(daytimeSceneLights, FADE); }
void DanceDaytimeController::EnableDaytimeSceneLights() {
    SetLightsIntensities(daytimeSceneLights, _intensities, FADE);
    ChangeAmbientLight(daytimeAmbientLightColour, FADE);
}

// The ball

void DanceDiscoBall::Setup() {
    rotator->StopRotating();
    _lights = Object().FindAllBelow<Lamp>(Also::Inactive);
    SwitchOff(_lights, 0);
}
void DanceDiscoBall::SetDiscoLightsIntensity(float intensity, float duration) {
    SetLightsIntensities(_lights, std::vector(_lights.size(), intensity), duration);
}
void DanceDiscoBall::StartDisco() {
    SetDiscoLightsIntensity(lightsIntensity, lightsFadeDuration);
    _stop.Stop();
    rotator->StartRotating();
}
void DanceDiscoBall::StopDisco() {
    SetDiscoLightsIntensity(0, lightsFadeDuration);
    _stop.Stop();
    // The ball turns on until its lamps are dark. StartDisco cancels this call, or a ball revealed
    // again within lightsFadeDuration would stop in the middle of the disco.
    _stop = Animate::Call(*this, lightsFadeDuration, {rotator.Get(), &Common::ObjectRotator::StopRotating});
}

// The disco

void DanceDiscoController::OnStarted() {
    // Read before the next line darkens the lights, or zeros would be kept.
    _intensities = GetLightsIntensities(discoSceneLights);
    SwitchOff(discoSceneLights, 0);
    if (discoBall) discoBall->Setup();
}

void DanceDiscoController::ConstrainSpotlightsToDancer(const Ref<Dancer>& dancer) {
    if (!dancer) return;
    for (auto& spotlight : discoSpotlightConstraints) spotlight->SetTarget(dancer->LightLookTf());
}

void DanceDiscoController::EnableDiscoSceneLights() {
    if (night) night->SetActive(true);
    SetLightsIntensities(discoSceneLights, _intensities, FADE);
    ChangeAmbientLight(discoAmbientLightColour, FADE);
}
void DanceDiscoController::DisableDiscoSceneLights() {
    if (night) night->SetActive(false);
    SwitchOff(discoSceneLights, FADE);
    HideDiscoBall();
}

void DanceDiscoController::RevealDiscoBall() {
    if (!discoBall) return;
    MoveBall(discoBallRevealedTrans);
    discoBall->StartDisco();
}
void DanceDiscoController::HideDiscoBall() {
    if (!discoBall) return;
    MoveBall(discoBallHiddenTrans);
    discoBall->StopDisco();
}
void DanceDiscoController::MoveBall(const Ref<SceneObject>& place) {
    // A move still under way would go on pulling the ball to the other place.
    _ballMoves.Stop();
    _ballMoves = Animate::Position(discoBall->Object(), place->Position(), discoBallMoveDuration);
}

void ShowForTime::Show() {
    Object().SetActive(true);
    // Showing again starts the time anew; the earlier call would hide the object too soon.
    _hiding.Stop();
    _hiding = Animate::Call(*this, ShowDuration, {this, [this] { Object().SetActive(false); }});
}

REGISTER_TYPE(DanceDaytimeController)
REGISTER_TYPE(DanceDiscoBall)
REGISTER_TYPE(DanceDiscoController)
REGISTER_TYPE(ShowForTime)

}
