#include "avatars/editor/AvatarEditorControls.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarEditor_AnimationSelector::Setup() {
    if (!animationSelectButtonTemplate || !avatarRig || !avatarRig->Visualiser()) return;
    for (auto& button : _buttons) Destroy(button);
    _buttons.clear();
    for (std::size_t i = 0; i < animationParameters.size(); ++i) {
        auto& name = animationParameters[i];
        auto& object = Copy(*animationSelectButtonTemplate, &Object());
        object.SetName(name);
        if (i < pictures.size())
            if (auto icon = object.FindBelow<Image>(Also::Inactive)) icon->SetSprite(pictures[i]);
        object.Find<Button>()->onClick.Add({this, [this, name] { TriggerAnimation(name); }});
        _buttons.push_back(object);
    }
}

void AvatarEditor_AnimationSelector::TriggerAnimation(const std::string& name) {
    if (avatarRig && avatarRig->Visualiser()) avatarRig->Visualiser()->SetTrigger(name);
}

void AvatarEditor_UIController::ApplyUISetup(const AvatarEditor_UISetup& setup) {
    auto paint = [](auto& images, Colour colour) {
        for (auto& image : images)
            if (image) image->SetColour({colour.r, colour.g, colour.b, image->Opacity()});
    };
    paint(primaryColourImages, setup.primaryColour);
    paint(secondaryColourImages, setup.secondaryColour);
    for (auto& object : setup.setActives)
        if (object) object->SetActive(true);
    for (auto& object : setup.setInactives)
        if (object) object->SetActive(false);
}

REGISTER_TYPE(AvatarEditor_AnimationSelector)
REGISTER_TYPE(AvatarEditor_UISetup)
REGISTER_TYPE(AvatarEditor_UIController)

}
