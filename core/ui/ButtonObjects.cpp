/*
 * Gives objects in a scene their reactions to presses: clicking another button, loading a scene or
 * opening a link. The components look up their neighbours on the same object when they are created
 * or started.
 */
#include "core/ui/ButtonObjects.h"

#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"

namespace Kelvex::GamesFramework::Utils {

REGISTER_TYPE(KelvexButtonObject)

}

namespace Kelvex::Utils {

void ButtonWithAlpha::OnStarted() {
    if (auto image = Object().Find<Image>()) image->alphaThreshold = 0.9f;
}

void SceneLoaderForButtons::LoadScene(const std::string& sceneName) { Scenes::Load(sceneName); }

REGISTER_TYPE(ButtonWithAlpha)
REGISTER_TYPE(SceneLoaderForButtons)

}

void InvokeButton::OnCreated() {
    // A button set in the scene wins over the one beside this component.
    if (!button) button = Object().Find<Engine::Button>();
}

void InvokeButton::Invoke() {
    // Raises the click event directly, so the button's own state is not asked.
    if (button) button->onClick();
}

void OpenHyperlinks::OnCreated() {
    pText = Object().Find<Engine::Text>();
    if (pText) pText->takesPointers = true;
}

void OpenHyperlinks::OnPointerClick(Engine::PointerEvent& event) {
    Engine::Log::Info("On pointer click");
    auto link = pText->LinkAtScreenPoint(event.position);
    // The click hit the text but no link.
    if (link.empty()) return;
    Engine::Log::Info(link);
    Engine::Device::Now().OpenAddress(link);
}

REGISTER_TYPE(InvokeButton)
REGISTER_TYPE(OpenHyperlinks)
REGISTER_TYPE(DestroyOnMouseDown)
