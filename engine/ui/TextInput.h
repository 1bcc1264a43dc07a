#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Engine {

/// A line to type into. What is typed shows on a text of its own:
///
///     - name: UserName
///       use: ui/TextInput
///       hint: SignIn/UserName
///       set: {TextInput: {onEndEdit: Form.CheckUserName}}
///
/// Editing begins with a click or `Activate`, and ends with Return or as soon as something else is pressed. Tab goes on
/// to the next line, with Shift to the one before.
class TextInput : public Control, public IPointerClick, public IPointerHeld {
public:
    /// Shows what was typed. It stands inside an area that clips it.
    Ref<Text> label;
    /// Shows while there is nothing typed.
    Ref<SceneObject> hint;
    /// Somebody typed; comes with the whole text.
    Event<std::string> onChanged;
    /// Editing has ended; comes with the text. After Return that key still reads as gone down.
    Event<std::string> onEndEdit;
    /// More letters than this can't be typed.
    int mostLetters = 200;

    const std::string& GetText() const { return text; }
    void SetText(const std::string& value);
    /// A password shows as dots.
    bool IsPassword() const { return isPassword; }
    void SetPassword(bool value);

    /// Selects it and begins editing, with its text marked: typing replaces it.
    void Activate();
    void EndEdit();
    bool IsEditing() const { return _editing; }
    /// Whether editing ended last with Return, or Done on an on-screen keyboard.
    bool WasDone() const { return _done; }

    void OnCreated() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerHeld(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void ShowState(ButtonState state, bool instant) override;

private:
    friend class TextCaret;
    void Begin();
    void Type(const std::string& typed);
    void MoveWithKeys();
    void HandOver(bool back);
    bool IsWithinReach() const;
    /// Puts the caret at a place in the text; the mark reaches from there to where it was dropped.
    void MoveTo(int place, bool keepsMark);
    int PlaceAt(Vec2 pixel) const;
    Vec2 PointOf(int place) const;
    void Show();
    void KeepCaretInSight();

    std::string text;
    bool isPassword = false;
    bool _editing = false, _done = false;
    /// In code points.
    int _caret = 0, _mark = 0;
    int _begunInFrame = -1;
    double _lastMove = 0;
    DESCRIBE(TextInput, (Control), text, isPassword, mostLetters, label, hint, onChanged, onEndEdit, SetText, SetPassword, Activate,
             EndEdit)
};

}
