/*
 * Empties the click event before adding, so handlers do not pile up.
 */
#include "avatars/editor/AvatarGenericButton.h"

void AvatarGenericButton::AddButtonHandler(Engine::Callback<> call) {
    button->onClick.RemoveAll();
    button->onClick.Add(std::move(call));
}

REGISTER_TYPE(AvatarGenericButton)
