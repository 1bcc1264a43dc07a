#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"
#include "hub/contests/ContestLeaderboardRetriever.h"

namespace Kelvex::Vovez::LearningSummary::Contest {
using namespace Engine;

struct ScopeButtonSet {
    ContestScope scope = ContestScope::All;
    Ref<Button> button;
    Ref<CanvasGroup> canvasGroup;
    int sliderVal = 0;
    DESCRIBE(ScopeButtonSet, (), scope, button, canvasGroup, sliderVal)
};

/// Chooses whose scores a leaderboard shows: those of all schools, or of the own one.
class ContestLeaderboardScopeSelector : public Component {
public:
    static constexpr const char* FEATURE_FLAG = "new_contests_page";

    Event<ContestScope> OnScopeChanged;
    /// Whether somebody listens already.
    bool Initialised = false;

    ContestScope CurrentScope() const { return _currentScope; }
    /// Hidden unless the server says that it may be used.
    void EnableOrDisableBasedOnFlag();
    void ToggleScope();
    void OnScopeButtonPressed(ContestScope scope) { SelectTabWithScope(scope); }
    void SelectTabWithScope(ContestScope scope);

    void OnCreated() override;
    void OnStarted() override;

private:
    void ShowAsSelected(ContestScope scope);

    bool visuallySelectButtonOnStart = true;
    ContestScope _currentScope = ContestScope::All;
    /// May be missing, as the slider.
    Ref<Button> toggleButton;
    Ref<Slider> slider;
    float deselectedButtonAlpha = 0.5f;
    /// In seconds.
    float deselectDuration = 0.5f;
    std::vector<ScopeButtonSet> buttonSets;
    DESCRIBE(ContestLeaderboardScopeSelector, (Component), visuallySelectButtonOnStart, toggleButton, slider, deselectedButtonAlpha,
             deselectDuration, buttonSets, OnScopeChanged, ToggleScope)
};

}
