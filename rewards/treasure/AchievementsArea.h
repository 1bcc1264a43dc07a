#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Core::Achievements {
using namespace Engine;

enum class TreasureTab { Progress, Awards, Coins };
DESCRIBE_ENUM(TreasureTab, Progress, Awards, Coins)

/// What the tabs of the treasure have in common: a page and the button that opens it.
struct AchievementsArea {
    Ref<SceneObject> tab, tabButton;
    Ref<SceneObject> loadingSpinner, errorWarning;
    /// There is something new on the page.
    Ref<SceneObject> redDot;

    void ShowWaiting() { Show(true, false); }
    void ShowFailure() { Show(false, true); }
    void ShowContent() { Show(false, false); }
    DESCRIBE(AchievementsArea, (), tab, tabButton, loadingSpinner, errorWarning, redDot)

private:
    void Show(bool isWaiting, bool hasFailed) {
        loadingSpinner->SetActive(isWaiting);
        errorWarning->SetActive(hasFailed);
    }
};

}
