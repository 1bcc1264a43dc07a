/*
 * Gathers fill until the button can be pressed, then drains the picture while the local player's
 * super mode runs. _desiredFillAmount is the goal and decides what counts as full, and the image
 * only follows it by tween. While _depleting is set, the super mode's progress drives the image,
 * and gains are kept for later.
 */
#include "games/snowtreasure/players/SuperBubbleButton.h"

#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"

namespace Kelvex::Games::SnowTreasure {

void SuperBubbleButton::OnStarted() {
    if (_depleting || _desiredFillAmount > 0) return;
    kelvexButton->EnableButton(false);
    SetFill(0);
}

void SuperBubbleButton::AddToFillAmount(float amount) {
    if (IsFull()) return;
    _desiredFillAmount = std::clamp(_desiredFillAmount + amount, 0.0f, 1.0f);
    if (!_depleting) AnimateFill();
}

void SuperBubbleButton::AnimateFill() {
    _fillTween.Stop();
    _fillTween = Animate::Value(*this, &SuperBubbleButton::GetFill, &SuperBubbleButton::SetFill, _desiredFillAmount, fillSpeed,
                                {.onComplete = {this, [this] { if (IsFull()) kelvexButton->EnableButton(true); }}});
}

void SuperBubbleButton::OnButtonPressed() {
    auto& players = SnowTreasureSingleton::Instance()->Players();
    auto child = std::find_if(players.begin(), players.end(), [](auto& player) { return player && player->IsLocal(); });
    if (child == players.end()) return;
    kelvexButton->EnableButton(false);
    // A fill still running would write to the image against the depletion.
    _fillTween.Stop();
    _desiredFillAmount = 0;
    _depleting = true;
    (*child)->VulnerabilityController()->StartSuperMode(superModeDuration, {{this, &SuperBubbleButton::OnSuperModeDeplete}});
}

void SuperBubbleButton::OnSuperModeDeplete(float progress) {
    SetFill(1 - progress);
    // The exchange lets only the first report of 1 go on, so a repeated one can't start the tween
    // again.
    if (progress < 1 || !std::exchange(_depleting, false)) return;
    // Shows what was gained during the super mode.
    if (_desiredFillAmount > 0) AnimateFill();
}

REGISTER_TYPE(SuperBubbleButton)

}
