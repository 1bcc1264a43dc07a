#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "online/records/GameMetadata.h"

namespace Kelvex::GameLaunchScreen {
using namespace Engine;

/// The round button beside the instructions: it turns over, and its sign changes, as they open and close.
class GLS_InstructionsButtonManager : public Component {
public:
    enum class CurrentState { Default, Showing, Hiding };
    void OnShow(float duration) { Change(CurrentState::Showing, duration); }
    void OnHide(float duration) { Change(CurrentState::Hiding, duration); }

private:
    void Change(CurrentState state, float duration);

    Ref<SceneObject> buttonTf, shadowTf, iconTfOnHide, iconTfOnShow;
    Vec3 rotationOnHide{0, 0, -0.01f}, rotationOnShow{0, 0, -180};
    CurrentState _currentState = CurrentState::Default;
    Animation _buttonRotationAnimation, _shadowRotationAnimation, _iconScaleAnimation;
    DESCRIBE(GLS_InstructionsButtonManager, (Component), buttonTf, shadowTf, iconTfOnHide, iconTfOnShow, rotationOnHide, rotationOnShow)
};

/// Where the instructions' tab goes, and how quickly.
struct TransitionConfig {
    /// How far its left and right edges lie in.
    Vec2 instructionOptionDimensions{0};
    float instructionOptionsHeight = 80, instructionsOptionHeight = 0;
    int instructionsOptionSortOrder = 0;
    float buttonChangeDuration = 0.3f, moveDuration = 0.3f, horizontalStretchDuration = 0.2f, verticalStretchDuration = 0.1f,
          panelFadeDuration = 0.1f;
    DESCRIBE(TransitionConfig, (), instructionOptionDimensions, instructionOptionsHeight, instructionsOptionHeight,
             instructionsOptionSortOrder, buttonChangeDuration, moveDuration, horizontalStretchDuration,
             verticalStretchDuration, panelFadeDuration)
};

/// What a game is about and how it is played. It opens by itself the first time, and grows out of a tab later.
class GLS_InstructionsManager : public Component {
public:
    static constexpr const char* INSTRUCTIONS_TAB = "GameInstructions";
    void Initialise(const GamesFramework::Common::GameMetadata& game);
    void Show(bool instant);
    void Hide(bool instant);
    void ToggleVisibility();
    void OnDestroyed() override { instructionOptionMovement.Stop(); }

private:
    /// Runs a change of the tab, or makes it at once, and then the next one.
    template <class Get, class Set, class End>
    void Stage(Get get, Set set, End end, float duration, Callback<> next);
    void Fade(float opacity, float duration, Callback<> next);
    void StretchSideways(const TransitionConfig& config, float duration, Callback<> next);
    void StretchUp(const TransitionConfig& config, float duration, Callback<> next);
    void Move(const TransitionConfig& config, float duration, Callback<> next);

    Ref<CanvasGroup> panelGroup;
    Ref<Text> goalText, instructionsText;
    Ref<Rectangle> instructionsOptionTf;
    Ref<Canvas> instructionsOptionCanvas;
    Ref<GLS_InstructionsButtonManager> instructionsButtonManager;
    TransitionConfig onShowConfig, onHideConfig;
    Animation instructionOptionMovement;
    DESCRIBE(GLS_InstructionsManager, (Component), panelGroup, goalText, instructionsText, instructionsOptionTf,
             instructionsOptionCanvas, instructionsButtonManager, onShowConfig, onHideConfig, ToggleVisibility)
};

/// One change of the launch screen at a time: what is asked for meanwhile is ignored.
bool& Locked();

}
