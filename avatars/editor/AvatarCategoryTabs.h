#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "engine/language/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Avatar3D {

/// A tab of the editor as designers describe it.
struct AvatarCategoryTab {
    AvatarItemCategory category = AvatarItemCategory::Skin;
    Engine::AssetRef<Engine::Sprite> sprite;
    Engine::LocalisedText DisplayNameLocalised() const { return {"AvatarEditor/Category_" + NameOf(category), ""}; }
    DESCRIBE(AvatarCategoryTab, (), category, sprite)
};

/// Says which category a tab opens, and tells when it is to be opened.
class AvatarCategoryTabHolder : public Engine::Component {
public:
    AvatarCategoryTab categoryTab;
    void AddButtonHandler(Engine::Callback<> call) { buttonClickedEvent.Add(std::move(call)); }
    void SelectCategory() { buttonClickedEvent(); }

private:
    Engine::Event<> buttonClickedEvent;
    DESCRIBE(AvatarCategoryTabHolder, (Engine::Component), SelectCategory)
};

/// What is seen of a tab: a picture with a name, to be pressed. The open one is larger.
class AvatarCategoryButton : public Engine::Component {
public:
    void SetCategory(const AvatarCategoryTab& tab);
    void AddButtonHandler(Engine::Callback<> call) { button->onClick.Add(std::move(call)); }
    void SetHighlighted(bool on);
    Engine::Image& Icon() const { return *image; }
    Engine::Text& Name() const { return *nameText; }

private:
    Engine::Ref<Engine::Text> nameText;
    Engine::Ref<Engine::Image> image;
    Engine::Ref<Engine::Button> button;
    DESCRIBE(AvatarCategoryButton, (Engine::Component), nameText, image, button)
};

}
