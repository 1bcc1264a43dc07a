#pragma once
#include "core/ui/Popup.h"
#include "engine/ui/Text.h"

namespace Kelvex {
using namespace Engine;

/// Tells that the app can't be used here, above everything and through all scenes, until its one button is pressed.
class VerificationPopup : public ::Common::Components::GenericPopup_TwoButtons {
protected:
    /// A new copy of a popup among the app's own templates; none when there is no such template.
    template <class Popup>
    static Ref<Popup> Open(const char* templateName) {
        auto object = Copied(templateName);
        return object ? object->Find<Popup>() : Ref<Popup>();
    }
    /// Without an action there is no button, and the popup stays for good.
    void Show(const std::string& messageTerm, const std::string& buttonTerm, const Callback<>& buttonAction);

private:
    static Ref<SceneObject> Copied(const char* templateName);
    Ref<Text> mainText;
    DESCRIBE(VerificationPopup, (GenericPopup_TwoButtons), mainText)
};

}
