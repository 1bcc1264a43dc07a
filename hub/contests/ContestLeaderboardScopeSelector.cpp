/*
 * Lets the learner switch a leaderboard's scope by separate buttons or one toggle. Both go through
 * SelectTabWithScope, which updates the look and then tells the listeners.
 */
#include "hub/contests/ContestLeaderboardScopeSelector.h"

#include "engine/animation/Animate.h"
#include "online/api/WebAPI.h"
#include "online/records/AccountRecords.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

void ContestLeaderboardScopeSelector::OnCreated() {
    // The scope is captured by value, because the loop's reference ends before a button is
    // pressed.
    for (auto& set : buttonSets) set.button->onClick.Add({this, [this, scope = set.scope] { OnScopeButtonPressed(scope); }});
    if (toggleButton) toggleButton->onClick.Add({this, &ContestLeaderboardScopeSelector::ToggleScope});
}

void ContestLeaderboardScopeSelector::OnStarted() {
    // Only the look is set here; OnScopeChanged stays silent, so no board is loaded at start.
    if (visuallySelectButtonOnStart) ShowAsSelected(_currentScope);
}

void ContestLeaderboardScopeSelector::ShowAsSelected(ContestScope scope) {
    auto chosen = std::find_if(buttonSets.begin(), buttonSets.end(), [&](auto& set) { return set.scope == scope; });
    // A scope without a button changes nothing, and _currentScope keeps its old value.
    if (chosen == buttonSets.end()) return;
    for (auto& set : buttonSets)
        Animate::Value(*set.canvasGroup, &CanvasGroup::opacity, &CanvasGroup::SetOpacity,
                       set.scope == scope ? 1.0f : deselectedButtonAlpha, deselectDuration);
    if (slider) slider->SetValue(float(chosen->sliderVal));
    _currentScope = scope;
}

void ContestLeaderboardScopeSelector::SelectTabWithScope(ContestScope scope) {
    ShowAsSelected(scope);
    OnScopeChanged(_currentScope);
}

void ContestLeaderboardScopeSelector::ToggleScope() {
    // Whatever the scope is, if it is not All, the toggle leads back to All.
    SelectTabWithScope(_currentScope == ContestScope::All ? ContestScope::MySchool : ContestScope::All);
}

void ContestLeaderboardScopeSelector::EnableOrDisableBasedOnFlag() {
    // Hidden until the flag arrives; without an answer that enables it, it stays hidden.
    Object().SetActive(false);
    auto show = [this](const Core::FeatureFlagResponse& flag) { Object().SetActive(flag.enabled_for_user); };
    ::Synchronisation::WebAPI::GetFeatureFlag(FEATURE_FLAG, {this, show}, {});
}

REGISTER_TYPE(ScopeButtonSet)
REGISTER_TYPE(ContestLeaderboardScopeSelector)

}
