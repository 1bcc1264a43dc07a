#pragma once
#include "avatars/portraits/AvatarRig.h"
#include "engine/ui/Button.h"

namespace Kelvex::Avatar3D {

/// A button with the picture of a move.
class AvatarEditor_AnimationSelectionButton : public Engine::Component {
public:
    /// `picture` may be none.
    void SetName(const std::string& name, const Engine::AssetRef<Engine::Sprite>& picture);
    void AddButtonHandler(Engine::Callback<> call) { button->onClick.Add(std::move(call)); }

private:
    Engine::Ref<Engine::Image> image;
    Engine::Ref<Engine::Button> button;
    DESCRIBE(AvatarEditor_AnimationSelectionButton, (Engine::Component), image, button)
};

/// A button for each move that the avatar can show.
class AvatarEditor_AnimationSelector : public Engine::Component {
public:
    void Setup();
    void TriggerAnimation(const std::string& name);

private:
    Engine::Ref<AvatarRig> avatarRig;
    Engine::Ref<AvatarEditor_AnimationSelectionButton> animationSelectButtonTemplate;
    /// The avatar's triggers, and the pictures that stand for them.
    std::vector<std::string> animationParameters;
    std::vector<Engine::AssetRef<Engine::Sprite>> pictures;
    std::vector<Engine::Ref<AvatarEditor_AnimationSelectionButton>> _buttons;
    DESCRIBE(AvatarEditor_AnimationSelector, (Engine::Component), avatarRig, animationSelectButtonTemplate,
             animationParameters, pictures, TriggerAnimation)
};

/// How the page looks in a mode.
struct AvatarEditor_UISetup {
    Engine::Colour primaryColour, secondaryColour{0.5f, 0.5f, 0.5f, 1};
    std::vector<Engine::Ref<Engine::SceneObject>> setActives, setInactives;
    DESCRIBE(AvatarEditor_UISetup, (), primaryColour, secondaryColour, setActives, setInactives)
};

/// Gives the page the look of the wardrobe or of the shop.
class AvatarEditor_UIController : public Engine::Component {
public:
    void ChangeUI(bool isShop) { ApplyUISetup(isShop ? uISetup_Shop : uISetup_Wardrobe); }
    void ApplyUISetup(const AvatarEditor_UISetup& setup);

private:
    std::vector<Engine::Ref<Engine::Graphic>> primaryColourImages, secondaryColourImages;
    AvatarEditor_UISetup uISetup_Wardrobe, uISetup_Shop;
    DESCRIBE(AvatarEditor_UIController, (Engine::Component), primaryColourImages, secondaryColourImages, uISetup_Wardrobe,
             uISetup_Shop)
};

}
