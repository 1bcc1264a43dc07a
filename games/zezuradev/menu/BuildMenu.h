#pragma once
#include "engine/ui/Button.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

/// A kind of field to choose, grey until the farmhouse is grand enough.
class BuildMenuButton : public Component {
public:
    using Needs = Companions<Button>;
    void SetAvailable(bool available);

private:
    Ref<Graphic> _label, _iconRenderer;
    /// What both are multiplied with.
    Colour _activeColour, _inactiveColour{0.5f, 0.5f, 0.5f, 1};
    DESCRIBE(BuildMenuButton, (Component), _label, _iconRenderer, _activeColour, _inactiveColour)
};

struct BuildMenuTier {
    std::vector<Ref<BuildMenuButton>> _buttons;
    DESCRIBE(BuildMenuTier, (), _buttons)
};

/// Asks which field is to be built. A column for each tier, on a ground that reaches as far as the farm has come.
class BuildMenu : public Component {
public:
    bool Hidden() const { return !Object().IsActive(); }
    /// The progress goes from 0 to 1; the tier is that of the farmhouse.
    void Show(float progress, int tier);
    void Hide() { Object().SetActive(false); }
    void OnFrame() override;

private:
    Ref<Rectangle> _unlockedBackground;
    /// About half of the time that its edge takes, in seconds.
    float _unlockVelocity = 0.3f;
    std::vector<BuildMenuTier> _tiers;

    float _currentTierProgress = 0;
    Vec2 _unlockBackgroundVelocity{0};
    DESCRIBE(BuildMenu, (Component), _unlockedBackground, _unlockVelocity, _tiers)
};

}
