#pragma once
#include "engine/ui/Button.h"

namespace Common::Components {
using namespace Engine;

/// Shows and hides its own object.
class ShowHide : public Component {
public:
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }
    /// By its own flag, whether or not its parents are shown.
    void Toggle() { Object().SetActive(!Object().IsActive()); }
    DESCRIBE(ShowHide, (Component), Show, Hide, Toggle)
};

/// A panel that opens on top of its siblings.
class Popup : public Component {
public:
    void Show();
    void Close() { _showHide->Hide(); }

private:
    Ref<ShowHide> _showHide;
    DESCRIBE(Popup, (Component), _showHide, Show, Close)
};

/// The base of popups that ask for one of two answers.
class GenericPopup_TwoButtons : public Component {
public:
    void OnCreated() override;

protected:
    /// Either may be missing.
    Ref<Button> buttonA, buttonB;
    Event<> onButtonAClicked, onButtonBClicked;

private:
    void RaiseA() { onButtonAClicked(); }
    void RaiseB() { onButtonBClicked(); }
    DESCRIBE(GenericPopup_TwoButtons, (Component), buttonA, buttonB, onButtonAClicked, onButtonBClicked)
};

}
