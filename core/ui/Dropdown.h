#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Common::Components {
using namespace Engine;

/// One of a few, chosen from a list that opens below it:
///
///     {use: ui/Dropdown, changed: Panel.OnQuestionFormatChanged, Dropdown: {options: [QuestionPreview/Choice, QuestionPreview/Numbers]}}
class Dropdown : public Component {
public:
    /// Told the place of what was chosen.
    Event<int> onValueChanged;

    int Value() const { return value; }
    /// Shows it without telling.
    void SetValue(int chosen);
    void Toggle();
    void OnCreated() override;

private:
    void Choose(int chosen);

    std::vector<LocalisedText> options;
    int value = 0;
    Ref<Text> _label;
    Ref<SceneObject> _list;
    /// Has its text somewhere below it.
    Ref<Button> _rowTemplate;
    DESCRIBE(Dropdown, (Component), onValueChanged, options, value, _label, _list, _rowTemplate, Toggle)
};

}
