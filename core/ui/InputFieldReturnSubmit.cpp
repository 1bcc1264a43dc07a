/*
 * Turns the end of editing into a submit only when Return or the keypad's Enter went down in the
 * frame that ended it.
 */
#include "core/ui/InputFieldReturnSubmit.h"

#include "engine/input/Input.h"

using namespace Engine;

void InputFieldReturnSubmit::OnCreated() {
    inputField = Object().Find<TextInput>();
    if (inputField) inputField->onEndEdit.Add({this, &InputFieldReturnSubmit::OnEndEdit});
}

void InputFieldReturnSubmit::OnEndEdit() {
    if (Input::KeyWentDown(Key::Return) || Input::KeyWentDown(Key::KeypadEnter)) onSubmit();
}

REGISTER_TYPE(InputFieldReturnSubmit)
