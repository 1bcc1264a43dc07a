/*
 * Opens a popup as the last of its siblings, and passes the clicks of two optional buttons on as
 * events.
 */
#include "core/ui/Popup.h"

namespace Common::Components {

void Popup::Show() {
    Object().MoveToLast();
    _showHide->Show();
}

void GenericPopup_TwoButtons::OnCreated() {
    if (buttonA) buttonA->onClick.Add({this, &GenericPopup_TwoButtons::RaiseA});
    if (buttonB) buttonB->onClick.Add({this, &GenericPopup_TwoButtons::RaiseB});
}

REGISTER_TYPE(ShowHide)
REGISTER_TYPE(Popup)
REGISTER_TYPE(GenericPopup_TwoButtons)

}
