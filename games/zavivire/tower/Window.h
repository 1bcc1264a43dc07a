#pragma once
#include "engine/input/PointerHooks.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZaviVire {
using namespace Engine;

class Window;
class ZaviVireGame;

/// An arrow in a window, which throws a drone on to another one.
class ZaviVireBoost : public Component {
public:
    int HorizontalMove() const { return _horizontalMove; }
    int VerticalMove() const { return _verticalMove; }
    /// Glitters and is gone.
    void PlayAndRemove();

private:
    Ref<ParticleSystem> _effect;
    /// How many windows further round the tower, and how many storeys up.
    int _horizontalMove = 0, _verticalMove = 0;
    DESCRIBE(ZaviVireBoost, (Component), _effect, _horizontalMove, _verticalMove)
};

/// One window of the tower. While it is lit up, the child may fly there by tapping it.
class Window : public Component, public IPointerDown {
public:
    int Storey = 0;
    /// Round the storey, from 0.
    int RoomIndex = 0;
    /// Where its arrow throws a drone; none without one.
    Ref<Window> BoostTarget;

    void SetupWindow(int storey, int roomIndex);
    /// Opens it for somebody who looks out.
    void SetOverlay();
    void SetBonusTarget(Window& target, ZaviVireBoost& boost);
    bool HasBoost() const { return BoostTarget && BoostTarget != this; }
    void ConsumeBoost();

    void Highlight() { SetHighlighted(true); }
    void Unhighlight() { SetHighlighted(false); }
    bool IsHighlighted() const { return _highlighted; }

    void OnPointerDown(PointerEvent& event) override;

private:
    void SetHighlighted(bool highlighted);
    void SetRendererColour(Colour colour);
    /// Which of its panes is seen now.
    void ShowPane(const Ref<SceneObject>& shown, const Ref<SceneObject>& hidden);

    Ref<ZaviVireGame> _game;
    Ref<SceneObject> _opaqueWindow, _transparentWindow;
    Colour _highlightColour;

    bool _highlighted = false;
    Ref<Renderer> _renderer;
    Colour _normalColour;
    float _normalGlow = 0;
    Ref<ZaviVireBoost> _boost;
    DESCRIBE(Window, (Component), _game, _opaqueWindow, _transparentWindow, _highlightColour)
};

}
