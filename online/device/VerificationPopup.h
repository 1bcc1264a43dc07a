#pragma once
#include "core/ui/Popup.h"
#include "engine/ui/Text.h"

namespace Kelvex {
using namespace Engine;

/// Tells that the app can't be used here, above everything and through all scenes, until its one button is pressed.
class VerificationPopup : public ::Common::Components::GenericPopup_TwoButtons {
protected:
    /// A new copy that outlives its scene.
    static SceneObject& Open(const SceneObject& original);
    /// Without an action there is no button, and the popup stays for good.
    void Show(const std::string& messageTerm, const std::string& buttonTerm, const Callback<>& buttonAction);

private:
    Ref<Text> mainText;
    DESCRIBE(VerificationPopup, (GenericPopup_TwoButtons), mainText)
};

}
