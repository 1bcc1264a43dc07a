#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Leaderboard {
using namespace Engine;

class RadioButtonArray;

/// One of several; the chosen one stays down.
class RadioButton : public Component {
public:
    void Initialise(RadioButtonArray& parent, int index, const std::string& text, const AssetRef<Sprite>& icon);
    void Clicked();
    void SetSelected(bool selected);

private:
    Ref<RadioButtonArray> _parent;
    int _index = 0;
    Ref<SceneObject> _selectedHighlight;
    Ref<Button> _button;
    Ref<Text> _label;
    Ref<Image> _icon;
    DESCRIBE(RadioButton, (Component), _selectedHighlight, _button, _label, _icon, Clicked)
};

struct RadioButtonOption {
    int Index = 0;
    std::string Text;
    LocalisedText LocalizedText;
    AssetRef<Sprite> Icon;
    DESCRIBE(RadioButtonOption, (), Index, Text, LocalizedText, Icon)
};

/// A row of buttons of which one is chosen, made from a list:
///
///     RadioButtonArray: {_buttonTemplate: Tab, _options: [{Index: 0, LocalizedText: Common/Friends}], _onSelected: Board.SwitchLeaderboard}
class RadioButtonArray : public Component {
public:
    void SelectIndex(int index);
    void HideButton(int index);
    int CurrentIndex() const { return _currentIndex; }
    /// What is chosen when it is first shown; the first one below 0.
    int StartingIndex = -1;

    void OnCreated() override;
    void OnStarted() override { SelectIndex(std::max(StartingIndex, 0)); }

private:
    Event<> _onSelected;
    Ref<RadioButton> _buttonTemplate;
    std::vector<RadioButtonOption> _options;
    bool _clearOnCreate = true;
    int _currentIndex = 0;
    std::vector<Ref<RadioButton>> _buttons;
    DESCRIBE(RadioButtonArray, (Component), _onSelected, _buttonTemplate, _options, _clearOnCreate, StartingIndex, SelectIndex)
};

}
