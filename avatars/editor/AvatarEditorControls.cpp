/*
 * Builds the row of buttons for the avatar's moves and gives the page its colours and visible
 * parts. Setup makes one copy of the template for each trigger name, and a press on a copy sets
 * that trigger on the avatar.
 */
#include "avatars/editor/AvatarEditorControls.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void AvatarEditor_AnimationSelectionButton::SetName(const std::string& name, const AssetRef<Sprite>& picture) {
    Object().SetName(name);
    if (picture) image->SetSprite(picture);
}

void AvatarEditor_AnimationSelector::Setup() {
    // Nothing is built before the rig has an avatar, so this has to run after that; a second run
    // replaces the buttons of the first.
    if (!animationSelectButtonTemplate || !avatarRig || !avatarRig->Visualiser()) return;
    for (auto& button : _buttons) Destroy(button->Object());
    _buttons.clear();
    for (std::size_t i = 0; i < animationParameters.size(); ++i) {
        auto& name = animationParameters[i];
        auto button = Copy(animationSelectButtonTemplate->Object(), &Object()).Find<AvatarEditor_AnimationSelectionButton>();
        // With three triggers and two pictures the third button keeps the template's picture.
        button->SetName(name, i < pictures.size() ? pictures[i] : nullptr);
        button->AddButtonHandler({this, [this, name] { TriggerAnimation(name); }});
        _buttons.push_back(button);
    }
}

void AvatarEditor_AnimationSelector::TriggerAnimation(const std::string& name) {
    if (avatarRig && avatarRig->Visualiser()) avatarRig->Visualiser()->SetTrigger(name);
}

void AvatarEditor_UIController::ApplyUISetup(const AvatarEditor_UISetup& setup) {
    auto paint = [](auto& images, Colour colour) {
        // The setup's own alpha is ignored, so a half-transparent image stays half-transparent.
        for (auto& image : images)
            if (image) image->SetColour({colour.r, colour.g, colour.b, image->Opacity()});
    };
    paint(primaryColourImages, setup.primaryColour);
    paint(secondaryColourImages, setup.secondaryColour);
    for (auto& object : setup.setActives)
        if (object) object->SetActive(true);
    // An object in both lists ends up hidden, since this loop runs last.
    for (auto& object : setup.setInactives)
        if (object) object->SetActive(false);
}

REGISTER_TYPE(AvatarEditor_AnimationSelectionButton)
REGISTER_TYPE(AvatarEditor_AnimationSelector)
REGISTER_TYPE(AvatarEditor_UISetup)
REGISTER_TYPE(AvatarEditor_UIController)

}
