#pragma once
#include "engine/maths/Curve.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace Kelvex::Vovez {
using namespace Engine;

enum class OpenCloseState { Opening, Open, Closing, Closed };

/// A drawer that slides in from one side, over a scrim that darkens the rest. It stands at 0 while it is open, and its own
/// width aside while it is closed.
class VovezDrawerSlider : public Component {
public:
    // Each does nothing while the drawer moves.
    void Open();
    void Close();
    void ToggleOpenCloseState();
    /// Without a way there, whatever the drawer is doing.
    void OpenInstantly();

    OpenCloseState State() const { return _openCloseState; }
    /// Of one way, in seconds.
    float AnimationTime() const { return _animationTime; }

    void OnCreated() override;
    void OnFrame() override;

private:
    void Start(bool open);
    void PlaceAt(float progress);
    void MoveAside(float x);
    void SetScrim(float opacity);
    void SetSeen(bool seen);

    /// 1 for a drawer that comes from the left, -1 from the right.
    int direction = 1;
    /// What holds the drawer and its scrim: it comes to the front.
    Ref<SceneObject> _container;
    Ref<Rectangle> _drawer;
    Ref<Graphic> _scrim;
    /// May be missing. It hides a closed drawer, whose shade would look in from the side.
    Ref<CanvasGroup> _whole;
    Curve _animationCurve = Curve::Linear();
    float _animationTime = 0.3f;

    OpenCloseState _openCloseState = OpenCloseState::Closed;
    float _openCloseAnimationProgress = 0;
    Colour _scrimColor;
    DESCRIBE(VovezDrawerSlider, (Component), direction, _container, _drawer, _scrim, _whole, _animationCurve, _animationTime, Open, Close,
             ToggleOpenCloseState, OpenInstantly)
};

/// Keeps some buttons off while drawers move: until the slowest of those that move together stands.
class VovezDrawerLock : public Component {
public:
    void OnTransitionStart(VovezDrawerSlider& slider);
    void OnTransitionComplete(VovezDrawerSlider& slider);

private:
    void Lock();
    void Unlock();

    std::vector<Ref<Button>> buttons;
    Event<> onLock, onUnlock;
    Ref<VovezDrawerSlider> _slowestSlider;
    /// As the buttons were.
    std::vector<bool> _buttonStates;
    DESCRIBE(VovezDrawerLock, (Component), buttons, onLock, onUnlock)
};

/// Makes a drawer as wide as its place, and keeps a closed one out of sight whatever the width.
class CopyWidthToChild : public Component, public IRectangleSize {
public:
    void OnStarted() override { OnRectangleSize(); }
    void OnRectangleSize() override;

private:
    /// Nearer than that to its open place, the drawer counts as open.
    static constexpr float POSITION_THRESHOLD = 0.5f;
    Ref<Rectangle> child;
    /// That of the drawer.
    int direction = 1;
    DESCRIBE(CopyWidthToChild, (Component), child, direction)
};

}
