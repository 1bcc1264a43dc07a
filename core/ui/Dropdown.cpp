/*
 * Builds a row for each option from a template and keeps value, label and list in step.
 */
#include "core/ui/Dropdown.h"

namespace Common::Components {

void Dropdown::OnCreated() {
    for (int i = 0; i < int(options.size()); ++i) {
        auto& row = Copy(_rowTemplate, _list.Get());
        row.Object().FindBelow<Text>()->SetText(options[std::size_t(i)].Text());
        // The place is captured by value, so each row keeps its own.
        row.onClick.Add({this, [this, i] { Choose(i); }});
    }
    _list->SetActive(false);
    SetValue(value);
}

void Dropdown::SetValue(int chosen) {
    value = chosen;
    // A negative number becomes huge in the cast and leaves the label alone.
    if (std::size_t(chosen) < options.size()) _label->SetText(options[std::size_t(chosen)].Text());
}

void Dropdown::Toggle() { _list->SetActive(!_list->IsActive()); }

// The value is set before listeners are told, so they can already read it.
void Dropdown::Choose(int chosen) {
    _list->SetActive(false);
    SetValue(chosen);
    onValueChanged(chosen);
}

REGISTER_TYPE(Dropdown)

}
