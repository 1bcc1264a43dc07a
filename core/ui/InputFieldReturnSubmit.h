#pragma once
#include "engine/ui/TextInput.h"

/// Hears when Return ends the editing of the text input beside it; any other end submits nothing.
class InputFieldReturnSubmit : public Engine::Component {
public:
    void OnCreated() override;

private:
    void OnEndEdit();
    Engine::Event<> onSubmit;
    Engine::Ref<Engine::TextInput> inputField;
    DESCRIBE(InputFieldReturnSubmit, (Engine::Component), onSubmit)
};
