/*
 * Builds the row of category buttons and keeps at most one of them chosen. A tap and the opening
 * of the menu both go through Select, which lets go of the former button, lights up the new one,
 * has the game selector filter its tiles and scrolls the button into view. The choice is kept in
 * PreferredCategory, where the next opening finds it. Setup and then SetLockStatuses have to run
 * before OnMenuShown, since a new button starts out locked and Select turns locked buttons away.
 */
#include "hub/games/GameCategorySelector.h"

#include "core/helpers/TransformExtensions.h"
#include "core/tasks/PersistentTaskRunner.h"
#include "hub/games/GameSelector.h"

namespace Kelvex::Vovez {

using Games::PreferredCategory;

void GameCategoryButton::OnCreated() {
    categoryText->SetText(Games::ToLocalisedName(category));
    FadeText(0, 0);
    FadeGlow(minGlowAmount, 0);
}

void GameCategoryButton::AddButtonHandler(Callback<> callback) {
    button->onClick = {};
    button->onClick.Add(callback);
}

void GameCategoryButton::SetLockStatus(bool multiplayerGamesAvailable) {
    _unlocked = multiplayerGamesAvailable || category != GameCategory::Multiplayer;
    // The former state is empty at first, so the first call sets the brightness even if the button
    // stays locked; later calls do so only on a change.
    if (std::exchange(_previousUnlockState, _unlocked) == _unlocked) return;
    if (graphicsTinter) graphicsTinter->ChangeBrightness(_unlocked ? BRIGHTENED_VAL : DARKENED_VAL);
}

void GameCategoryButton::AttemptSelect(bool isOnMenuShown) {
    if (!_unlocked) {
        if (shaker) shaker->Trigger();
        return;
    }
    float fade = isOnMenuShown ? 0 : fadeDuration;
    FadeText(1, fade);
    FadeGlow(maxGlowAmount, fade);
    onCategorySelected();
    if (!isOnMenuShown)
        if (auto animator = Object().FindBelow<Animator>()) animator->SetTrigger(ANIMATION_TRIGGER);
    MoveTo(selectedPositionAndScale, transitionDuration);
    _selected = true;
}

void GameCategoryButton::Deselect(bool isOnMenuShown) {
    float fade = isOnMenuShown ? 0 : fadeDuration;
    FadeText(0, fade);
    FadeGlow(minGlowAmount, fade);
    MoveTo(deselectedPositionAndScale, isOnMenuShown ? 0 : transitionDuration);
    _selected = false;
}

void GameCategoryButton::FadeText(float opacity, float duration) {
    // Stopped first, or two fades would write to the same opacity.
    _textFade.Stop();
    _textFade = Animate::Value(*categoryText, &Graphic::Opacity, &Graphic::SetOpacity, opacity, std::max(0.0f, duration), {.easing = fadeEase});
}

void GameCategoryButton::FadeGlow(float opacity, float duration) {
    _glowFade.Stop();
    if (glowImage) _glowFade = Animate::Value(*glowImage, &Graphic::Opacity, &Graphic::SetOpacity, opacity, duration);
}

void GameCategoryButton::MoveTo(const PositionAndScale& place, float duration) {
    _move.Stop(), _grow.Stop();
    if (!visualsTf) return;
    _move = Animate::LocalPosition(*visualsTf, place.position, duration);
    _grow = Animate::Scale(*visualsTf, place.scale, duration);
}

void GameCategorySelector::Setup(const GameCategoryContainer& container, Callback<> onComplete) {
    auto& bar = scrollRect->Content()->Object();
    GamesFramework::Utils::TransformExtensions::DestroyChildren(bar);
    _categoryButtonInstances.clear();
    // The old buttons are gone, and Select compares against this one.
    _selectedCategoryButton = nullptr;
    for (auto& original : container.GetGameCategoryButtons()) {
        Ref<GameCategoryButton> button = Copy(original, &bar);
        button->AddButtonHandler({this, [this, button] { Select(*button, false, 0.5f); }});
        _categoryButtonInstances.push_back(button);
    }
    onComplete();
}

void GameCategorySelector::SetLockStatuses(bool multiplayerGamesAvailable) {
    for (auto& button : _categoryButtonInstances) button->SetLockStatus(multiplayerGamesAvailable);
}

void GameCategorySelector::OnMenuShown() {
    auto& all = _categoryButtonInstances;
    if (all.empty()) return;
    auto wanted = std::find_if(all.begin(), all.end(), [](auto& button) { return button->Category() == PreferredCategory(); });
    // A remembered Multiplayer that is no longer allowed gives way to the first button, as does a
    // category without a button.
    bool isLocked = PreferredCategory() == GameCategory::Multiplayer && !gameSelector->IsMultiplayerAllowed();
    Select(*(wanted == all.end() || isLocked ? all.front() : *wanted), true, 0.75f);
    // Puts the others at rest at once, which also cuts short the slow fade that Select may have
    // just begun on the former button.
    for (auto& button : all)
        if (!button->Selected()) button->Deselect(true);
    _initialCategorySelected = true;
}

void GameCategorySelector::Select(GameCategoryButton& button, bool isOnMenuShown, float duration) {
    if (!button.Unlocked()) {
        // On a locked button this only shakes; the choice made before stays.
        button.AttemptSelect(false);
        return gameSelector->OnLockedCategoryPressed();
    }
    // A second tap on the chosen button ends here, so the tiles keep their order and scroll
    // position.
    if (_selectedCategoryButton == &button) return;
    if (_selectedCategoryButton) _selectedCategoryButton->Deselect(false);
    button.AttemptSelect(isOnMenuShown);
    gameSelector->OnCategorySelected(button);
    _selectedCategoryButton = button;
    // The first time the bar opens where it was left.
    if (button.Category() != PreferredCategory() || _initialCategorySelected) {
        // This runs later, so it holds a reference of its own, which BringIntoView tests before
        // use.
        Core::Tasks::PersistentTaskRunner::WaitForEndOfFrame(
            {this, [this, chosen = Ref(button), duration] { BringIntoView(chosen, duration); }});
    } else {
        BringIntoView(button, 0);
    }
    // Written last, because the test above needs the former value. A fallback to the first button
    // is remembered too.
    PreferredCategory() = button.Category();
}

void GameCategorySelector::BringIntoView(const Ref<GameCategoryButton>& button, float duration) {
    if (button) viewport->SnapIntoViewport(button->Rect(), duration, Easing::OutQuad, false);
}

REGISTER_TYPE(PositionAndScale)
REGISTER_TYPE(GameCategoryButton)
REGISTER_TYPE(GameCategorySelector)

}
