/*
 * Opens and closes the instructions by chaining animations, each stage started from the completion
 * of the one before. Show moves the tab, stretches it sideways, then up, and fades panelGroup in;
 * Hide runs these in reverse. The round button turns alongside on its own animations. Both take
 * the flag from Locked() at the start and must give it back at the end, since the leaderboard
 * popup checks the same flag and ignores requests while it is set.
 */
#include "framework/launch/LaunchInstructions.h"

#include "core/build/MobilePlatformDetector.h"
#include "engine/base/ProcessWide.h"
#include "engine/maths/Rotation.h"

namespace Kelvex::GameLaunchScreen {

REGISTER_TYPE(GLS_InstructionsButtonManager)
REGISTER_TYPE(TransitionConfig)
REGISTER_TYPE(GLS_InstructionsManager)

bool& Locked() {
    static ProcessWide<bool> locked;
    return *locked;
}

void GLS_InstructionsButtonManager::Change(CurrentState state, float duration) {
    if (_currentState == state) return;
    _currentState = state;
    bool shows = state == CurrentState::Showing;
    auto turn = FromEuler(shows ? rotationOnShow : rotationOnHide);
    _buttonRotationAnimation.Stop(), _shadowRotationAnimation.Stop(), _iconScaleAnimation.Stop();
    if (buttonTf) _buttonRotationAnimation = Animate::LocalRotation(*buttonTf, turn, duration);
    if (shadowTf) _shadowRotationAnimation = Animate::LocalRotation(*shadowTf, turn, duration);
    auto out = shows ? iconTfOnHide : iconTfOnShow, in = shows ? iconTfOnShow : iconTfOnHide;
    // The old icon shrinks to nothing in half the time and the new one grows in the other half:
    // 0.3 splits into 0.15 and 0.15. Both halves sit in _iconScaleAnimation, so the Stop above
    // catches either.
    _iconScaleAnimation = Animate::Scale(*out, Vec3(0), duration / 2, {.onComplete = {this, [this, in, duration] {
        _iconScaleAnimation = Animate::Scale(*in, Vec3(1), duration / 2);
    }}});
}

void GLS_InstructionsManager::Initialise(const GamesFramework::Common::GameMetadata& game) {
    // For a GameId of "golf" the terms are "GameInstructions/golf_Goal" and, on mobile,
    // "GameInstructions/golf_Instructions_Mobile".
    auto term = std::string(INSTRUCTIONS_TAB) + "/" + game.GameId;
    bool isMobile = Utils::MobilePlatformDetector::IsMobilePlatform();
    if (goalText) goalText->SetTerm(term + "_Goal");
    if (instructionsText) instructionsText->SetTerm(term + (isMobile ? "_Instructions_Mobile" : "_Instructions_Desktop"));
}

void GLS_InstructionsManager::ToggleVisibility() {
    if (panelGroup->opacity == 1) Hide(false);
    else Show(false);
}

template <class Get, class Set, class End>
void GLS_InstructionsManager::Stage(Get get, Set set, End end, float duration, Callback<> next) {
    instructionOptionMovement.Stop();
    instructionOptionMovement = Animate::Value(*instructionsOptionTf, get, set, end, duration, {.onComplete = std::move(next)});
}

void GLS_InstructionsManager::Move(const TransitionConfig& config, float duration, Callback<> next) {
    // x is read as this stage starts, not when the chain does, so on hiding it keeps what
    // StretchSideways has left.
    Vec2 end(instructionsOptionTf->AnchoredPosition().x, config.instructionsOptionHeight);
    Stage(&Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition, end, duration, std::move(next));
}
void GLS_InstructionsManager::StretchSideways(const TransitionConfig& config, float duration, Callback<> next) {
    // Packs the left and right edges into one Vec2, so a single animation drives both; the setter
    // rereads the vertical offsets and leaves them unchanged.
    auto get = [](Rectangle& tab) { return Vec2(tab.OffsetMin().x, tab.OffsetMax().x); };
    auto set = [](Rectangle& tab, Vec2 edges) {
        tab.SetOffsets({edges.x, tab.OffsetMin().y}, {edges.y, tab.OffsetMax().y});
    };
    Stage(get, set, config.instructionOptionDimensions, duration, std::move(next));
}
void GLS_InstructionsManager::StretchUp(const TransitionConfig& config, float duration, Callback<> next) {
    auto get = [](Rectangle& tab) { return tab.SizeDelta().y; };
    auto set = [](Rectangle& tab, float height) { tab.SetSizeDelta({tab.SizeDelta().x, height}); };
    Stage(get, set, config.instructionOptionsHeight, duration, std::move(next));
}
void GLS_InstructionsManager::Fade(float opacity, float duration, Callback<> next) {
    // Switched at the start of the fade, so a closing panel stops taking input while it is still
    // visible.
    panelGroup->blocksPointers = panelGroup->interactable = opacity == 1;
    Animate::Value(*panelGroup, &CanvasGroup::opacity, &CanvasGroup::SetOpacity, opacity, duration, {.onComplete = std::move(next)});
}

void GLS_InstructionsManager::Show(bool instant) {
    // exchange sets the flag and returns what it was: true means another change is running, and
    // this request is dropped.
    if (std::exchange(Locked(), true)) return;
    auto& to = onShowConfig;
    // An instant change goes through the same stages with durations of 0, and so ends in the same
    // layout.
    auto time = [instant](float duration) { return instant ? 0 : duration; };
    if (instructionsButtonManager) instructionsButtonManager->OnShow(time(to.buttonChangeDuration));
    if (instructionsOptionCanvas) {
        instructionsOptionCanvas->overridesSorting = true;
        instructionsOptionCanvas->SetSortingOrder(to.instructionsOptionSortOrder);
    }
    // The callbacks outlive this call: "to" names a member and may be captured by reference, while
    // "time" is a local and is copied. With the default durations the fade begins after 0.3 + 0.2
    // + 0.1 = 0.6.
    Move(to, time(to.moveDuration), {this, [this, &to, time] {
        StretchSideways(to, time(to.horizontalStretchDuration), {this, [this, &to, time] {
            StretchUp(to, time(to.verticalStretchDuration), {this, [this, &to, time] {
                Fade(1, time(to.panelFadeDuration), {});
                Locked() = false;
            }});
        }});
    }});
}

void GLS_InstructionsManager::Hide(bool instant) {
    if (std::exchange(Locked(), true)) return;
    auto& to = onHideConfig;
    auto time = [instant](float duration) { return instant ? 0 : duration; };
    if (instructionsButtonManager) instructionsButtonManager->OnHide(time(to.buttonChangeDuration));
    Fade(0, time(to.panelFadeDuration), {this, [this, &to, time] {
        StretchUp(to, time(to.verticalStretchDuration), {this, [this, &to, time] {
            StretchSideways(to, time(to.horizontalStretchDuration), {this, [this, &to, time] {
                Move(to, time(to.moveDuration), {this, [this, &to] {
                    if (instructionsOptionCanvas) {
                        // Left until the tab is back in place, so that it keeps the order set by
                        // Show while it moves.
                        instructionsOptionCanvas->SetSortingOrder(to.instructionsOptionSortOrder);
                        instructionsOptionCanvas->overridesSorting = false;
                    }
                    Locked() = false;
                }});
            }});
        }});
    }});
}

}
