#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "core/ui/lists/PickerWheel.h"
#include "engine/animation/Animate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Avatar3D {

class AvatarEditor;

struct AvatarCategoryTab {
    AvatarItemCategory category = AvatarItemCategory::Skin;
    Engine::AssetRef<Engine::Sprite> sprite;
    DESCRIBE(AvatarCategoryTab, (), category, sprite)
};

/// The wheel of tabs: one for each category that has something to offer.
class AvatarCategoryPicker : public Engine::Component {
public:
    /// In this order. Those that have no tab are passed over.
    void SetCategories(const std::vector<std::string>& categoryNames);
    int Count() const { return int(_tabs.size()); }
    void SelectItemAtIndex(int index);
    /// False when there is no such tab.
    bool TryToSelectItemWithCategory(AvatarItemCategory category);
    /// A tab has come to rest in the middle: it opens after a moment.
    void OnSelected(const Engine::Ref<Engine::SceneObject>& element);
    /// The farther from the middle, the smaller and fainter tabs are.
    void OnScroll(Engine::Vec2);
    /// Which one is open now.
    Engine::Event<Engine::Ref<Engine::SceneObject>> onOpened;

private:
    void Highlight(std::size_t index);

    Engine::Ref<AvatarEditor> avatarEditor;
    /// A button with an Image "Icon" and a Text "Label".
    Engine::Ref<Engine::SceneObject> itemObject, itemParent;
    std::vector<AvatarCategoryTab> avatarCategoryTabs;
    Engine::Ref<ListViews::PickerWheel> pickerScroll;
    /// As far from the middle icons are smallest and faintest.
    float minDistance = 260, minAlpha = 0.7f, minSize = 48, maxSize = 56;

    struct Tab {
        AvatarItemCategory category;
        Engine::Ref<Engine::SceneObject> object;
        Engine::Ref<Engine::Image> icon;
        Engine::Ref<Engine::Text> label;
    };
    std::vector<Tab> _tabs;
    Engine::Animation _selectionDelay;
    DESCRIBE(AvatarCategoryPicker, (Engine::Component), avatarEditor, itemObject, itemParent, avatarCategoryTabs, pickerScroll,
             minDistance, minAlpha, minSize, maxSize, onOpened, OnSelected, OnScroll)
};

}
