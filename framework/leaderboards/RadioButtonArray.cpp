/*
 * Builds a row of buttons from a list of options and keeps one chosen, with a click going from the
 * button to its array and from there to the listeners of _onSelected.
 */
#include "framework/leaderboards/RadioButtonArray.h"

namespace Kelvex::Leaderboard {

REGISTER_TYPE(RadioButton)
REGISTER_TYPE(RadioButtonOption)
REGISTER_TYPE(RadioButtonArray)

void RadioButton::Initialise(RadioButtonArray& parent, int index, const std::string& text, const AssetRef<Sprite>& icon) {
    _parent = parent, _index = index;
    if (_label) _label->SetText(text);
    if (_icon) {
        _icon->SetSprite(icon);
        _icon->Object().SetActive(icon != nullptr);
    }
    // Adds a listener on each call, so a button is to be initialised once.
    _button->onClick.Add({this, &RadioButton::Clicked});
}
void RadioButton::Clicked() { _parent->SelectIndex(_index); }
void RadioButton::SetSelected(bool selected) {
    if (_selectedHighlight) _selectedHighlight->SetActive(selected);
    _button->SetChosen(selected);
}

void RadioButtonArray::OnCreated() {
    for (int i = 0; _clearOnCreate && i < Object().ChildCount(); ++i) Destroy(Object().Child(i));
    for (auto& option : _options) {
        auto translated = option.LocalizedText.Text();
        auto& button = Copy(_buttonTemplate, &Object());
        button.Initialise(*this, option.Index, translated.empty() ? option.Text : translated, option.Icon);
        _buttons.push_back(button);
    }
}

void RadioButtonArray::SelectIndex(int index) {
    _currentIndex = index;
    // Compares list positions, so an option's Index has to match its place in _options.
    for (std::size_t i = 0; i < _buttons.size(); ++i) _buttons[i]->SetSelected(int(i) == index);
    // Comes last, since listeners may read CurrentIndex.
    _onSelected();
}

void RadioButtonArray::HideButton(int index) {
    // A negative index becomes a huge size_t and is ignored.
    if (std::size_t(index) < _buttons.size()) _buttons[std::size_t(index)]->Object().SetActive(false);
}

}
