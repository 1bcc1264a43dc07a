#pragma once
#include "engine/drawing/Renderer.h"

/// Small changes to how an object of the world is drawn, made when its scene starts.

/// Scales a sprite until it fills the screen.
class SpriteRendererScaler : public Engine::Component {
public:
    void OnStarted() override;

private:
    /// Then it covers the screen at least.
    bool KeepAspectRatio = false;
    DESCRIBE(SpriteRendererScaler, (Engine::Component), KeepAspectRatio)
};

/// Draws a mesh at its own place in the order, for cut-out effects.
class CutoutEffect_Script : public Engine::Component {
public:
    void OnStarted() override;

private:
    int newRenderQueue = 3002;
    DESCRIBE(CutoutEffect_Script, (Engine::Component), newRenderQueue)
};
