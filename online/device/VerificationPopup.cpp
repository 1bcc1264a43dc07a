/*
 * Copies a popup into an object that survives scene changes, then raises it above other canvases
 * and fills in its text and button.
 */
#include "online/device/VerificationPopup.h"

#include "core/helpers/KelvexHelpers.h"
#include "engine/ui/Canvas.h"

namespace Kelvex {

SceneObject& VerificationPopup::Open(const SceneObject& original) {
    auto& popup = Copy(original);
    KeepAcrossScenes(popup);
    return popup;
}

void VerificationPopup::Show(const std::string& messageTerm, const std::string& buttonTerm,
                             const Callback<>& buttonAction) {
    // With 7 as the highest order the canvas gets 8; one already at the top stays as it is.
    if (auto canvas = Object().Find<Canvas>(); canvas && canvas->SortingOrder() < CanvasUtils::RetrieveHighestCanvasSortingOrder())
        canvas->SetSortingOrder(CanvasUtils::RetrieveHighestCanvasSortingOrder() + 1);
    if (mainText) mainText->SetTerm(messageTerm);
    if (!buttonA) return;
    if (!buttonAction) return buttonA->Object().SetActive(false);
    onButtonAClicked.Add(buttonAction);
    // Pressing the button also destroys the popup, so `buttonAction` need not close it.
    onButtonAClicked.Add({this, [this] { Destroy(Object()); }});
    if (auto label = buttonA->Object().FindBelow<Text>()) label->SetTerm(buttonTerm);
}

REGISTER_TYPE(VerificationPopup)

}
