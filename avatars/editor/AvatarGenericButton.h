#pragma once
#include "engine/ui/Button.h"

/// A button that does one thing at a time: a new handler takes the place of the one before.
///
///     shopButton->AddButtonHandler({editor, &AvatarEditor::SwitchAvatarEditorMode});
class AvatarGenericButton : public Engine::Component {
public:
    void AddButtonHandler(Engine::Callback<> call);

private:
    Engine::Ref<Engine::Button> button;
    DESCRIBE(AvatarGenericButton, (Engine::Component), button)
};
