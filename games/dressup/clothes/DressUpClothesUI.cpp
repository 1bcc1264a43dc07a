/*
 * Fills the wardrobe and lets the child drag a thing onto an avatar, or double-click to wear it.
 * When DressUpGame opens it, SpawnNewItemSet offers a new set in a new round and otherwise refills
 * just the used cell; pictures arrive later through ShowPicture. Pointer events go from OnSelect
 * through OnDrag to OnDrop, with _dragged marking the cell in hand. Apply raises ChangeClothes,
 * which DressUpClothesApplier carries out, and then ends the turn, which may open the wardrobe
 * again.
 */
#include "games/dressup/clothes/DressUpClothesUI.h"

#include "avatars/editor/AvatarConfigurator.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "core/collections/RandomExtension.h"
#include "engine/log/Log.h"
#include "engine/maths/Colours.h"
#include "engine/physics/Questions.h"
#include "games/dressup/DressUpGame.h"
#include "games/dressup/clothes/DressUpClothesApplier.h"
#include "games/dressup/show/DressUpAudio.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpClothesUI)

void DressUpClothesUI::OnCreated() {
    if (!dressUpReferencer) dressUpReferencer = World::Now().Find<DressUpReferencer>();
    // A quarter of the cells goes to each of the four lists in ChooseSet: 12 cells give 3 each.
    amountOfItemsToSpawn = dressUpPanelsAmount / 4;
    for (int i = 0; i < dressUpPanelsAmount; ++i) {
        auto& cell = Copy(dressUpClothesPanel, &*dressUpUIParent);
        cell.SetButtonAction({this, &DressUpClothesUI::OnDoubleClick}, {this, &DressUpClothesUI::OnSelect}, {this, &DressUpClothesUI::OnDrag},
                             {this, &DressUpClothesUI::OnDrop});
        cell.Clear();
        dressUpClothingItemPanels.push_back(cell);
    }
    HideClothesPickerPanel();
    dressUpGame->ShowClothesPickerPanel.Add({this, &DressUpClothesUI::SpawnNewItemSet});
    dressUpGame->NextQuestionChange.Add({this, &DressUpClothesUI::HideClothesPickerPanel});
    dressUpGame->ThemeChange.Add({this, &DressUpClothesUI::HideClothesPickerPanel});
    dressUpGame->RoundStart.Add({this, &DressUpClothesUI::ResetClothes});
}

void DressUpClothesUI::ResetClothes() {
    // Only the first round begins with default clothes; later ones go on with what is worn.
    if (!std::exchange(_wasReset, true)) DefaultClothes();
}

void DressUpClothesUI::HideClothesPickerPanel() {
    dressUpUIParent->SetActive(false);
    LetGo();
}

// What is offered

bool DressUpClothesUI::HasClothes() {
    auto catalogue = DressUpReferencer::GetAvatarItemCollection();
    // Filled by the first call that finds the collection; until then callers get false.
    if (allClothingItems.empty() && catalogue) allClothingItems = catalogue->BestDressedItems();
    return !allClothingItems.empty();
}

void DressUpClothesUI::SpawnNewItemSet() {
    // Nobody waits before an empty wardrobe.
    if (!HasClothes()) return dressUpGame->NextQuestion();
    // What was offered last is remembered before the set changes, so that the choice below can
    // avoid it.
    lastClothingItems = currentClothingItems;
    if (lastTrackedRound == Settings().currentRound) {
        ReplaceUIItem();
    } else {
        lastTrackedRound = Settings().currentRound;
        lastUsedPanel = nullptr;
        ChooseSet();
    }
    // An answer can come in after its round has ended; then the set is made but stays hidden.
    if (dressUpGame->CanDressUp()) dressUpUIParent->SetActive(true);
    ShowHint();
}

void DressUpClothesUI::Shuffle() {
    int count = int(allClothingItems.size());
    for (auto& item : allClothingItems) std::swap(item, allClothingItems[std::size_t(Random::Int(0, count))]);
    badItems.clear(), goodItems.clear(), bestItems.clear();
    // Sorted by the present theme: 0 to 3 is bad, 4 to 7 good, 8 to 10 best. What has no score for
    // it can still be drawn from allClothingItems.
    for (auto& item : allClothingItems) {
        auto* score = item->themeScoreDict.Find(Settings().currentTheme);
        if (!score) continue;
        if (*score < 0 || *score > 10) Log::Warning("ChooseList no valid score");
        else (*score <= 3 ? badItems : *score <= 7 ? goodItems : bestItems).push_back(item);
    }
}

void DressUpClothesUI::ChooseSet() {
    Shuffle();
    currentClothingItems.clear();
    itemChosenDict.clear();
    // The three kinds come first, so that a set mixes them; allClothingItems then fills up. With
    // 12 cells that is up to 3 of each kind and 3 more.
    for (auto* items : {&badItems, &goodItems, &bestItems, &allClothingItems}) ChooseFrom(*items);
    for (std::size_t i = 0; i < dressUpClothingItemPanels.size(); ++i) {
        auto& cell = *dressUpClothingItemPanels[i];
        if (i < currentClothingItems.size()) SetSepcificPanel(cell, currentClothingItems[i]);
        else cell.Clear();
    }
}

void DressUpClothesUI::ChooseFrom(const std::vector<Item>& items) {
    auto has = [](auto& list, auto& item) { return std::ranges::find(list, item) != list.end(); };
    int added = 0;
    for (auto& item : items) {
        if (added >= amountOfItemsToSpawn || int(currentClothingItems.size()) >= dressUpPanelsAmount) return;
        if (has(lastClothingItems, item) || has(currentClothingItems, item) || !has(DressUpPlayer::ItemCategories(), item->category)) continue;
        // Counted across all four lists, since only ChooseSet clears it: with 12 cells at most 3
        // things of one category.
        auto& ofCategory = itemChosenDict[item->category];
        if (ofCategory >= amountOfItemsToSpawn) continue;
        ++ofCategory, ++added;
        currentClothingItems.push_back(item);
    }
}

void DressUpClothesUI::ReplaceUIItem() {
    if (!lastUsedPanel) return;
    auto fits = [&](const Item& item) {
        // The same category keeps the mix; lastClothingItems still holds the used item, so that
        // one does not fit either.
        return item->category == _lastUsed->category && std::ranges::find(lastClothingItems, item) == lastClothingItems.end();
    };
    auto draw = [&] { return GamesFramework::Utils::RandomExtension::RandomItem(allClothingItems); };
    auto item = draw();
    // Drawing stops after as many tries as there are items, and the last draw is taken even if it
    // does not fit.
    for (std::size_t timesChecked = 1; !fits(item) && timesChecked < allClothingItems.size(); ++timesChecked) item = draw();
    std::erase(currentClothingItems, _lastUsed);
    currentClothingItems.push_back(item);
    SetSepcificPanel(*std::exchange(lastUsedPanel, nullptr), item);
}

std::string DressUpClothesUI::ReturnRandomColourHex(const std::vector<Colour>& colours) {
    return colours.empty() ? Avatar3D::AvatarConfigurator::DefaultColourHex : ToHex(GamesFramework::Utils::RandomExtension::RandomItem(colours));
}

void DressUpClothesUI::SetSepcificPanel(DressUpClothesPanel& cell, const Item& item) {
    // Clear raises Filling, so it must come before the number is captured below; a picture asked
    // for earlier then no longer matches.
    cell.Clear();
    cell.SetPrimarySecondaryColour(ReturnRandomColourHex(item->restrictedPrimaryColourPalette), ReturnRandomColourHex(item->restrictedSecondaryColourPalette));
    // Without a rig no picture can come, and the cell stays empty.
    auto rig = Avatar3D::AvatarThumbnailsRig::OfScene();
    if (!rig) return;
    Avatar3D::AvatarItemModelAndAsset wanted;
    wanted.asset = item;
    wanted.model.category = Avatar3D::NameOf(item->category);
    wanted.model.primary_colour_hex = cell.GetPrimaryColour();
    wanted.model.secondary_colour_hex = cell.GetSecondaryColour();
    rig->GetIsolatedItemThumbnail(wanted, {&cell, [this, &cell, item, filling = cell.Filling](AssetRef<Sprite> picture) {
                                               if (filling == cell.Filling) ShowPicture(cell, item, picture);
                                           }}, false);
}

void DressUpClothesUI::ShowPicture(DressUpClothesPanel& cell, const Item& item, const AssetRef<Sprite>& picture) {
    cell.SetClothingItemPanel(picture, item);
    if (auto* score = item->themeScoreDict.Find(Settings().currentTheme)) cell.ShowClothesScore(*score, showClothingItemScores);
}

// Who gets it

void DressUpClothesUI::LetGo() {
    _dragged = nullptr;
    dragableImage->Object().SetActive(false);
    AimAt({});
    ShowHint();
}

// Shown only while the wardrobe is open, nothing is in hand and nothing has been used yet.
void DressUpClothesUI::ShowHint() { hint->SetActive(dressUpUIParent->IsActive() && !_dragged && !_lastUsed); }

void DressUpClothesUI::AimAt(std::optional<int> player) {
    // Dragging calls this again and again, but only a change touches the avatars. An empty player
    // equals no index and so clears them all.
    if (player == _aimedAt) return;
    auto& characters = dressUpReferencer->GetCharacters();
    for (auto& [index, character] : characters) character->SetAimedAt(index == player);
    _aimedAt = player;
}

void DressUpClothesUI::OnSelect(DressUpClothesPanel& cell, PointerEvent& event) {
    // A second finger is ignored while something is in hand, and so is a cell whose picture has
    // not come.
    if (_dragged || !cell.GetAvatarItemAsset() || !event.CanPress() || !MayPlay()) return;
    DressUpAudio::Play("Select");
    _dragged = &cell;
    _pointer = event.pointer;
    dragableImage->SetSprite(cell.Picture());
    dragableImage->Object().SetActive(true);
    ShowHint();
    OnDrag(cell, event);
}

void DressUpClothesUI::OnDrag(DressUpClothesPanel& cell, PointerEvent& event) {
    if (!IsDragging(cell, event)) return;
    dragableImage->Object().SetPosition({event.position, 0});
    AimAt(PlayerAt(event.position));
}

std::optional<int> DressUpClothesUI::PlayerAt(Vec2 pixel) const {
    auto camera = Camera::Main();
    // Over the wardrobe nobody is hit, even if an avatar stands behind it.
    if (!camera || Rectangle::Of(*dressUpUIParent)->ContainsScreenPoint(pixel)) return {};
    auto ray = camera->RayThrough(pixel);
    auto hit = Solid::Ray(ray.from, ray.along, camera->farthest);
    if (!hit) return {};
    // The comparison is with the avatar's own object; a hit on a child of it finds nobody.
    for (auto& [index, player] : dressUpReferencer->GetCharacters())
        if (&player->Object() == &hit->Object()) return index;
    return {};
}

void DressUpClothesUI::OnDrop(DressUpClothesPanel& cell, PointerEvent& event) {
    if (!IsDragging(cell, event)) return;
    // Comes first, so that picture and aim vanish even when the drop meets nobody.
    LetGo();
    auto player = MayPlay() ? PlayerAt(event.position) : std::nullopt;
    if (!player) return;
    DressUpAudio::Play("Drop");
    Apply(cell, *player);
}

void DressUpClothesUI::OnDoubleClick(DressUpClothesPanel& cell, PointerEvent&) {
    if (!cell.GetAvatarItemAsset() || !MayPlay()) return;
    DressUpAudio::Play("Select");
    LetGo();
    for (auto& [index, player] : dressUpReferencer->GetCharacters())
        if (player->IsMine()) return Apply(cell, index);
}

void DressUpClothesUI::Apply(DressUpClothesPanel& cell, int playerIndex) {
    if (!dressUpGame->CanDressUp()) return;
    auto item = cell.GetAvatarItemAsset();
    // Noted before EndTurn, which can open the wardrobe again within the same call and have
    // ReplaceUIItem read both.
    lastUsedPanel = cell;
    _lastUsed = item;
    ChangeClothes(item->name, Avatar3D::NameOf(item->category), DressUpClothesApplier::ScoreOf(*item, Settings().currentTheme), playerIndex,
                  cell.GetPrimaryColour(), cell.GetSecondaryColour());
    dressUpGame->EndTurn();
}

// A bot neither spends a turn nor uses up a cell, so this goes round Apply. An item whose category
// does not count is dropped by the applier.
void DressUpClothesUI::BotFunction(int playerIndex) {
    if (!HasClothes()) return;
    auto item = GamesFramework::Utils::RandomExtension::RandomItem(allClothingItems);
    ChangeClothes(item->name, Avatar3D::NameOf(item->category), DressUpClothesApplier::ScoreOf(*item, Settings().currentTheme), playerIndex,
                  ReturnRandomColourHex(item->restrictedPrimaryColourPalette), ReturnRandomColourHex(item->restrictedSecondaryColourPalette));
}

}
