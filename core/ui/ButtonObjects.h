#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/drawing/Renderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

/// Small components that react to presses, wired in scenes.

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// A button in the world, drawn by its sprites. Games derive theirs from it.
class KelvexButtonObject : public KelvexGameObject {
public:
    virtual void Show() { SetActive(true); }
    virtual void Hide() { SetActive(false); }
    virtual void Press() { _renderer->sprite = SpriteOn; }
    virtual void Depress() { _renderer->sprite = SpriteOff; }

    void OnCreated() override { _renderer = Object().Find<SpriteRenderer>(); }

protected:
    AssetRef<Sprite> SpriteOn, SpriteOff;
    Ref<SpriteRenderer> _renderer;

private:
    DESCRIBE(KelvexButtonObject, (KelvexGameObject), SpriteOn, SpriteOff, Show, Hide, Press, Depress)
};

}

namespace Kelvex::Utils {
using namespace Engine;

/// Lets presses count only where the image beside it is opaque.
class ButtonWithAlpha : public Component {
public:
    void OnStarted() override;
    DESCRIBE(ButtonWithAlpha, (Component))
};

/// Loads scenes for buttons.
class SceneLoaderForButtons : public Component {
public:
    void LoadScene(const std::string& sceneName);
    DESCRIBE(SceneLoaderForButtons, (Component), LoadScene)
};

}

/// Clicks a button from elsewhere, whether or not it is in use.
class InvokeButton : public Engine::Component {
public:
    void Invoke();
    void OnCreated() override;

private:
    /// Its own unless set.
    Engine::Ref<Engine::Button> button;
    DESCRIBE(InvokeButton, (Engine::Component), button, Invoke)
};

/// Opens the links of the text beside it in the system's browser.
class OpenHyperlinks : public Engine::Component, public Engine::IPointerClick {
public:
    void OnCreated() override;
    void OnPointerClick(Engine::PointerEvent& event) override;

private:
    Engine::Ref<Engine::Text> pText;
    DESCRIBE(OpenHyperlinks, (Engine::Component))
};

/// Is gone when it is pressed.
class DestroyOnMouseDown : public Engine::Component, public Engine::IPointerDown {
public:
    void OnPointerDown(Engine::PointerEvent&) override { Engine::Destroy(Object()); }
    DESCRIBE(DestroyOnMouseDown, (Engine::Component))
};
