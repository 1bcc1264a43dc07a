#include "online/device/VerificationPopup.h"

#include "core/helpers/KelvexHelpers.h"
#include "engine/content/Assets.h"
#include "engine/ui/Canvas.h"

namespace Kelvex {

Ref<SceneObject> VerificationPopup::Copied(const char* templateName) {
    auto original = Assets::FindTemplate(templateName);
    if (!original) return {};
    auto& object = Copy(*original);
    KeepAcrossScenes(object);
    return Ref<SceneObject>(&object);
}

void VerificationPopup::Show(const std::string& messageTerm, const std::string& buttonTerm,
                             const Callback<>& buttonAction) {
    if (auto canvas = Object().Find<Canvas>(); canvas && canvas->SortingOrder() < CanvasUtils::RetrieveHighestCanvasSortingOrder())
        canvas->SetSortingOrder(CanvasUtils::RetrieveHighestCanvasSortingOrder() + 1);
    if (mainText) mainText->SetTerm(messageTerm);
    if (!buttonA) return;
    if (!buttonAction) return buttonA->Object().SetActive(false);
    onButtonAClicked.Add(buttonAction);
    onButtonAClicked.Add({this, [this] { Destroy(Object()); }});
    if (auto label = buttonA->Object().FindBelow<Text>()) label->SetTerm(buttonTerm);
}

REGISTER_TYPE(VerificationPopup)

}
