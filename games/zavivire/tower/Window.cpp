/*
 * Covers a tower window and the arrow that may hang on it. A window shows one of two panes, lights
 * it up, and passes a press to the game only while it is lit. ShowPane has to run before any
 * highlighting, since it finds the renderer and stores the colour and glow that SetHighlighted
 * returns to.
 */
#include "games/zavivire/tower/Window.h"

#include "engine/drawing/ParticleSystem.h"
#include "games/zavivire/ZaviVireGame.h"

namespace Kelvex::Games::ZaviVire {

void ZaviVireBoost::PlayAndRemove() {
    _effect->Object().SetActive(true);
    _effect->Restart();
    // The object outlives the call until its effect has played, though the window has already let
    // go of it.
    Animate::Call(*this, _effect->duration, {this, [this] { Destroy(Object()); }});
}

void Window::SetupWindow(int storey, int roomIndex) {
    Storey = storey;
    RoomIndex = roomIndex;
    Object().SetActive(true);
    ShowPane(_opaqueWindow, _transparentWindow);
}

void Window::SetOverlay() { ShowPane(_transparentWindow, _opaqueWindow); }

void Window::ShowPane(const Ref<SceneObject>& shown, const Ref<SceneObject>& hidden) {
    hidden->SetActive(false);
    shown->SetActive(true);
    _renderer = shown->Find<Renderer>();
    _normalColour = _renderer->OwnMaterial().ColourOf("_Tint");
    _normalGlow = _renderer->OwnMaterial().Number("_Glow");
    // The lit colour takes over the pane's alpha, so lighting a pane doesn't change how
    // transparent it is.
    _highlightColour.a = _normalColour.a;
}

void Window::SetHighlighted(bool highlighted) {
    _highlighted = highlighted;
    SetRendererColour(highlighted ? _highlightColour : _normalColour);
    _renderer->OwnMaterial().Set("_Glow", highlighted ? 1 : _normalGlow);
}

void Window::SetRendererColour(Colour colour) { _renderer->OwnMaterial().Set("_Tint", colour); }

void Window::OnPointerDown(PointerEvent& event) {
    if (_highlighted && event.CanPress() && MayPlay()) _game->WindowClicked(*this);
}

void Window::SetBonusTarget(Window& target, ZaviVireBoost& boost) {
    BoostTarget = target;
    _boost = boost;
}

void Window::ConsumeBoost() {
    if (_boost) _boost->PlayAndRemove();
    _boost = nullptr;
    BoostTarget = nullptr;
}

REGISTER_TYPE(ZaviVireBoost)
REGISTER_TYPE(Window)

}
