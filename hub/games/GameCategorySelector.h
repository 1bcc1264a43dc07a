#pragma once
#include "core/ui/GraphicsTinter.h"
#include "core/ui/ScrollComponents.h"
#include "engine/animation/Animator.h"
#include "hub/games/GameCategoryContainer.h"
#include "hub/games/OnLockedShaker.h"

namespace Kelvex::Vovez {

class GameSelector;

/// Where something stands below its parent, and how large.
struct PositionAndScale {
    Vec3 position{0}, scale{1};
    DESCRIBE(PositionAndScale, (), position, scale)
};

/// One category's button. The chosen one grows, glows and tells its name.
class GameCategoryButton : public Component {
public:
    static constexpr float BRIGHTENED_VAL = 1, DARKENED_VAL = 0.4f;
    static constexpr const char* ANIMATION_TRIGGER = "play";

    GameCategory Category() const { return category; }
    bool Selected() const { return _selected; }
    bool Unlocked() const { return _unlocked; }
    Rectangle& Rect() const { return *Rectangle::Of(Object()); }

    /// The only thing that a tap does.
    void AddButtonHandler(Callback<> callback);
    void SetLockStatus(bool multiplayerGamesAvailable);
    /// Shakes instead when it is locked. Everything is at once while the menu is being shown.
    void AttemptSelect(bool isOnMenuShown);
    void Deselect(bool isOnMenuShown);

    void OnCreated() override;

private:
    void FadeText(float opacity, float duration);
    void FadeGlow(float opacity, float duration);
    void MoveTo(const PositionAndScale& place, float duration);

    GameCategory category = GameCategory::All;
    Ref<Button> button;
    Ref<Graphic> glowImage;
    float maxGlowAmount = 1, minGlowAmount = 0;
    Ref<SceneObject> visualsTf;
    PositionAndScale deselectedPositionAndScale, selectedPositionAndScale;
    float transitionDuration = 0;
    Ref<Text> categoryText;
    float fadeDuration = 0.3f;
    Easing fadeEase = Easing::OutQuad;
    Ref<::Common::Components::GraphicsTinter> graphicsTinter;
    Ref<OnLockedShaker> shaker;
    Event<> onCategorySelected;

    Animation _textFade, _glowFade, _move, _grow;
    bool _selected = false, _unlocked = false;
    std::optional<bool> _previousUnlockState;
    DESCRIBE(GameCategoryButton, (Component), category, button, glowImage, maxGlowAmount, minGlowAmount, visualsTf,
             deselectedPositionAndScale, selectedPositionAndScale, transitionDuration, categoryText, fadeDuration, fadeEase, graphicsTinter,
             shaker, onCategorySelected)
};

/// The bar of categories above the games.
class GameCategorySelector : public Component {
public:
    void Setup(const GameCategoryContainer& container, Callback<> onComplete = {});
    void SetLockStatuses(bool multiplayerGamesAvailable);
    /// Takes up the category that was chosen last.
    void OnMenuShown();

private:
    void Select(GameCategoryButton& button, bool isOnMenuShown, float duration);
    void BringIntoView(const Ref<GameCategoryButton>& button, float duration);

    Ref<GameSelector> gameSelector;
    Ref<ScrollView> scrollRect;
    Ref<::Common::Components::SnapIntoScrollRectViewport> viewport;

    std::vector<Ref<GameCategoryButton>> _categoryButtonInstances;
    Ref<GameCategoryButton> _selectedCategoryButton;
    bool _initialCategorySelected = false;
    DESCRIBE(GameCategorySelector, (Component), gameSelector, scrollRect, viewport)
};

}
