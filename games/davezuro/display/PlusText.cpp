/*
 * Shows an amount that rises steadily, faces the camera and destroys its own object when its
 * lifetime is over.
 */
#include "games/davezuro/display/PlusText.h"

#include "core/text/SafeString.h"
#include "engine/animation/Animate.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::DaveZuro {

void PlusText::SetAmount(int points) { text->SetText(::Utils::SafeString::Format("+ {0}", points)); }

void PlusText::OnCreated() {
    _mainCamera = Camera::Main();
    Animate::Call(*this, lifetime, {this, [this] { Engine::Destroy(Object()); }});
}

// At 3 metres a second for 0.4 seconds it climbs about 1.2 metres.
void PlusText::OnFrame() { Object().SetPosition(Object().Position() + Vec3(0, moveSpeed * Time::Step(), 0)); }

/// Texts are read from behind.
void PlusText::OnLateFrame() { Object().LookAt(Object().Position() * 2.0f - _mainCamera->Object().Position()); }

REGISTER_TYPE(PlusText)

}
