/*
 * Counts the lives down and shows them as a row of pictures. Initialise takes their number from
 * the config; a fall then costs one life and its picture, and the events tell the rest of the
 * game. Where lives are off, the panel stays hidden and falls cost nothing.
 */
#include "games/davezuro/display/LivesManager.h"

#include "core/helpers/TransformExtensions.h"
#include "games/davezuro/BounceGameConstants.h"
#include "games/davezuro/BounceGameEvents.h"
#include "games/davezuro/BounceGameSingleton.h"

namespace Kelvex::Games::DaveZuro {

void BounceLifeElement::Show() { Fade(enabledColour, true); }

// Shakes first, and FadeOut follows when that ends, so the sound comes with the fading and not
// with the fall.
void BounceLifeElement::Hide() {
    Animate::Shake(*visualTf, Animate::Of::LocalPosition, shakeStrength, shakeDuration, 10, 90,
                   {.easing = Easing::Linear, .onComplete = {this, &BounceLifeElement::FadeOut}});
}

void BounceLifeElement::FadeOut() {
    BounceGameSingleton::Instance()->PlaySound(BounceGameConstants::Sounds::LIFE_LOST);
    Fade(disabledColour, false);
}

void BounceLifeElement::Fade(Colour to, bool hasShadow) {
    // The shadow changes once the colour has got there.
    Animate::Value(*image, &Graphic::GetColour, &Graphic::SetColour, to, colourTransitionDuration,
                   {.easing = Easing::Linear, .onComplete = {this, [this, hasShadow] { shadow->SetOn(hasShadow); }}});
}

void LivesManager::Subscribe() { BounceGameEvents::Instance()->onPlayerFall.Add({this, &LivesManager::OnPlayerFall}); }

void LivesManager::ShowPanel(bool shown) {
    livesParentTf->SetActive(shown);
    livesLayoutGroupTf->SetActive(shown);
}

void LivesManager::Initialise() {
    auto& config = BounceGameSingleton::Instance()->Config();
    if (!config.livesEnabled) return;
    _remainingLives = config.livesAvailable;
    GamesFramework::Utils::TransformExtensions::DestroyChildren(*livesLayoutGroupTf);
    for (int i = 0; i < _remainingLives; ++i) _lifeElements.push_back(Copy(lifeTemplate, livesLayoutGroupTf.Get()));
    ShowPanel(true);
}

void LivesManager::OnPlayerFall() {
    if (!BounceGameSingleton::Instance()->LivesEnabled()) return;
    --_remainingLives;
    if (!_lifeElements.empty()) {
        _lifeElements.front()->Hide();
        // Leaves the row at once, while it still shakes, so another fall takes the next picture.
        _lifeElements.pop_front();
    }
    auto& events = *BounceGameEvents::Instance();
    events.onLifeLost(_remainingLives);
    // With three lives the falls report 2, 1 and 0, and the third also raises onLivesDepleted.
    if (_remainingLives == 0) events.onLivesDepleted();
}

REGISTER_TYPE(BounceLifeElement)
REGISTER_TYPE(LivesManager)

}
