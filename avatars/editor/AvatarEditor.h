#pragma once
#include "avatars/editor/AvatarEditor_Singleton.h"
#include "avatars/editor/AvatarSaver.h"
#include "avatars/portraits/AvatarRig.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"

namespace Kelvex::ListViews::Grids { class BasicGridAdapter; }

namespace Kelvex::Avatar3D {

using ListViews::Grids::BasicGridAdapter;

class AvatarCategoryPicker;
class AvatarCategoryTabHolder;
class AvatarColourPicker;
class AvatarEditor_AnimationSelector;
class AvatarEditor_UIController;

enum class ColourPrecedence;

enum class AvatarEditorMode { Wardrobe, Shop };
DESCRIBE_ENUM(AvatarEditorMode, Wardrobe, Shop)

/// What stands beside the avatar.
enum class MiddleAreaLayout { ItemAndColour_OneColour, ItemOnly, ColourOnly, ItemAndColour_TwoColours };

/// The page on which learners dress their avatar. In the wardrobe each change is kept at once; in the shop they try
/// things on. While a gift is chosen it shows the friend's avatar and keeps nothing.
class AvatarEditor : public Engine::Component {
public:
    using Item = AvatarItemModelAndAsset;
    using Items = std::vector<Item>;
    /// Entries of the grid that are no things to wear.
    static constexpr const char *ShopButton = "ShopButton", *WardrobeButton = "WardrobeButton", *QuitButton = "QuitButton";

    void SetupWithGifting();
    void SetupWithoutGifting();
    /// Fetches what can be worn and bought again, after a gift was opened.
    void RefreshItems(Engine::Callback<> onComplete);
    void SetCategory(AvatarItemCategory category);
    /// Opens a tab; the open one only when it is to be filled anew.
    void SelectCategoryButton(const AvatarCategoryTabHolder& tab, bool shouldSave, bool refreshed);
    void SelectItemButton(const Item& item, bool shouldSave, bool snapToCurrentColour);
    void WearItem(Item item, bool shouldSave, bool snapToCurrentColour);
    void SetColour(Engine::Colour colour, ColourPrecedence precedence);
    void SwitchAvatarEditorMode();
    /// Who taps twice means to press once, though by then the cell holds another thing.
    bool IsSecondTap() const;
    void OnQuitPressed();

    // After a purchase or a sale
    void MatchAndSaveAvatarModel(const AvatarModel& modelToCopy);
    void AddItemToWardrobe(const Item& item) { _wardrobeItems.push_back(item); }
    void RemoveItemItemFromWardrobe(const Item& soldItem);
    void TransactionRefresh(bool itemSold);

    /// The avatar wearing an item; for its cell.
    void GetItemThumbnail(const Item& item, AvatarThumbnailsRig::OnPicture onComplete, const Engine::Ref<Component>& cell);
    void ForceRestartThumbnailGeneration();
    /// For trials: the next save is refused as one of an old version.
    void TestWrongLastVersion();

    AvatarEditorMode CurrentAvatarEditorMode() const { return _mode; }
    const std::string& SelectedCategory() const { return _selectedCategory; }
    bool IsSelected(const Item& item) const;
    const std::optional<AvatarModel>& Model() const { return _model; }
    /// What is tried on in the shop.
    const std::optional<AvatarModel>& PreviewModel() const { return _previewModel; }
    Engine::Ref<AvatarVisualiser> Visualiser() const;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    /// The avatar to be dressed, and then all else: the learner's own, or the recipient's of a gift.
    Engine::Routine Fetch(std::optional<int> recipient);
    void LoadItems(std::optional<int> recipient, Engine::Callback<> then);
    void OnModelReceived(const AvatarModelAndVersion& received);
    void Setup_Core(bool refreshed);
    Engine::Routine SelectFirstTab(bool refreshed);
    void SetItems(bool shouldSave, bool snapToCurrentColour);
    void Sort(Items& items) const;
    const Item* CorrespondingItem(const AvatarFeature& feature) const;
    /// What is shown now, with that item put on. Who has worn nothing there sees it in its own colours; else the shop keeps
    /// those that the learner likes.
    AvatarModel With(const Item& item) const;
    bool IsHiddenByOutfit(const Item& item) const;
    void SetupMiddleArea(MiddleAreaLayout layout, bool colourPickersAvailable);
    void SetSelectedItem(const Item& item);
    void Show(const AvatarModel& model, const AvatarItemAsset* newAsset = nullptr);
    void Save();
    void OnError(int code, const std::string& message, const std::string& detail);
    const AvatarDefaultColours* DefaultColours() const;
    std::vector<std::string> CategoriesOf(const Items& items) const;

    Engine::Ref<AvatarCategoryPicker> avatarCategoryPicker;
    Engine::Ref<BasicGridAdapter> basicGridAdapter;
    Engine::Ref<AvatarColourPicker> sideColourPicker_Primary, sideColourPicker_Secondary, bigColourPicker;
    Engine::Ref<AvatarEditor_AnimationSelector> avatarAnimationSelector;
    Engine::Ref<AvatarEditor_UIController> avatarEditorUIController;
    /// Nothing can be pressed while it is there.
    Engine::Ref<Engine::SceneObject> clickBlocker;
    Engine::Ref<Engine::SceneObject> onboardingPopup, itemsArea, blackOverlay;
    bool updateThumbnailsOnColourChange = false;

    AvatarEditorMode _mode = AvatarEditorMode::Wardrobe;
    /// When shop and wardrobe changed places, in seconds of real time.
    double _changedAt = -1;
    std::string _selectedCategory;
    std::optional<Item> _selectedItem;
    std::optional<AvatarModel> _model, _previewModel;
    Items _wardrobeItems, _shopItems, _itemsList;
    DESCRIBE(AvatarEditor, (Engine::Component), avatarCategoryPicker, basicGridAdapter, sideColourPicker_Primary,
             sideColourPicker_Secondary, bigColourPicker, avatarAnimationSelector, avatarEditorUIController, clickBlocker,
             onboardingPopup, itemsArea, blackOverlay, updateThumbnailsOnColourChange, SwitchAvatarEditorMode, OnQuitPressed)
};

}
