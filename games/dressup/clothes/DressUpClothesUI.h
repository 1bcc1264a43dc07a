#pragma once
#include "games/dressup/DressUpReferencer.h"
#include "games/dressup/clothes/DressUpClothesPanel.h"

namespace Kelvex::Games::DressUp {

class DressUpGame;

/// The wardrobe: it offers bad, good and very good things for the theme, two of each kind. What is used is replaced; a new
/// round brings all new things.
class DressUpClothesUI : public Component {
public:
    /// The thing's name, its category's, its score, whom it is for, and its two colours.
    Event<const std::string&, const std::string&, int, int, const std::string&, const std::string&> ChangeClothes;
    Event<> DefaultClothes;

    void SpawnNewItemSet();
    void HideClothesPickerPanel();
    /// Once, as the first round begins.
    void ResetClothes();
    /// Puts anything on that player.
    void BotFunction(int playerIndex);
    static std::string ReturnRandomColourHex(const std::vector<Colour>& colours);

    const std::vector<Item>& CurrentClothingItems() const { return currentClothingItems; }

    void OnCreated() override;

private:
    void OnSelect(DressUpClothesPanel& cell, PointerEvent& event);
    void OnDrag(DressUpClothesPanel& cell, PointerEvent& event);
    void OnDrop(DressUpClothesPanel& cell, PointerEvent& event);
    void OnDoubleClick(DressUpClothesPanel& cell, PointerEvent& event);
    /// Nothing is dragged any more.
    void LetGo();
    /// How to dress somebody, until the child has done so.
    void ShowHint();
    bool IsDragging(const DressUpClothesPanel& cell, const PointerEvent& event) const { return _dragged == &cell && _pointer == event.pointer; }
    /// Who is behind that pixel; nobody behind the wardrobe itself.
    std::optional<int> PlayerAt(Vec2 pixel) const;
    void AimAt(std::optional<int> player);
    void Apply(DressUpClothesPanel& cell, int playerIndex);

    /// The catalogue may come late.
    bool HasClothes();
    void Shuffle();
    void ChooseSet();
    /// Adds up to so many of them as fit.
    void ChooseFrom(const std::vector<Item>& items);
    void ReplaceUIItem();
    void SetSepcificPanel(DressUpClothesPanel& cell, const Item& item);
    void ShowPicture(DressUpClothesPanel& cell, const Item& item, const AssetRef<Sprite>& picture);
    DressUpSettingsSO& Settings() const { return dressUpReferencer->GetDressUpSettingsSO(); }

    Ref<DressUpGame> dressUpGame;
    Ref<DressUpReferencer> dressUpReferencer;
    int dressUpPanelsAmount = 8;
    Ref<DressUpClothesPanel> dressUpClothesPanel;
    Ref<SceneObject> dressUpUIParent;
    /// Follows the finger, on an object of its own.
    Ref<Image> dragableImage;
    Ref<SceneObject> hint;
    bool showClothingItemScores = false;

    std::vector<Ref<DressUpClothesPanel>> dressUpClothingItemPanels;
    std::vector<Item> allClothingItems, lastClothingItems, currentClothingItems, badItems, goodItems, bestItems;
    /// Of each band and of each category.
    int amountOfItemsToSpawn = 2;
    int lastTrackedRound = 0;
    std::map<AvatarItemCategory, int> itemChosenDict;
    Ref<DressUpClothesPanel> lastUsedPanel;
    /// The thing in the cell that was used last.
    Item _lastUsed;

    DressUpClothesPanel* _dragged = nullptr;
    int _pointer = 0;
    std::optional<int> _aimedAt;
    bool _wasReset = false;
    DESCRIBE(DressUpClothesUI, (Component), dressUpGame, dressUpReferencer, dressUpPanelsAmount, dressUpClothesPanel, dressUpUIParent, dragableImage,
             hint, showClothingItemScores)
};

}
