/*
 * Runs the avatar editor from fetching its data to wearing, colouring and saving items. Fetch
 * waits for the catalogue, gets the avatar, then the wardrobe and shop lists, and OnModelReceived
 * settles which model to start from. From there Setup_Core fills the tabs, a tab fills the grid
 * through SetItems, and a chosen item goes through SelectItemButton to WearItem. The model being
 * worn is kept in _model and what is tried on in the shop in _previewModel, so the shop's try-ons
 * can be dropped without a trace. When a gift is being chosen, the model is the friend's and isn't
 * saved.
 */
#include "avatars/editor/AvatarEditor.h"

#include <algorithm>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/editor/AvatarCategoryPicker.h"
#include "avatars/editor/AvatarColourPicker.h"
#include "avatars/editor/AvatarEditorControls.h"
#include "avatars/editor/AvatarItemButton.h"
#include "avatars/editor/AvatarShop.h"
#include "avatars/editor/BasicGridAdapter.h"
#include "avatars/gifts/GiftingManager.h"
#include "core/effects/FadeController.h"
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "engine/maths/Colours.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "online/config/GlobalConfiguration.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"
#include "online/web/WebTransitioner.h"

namespace Kelvex::Avatar3D {

using namespace Engine;
using AvatarConfigurator::DefaultColourHex;
using ::Common::User;
using Gifting::GiftingManager;
using Category = AvatarItemCategory;

namespace {

/// In the order of the tabs, each with what stands beside the avatar.
const std::pair<const char*, MiddleAreaLayout> categories[] = {
    {"Skin", MiddleAreaLayout::ColourOnly},
    {"SkinDetails", MiddleAreaLayout::ItemOnly},
    {"Nose", MiddleAreaLayout::ItemOnly},
    {"Eyes", MiddleAreaLayout::ItemAndColour_OneColour},
    {"Hair", MiddleAreaLayout::ItemAndColour_OneColour},
    {"Ears", MiddleAreaLayout::ItemOnly},
    {"Mouth", MiddleAreaLayout::ItemAndColour_OneColour},
    {"Eyebrows", MiddleAreaLayout::ItemAndColour_OneColour},
    {"Eyewear", MiddleAreaLayout::ItemAndColour_OneColour},
    {"Earwear", MiddleAreaLayout::ItemAndColour_OneColour},
    {"Headwear", MiddleAreaLayout::ItemAndColour_TwoColours},
    {"Tops", MiddleAreaLayout::ItemAndColour_TwoColours},
    {"Bottoms", MiddleAreaLayout::ItemAndColour_TwoColours},
    {"Feet", MiddleAreaLayout::ItemAndColour_TwoColours},
    {"Outfits", MiddleAreaLayout::ItemAndColour_TwoColours},
    {"Wheelchair", MiddleAreaLayout::ItemAndColour_TwoColours}};

// A category outside the table gets items with one colour.
MiddleAreaLayout LayoutOf(const std::string& category) {
    for (auto& [name, layout] : categories)
        if (name == category) return layout;
    return MiddleAreaLayout::ItemAndColour_OneColour;
}

// An entry with a code but no asset: a way to another place, not something to wear.
// SelectItemButton, WearItem and GetItemThumbnail turn back on the missing asset.
AvatarEditor::Item Special(const char* code) {
    AvatarEditor::Item entry;
    entry.model.code = code;
    return entry;
}

/// The choice of wearing nothing there.
AvatarEditor::Item NoItem(const AssetRef<AvatarItemAsset>& asset) {
    // Code and category come from the asset, so that this entry is matched, selected and worn like
    // an owned item. These entries share one id, and the code tells them apart.
    AvatarEditor::Item entry{{}, asset};
    entry.model.id = std::numeric_limits<int>::min();
    entry.model.code = asset->name;
    entry.model.category = AvatarHelperMethods::ConvertAvatarItemCategory(asset->category);
    return entry;
}

// A colour outside the palette gives -1 and so sorts before those inside it.
int PlaceIn(const AvatarColourPalette& palette, const std::string& hex) {
    for (std::size_t i = 0; i < palette.colors.size(); ++i)
        if (ToHex(palette.colors[i]) == hex) return int(i);
    return -1;
}

// Gives a reference into the model, with room for two colours at least, so callers may index 0 and
// 1 without a check. Colours already there stay; a missing one becomes white. An unknown category
// is added with a placeholder code that the caller may overwrite.
AvatarFeature& FeatureOf(AvatarModel& model, const std::string& category) {
    if (!model.features) model.features.emplace();
    if (auto* known = model.features->Find(category)) {
        known->colours.resize(std::max<std::size_t>(2, known->colours.size()), DefaultColourHex);
        return *known;
    }
    return (*model.features)[category] = {"temp", {DefaultColourHex, DefaultColourHex}};
}

}

void AvatarEditor::OnCreated() {
    // SetupMiddleArea and WearItem use these pickers without asking whether they are ready, so
    // their buttons are made before anything is fetched.
    for (auto& picker : {sideColourPicker_Primary, sideColourPicker_Secondary, bigColourPicker}) picker->Setup();
}

// Null as long as there is no page or no rig, which callers have to check.
Ref<AvatarVisualiser> AvatarEditor::Visualiser() const {
    auto page = AvatarEditor_Singleton::Instance();
    return page && page->avatarRig ? page->avatarRig->Visualiser() : nullptr;
}

// Fetching

void AvatarEditor::SetupWithoutGifting() {
    // Also the saver's answer to a refused save: everything is then fetched anew.
    if (User::Current()) StartRoutine(*this, Fetch({}));
}

// A gift opens the shop at the outfits and loads the friend's avatar and wardrobe in place of the
// learner's. Mode and category are set before the fetch, because Setup_Core reads them once the
// answers are in.
void AvatarEditor::SetupWithGifting() {
    auto& gift = GiftingManager::Context();
    if (!gift) return;
    _mode = AvatarEditorMode::Shop;
    _selectedCategory = "Outfits";
    StartRoutine(*this, Fetch(gift->friendship.friend_id));
}

// Without a recipient the learner's own avatar is fetched.
Routine AvatarEditor::Fetch(std::optional<int> recipient) {
    using ::Synchronisation::WebAPI;
    // Nothing can be done without the catalogue.
    auto catalogue = AvatarAssetBundleLoader::Instance();
    // An earlier failure gets one more try. Failed is read again after the wait, since the retry
    // may fail too.
    if (catalogue->Failed) catalogue->RetryLoad();
    co_await Until([&] { return !catalogue->IsLoading; });
    if (catalogue->Failed) {
        OnError(0, "There is no catalogue", "");
        co_return;
    }
    EditorPage().itemsCollection = catalogue->Collection;
    // The answer is copied into the inner callback, because it is needed after the item lists have
    // come, when the reference may no longer be valid.
    Callback<const AvatarModelAndVersion&> received{this, [this, recipient](const AvatarModelAndVersion& answer) {
        LoadItems(recipient, {this, [this, answer] { OnModelReceived(answer); }});
    }};
    Callback<int, const std::string&, const std::string&> failed{this, &AvatarEditor::OnError};
    recipient ? WebAPI::Get3DAvatar(*recipient, received, failed) : WebAPI::Get3DAvatar(received, failed);
}

void AvatarEditor::RefreshItems(Callback<> onComplete) { LoadItems({}, onComplete); }

// Loads the wardrobe, then the shop, and calls then once both are in. If either request fails or
// brings an empty list, the error goes to OnError and then isn't called. The recipient matters to
// the wardrobe request alone.
void AvatarEditor::LoadItems(std::optional<int> recipient, Callback<> then) {
    Callback<int, const std::string&, const std::string&> failed{this, &AvatarEditor::OnError};
    auto isEmpty = [this](const Items& items) {
        if (items.empty()) OnError(10, "Custom error: no items returned", "");
        return items.empty();
    };
    EditorPage().avatarWardrobeManager->GetItems(
        {this, [this, then, failed, isEmpty](const Items& owned) {
             // Checked before the choices of wearing nothing are added, as these would make an
             // empty wardrobe look filled.
             if (isEmpty(owned)) return;
             _wardrobeItems = owned;
             for (auto& asset : EditorPage().itemsCollection->GetNoItemAssets())
                 _wardrobeItems.push_back(NoItem(asset));
             EditorPage().avatarShop->GetItems({this, [this, then, isEmpty](const Items& sold) {
                                       if (isEmpty(sold)) return;
                                       _shopItems = sold;
                                       then();
                                   }},
                                  failed);
         }},
        failed, recipient);
}

void AvatarEditor::OnModelReceived(const AvatarModelAndVersion& received) {
    auto& catalogue = EditorPage().itemsCollection;
    // The rig gets its catalogue and is set up first, because the default colours for the
    // validation below are read through its visualiser.
    EditorPage().avatarRig->SetCollection(catalogue);
    EditorPage().avatarRig->Setup();
    auto& gift = GiftingManager::Context();
    auto user = User::Current();
    bool isNew = !received.avatar_data || !received.avatar_data->features || received.avatar_data->features->empty();
    auto& saver = AvatarSaver::Now();
    // Unsaved changes are the learner's own, so they are left out when the avatar is a friend's.
    // Otherwise they win over what was received, and a random preset steps in only where there is
    // neither.
    auto unsaved = gift ? std::nullopt : saver.Unsaved();
    auto model = unsaved ? unsaved : received.avatar_data;
    if (isNew && !unsaved)
        model = AvatarDefaultModels::ReturnRandomAvatarModelPreset(gift ? gift->friendship.friend_id : user ? user->Id : 0);
    _previewModel.reset();
    // Validation comes before Completed, which so works on a model that has its features and an
    // outfit entry.
    _model = AvatarConfigurator::ValidateAvatarModel(model.value_or(AvatarModel()), *catalogue, DefaultColours());
    if (auto avatar = Visualiser()) _model = avatar->Completed(*_model);
    if (!gift) {
        // It goes on counting by itself.
        if (!unsaved) saver.LastCurrentUserAvatarVersion = received.version;
        saver.onRefused = {this, &AvatarEditor::SetupWithoutGifting};
        // Shown up to version 0: a received version of 0 opens it, 1 hides it.
        if (onboardingPopup) onboardingPopup->SetActive(received.version <= 0);
        // A preset is saved at once, so that a new learner has a stored avatar without touching
        // anything.
        if (isNew && !unsaved) Save();
    }
    if (avatarAnimationSelector) avatarAnimationSelector->Setup();
    // A category chosen before, as after a refetch, is opened again instead of the first tab.
    Setup_Core(bool(gift) || !_selectedCategory.empty());
    if (auto fader = FadeController::Instance()) fader->Fade(0.3f, 1, 0.5f, 0);
    EditorPage().avatarShop->GetCurrentCoins();
}

// A 401, the web's answer to someone not signed in, leads to the city page. Other codes, among
// them the editor's own 0 and 10, show the error screen, whose button covers the view and leaves
// the editor.
void AvatarEditor::OnError(int code, const std::string& message, const std::string& detail) {
    using ::Common::Components::HumanReadableErrorScreen;
    if (code == 401)
        return GamesFramework::Manager::WebTransitioner::TransitionToWeb(
            GamesFramework::App::GlobalConfiguration::Now().CityPageUrl(), true);
    HumanReadableErrorScreen::DisplayErrorScreen(
        message + " " + detail, ScriptLocalization::Errors::AvatarEditor_OnError_Message(),
        ScriptLocalization::Buttons::Okay(), {this, [this] {
                                                  if (blackOverlay) blackOverlay->SetActive(true);
                                                  OnQuitPressed();
                                              }},
        false);
}

void AvatarEditor::OnQuitPressed() { Scenes::Load("vovez"); }

void AvatarEditor::OnDestroyed() {
    // The saver is shared and would otherwise call an editor that is gone. A handler that someone
    // else has put there since is left alone.
    if (AvatarSaver::Now().onRefused == Callback<>(this, &AvatarEditor::SetupWithoutGifting)) AvatarSaver::Now().onRefused = {};
}

// Tabs

std::vector<std::string> AvatarEditor::CategoriesOf(const Items& items) const {
    // Follows the order of the table, not that of the items, and leaves out categories without any
    // item.
    std::vector<std::string> found;
    for (auto& [name, layout] : categories)
        if (!AvatarItemsCollection::GetItemsFromCategory(name, items).empty()) found.push_back(name);
    return found;
}

// Fills the tabs for the present mode and shows the worn model. With refreshed set, the selected
// category is opened again if it still has a tab.
void AvatarEditor::Setup_Core(bool refreshed) {
    bool isShop = _mode == AvatarEditorMode::Shop;
    if (avatarEditorUIController) avatarEditorUIController->ChangeUI(isShop);
    avatarCategoryPicker->SetCategories(CategoriesOf(isShop ? _shopItems : _wardrobeItems));
    // Something that the learner has just been given and wants to try on.
    constexpr const char* reward = "LearnerRewardCode";
    if (auto& kept = Preferences::Now(); kept.Has(reward)) {
        auto asset = EditorPage().itemsCollection->GetItem(kept.GetText(reward));
        // Deleted before the asset is looked at, so a reward opens its tab once, even if the
        // catalogue doesn't know the code.
        kept.Delete(reward);
        if (asset) _selectedCategory = NameOf(asset->category), refreshed = true;
    }
    Show(*_model);
    StartRoutine(*this, SelectFirstTab(refreshed));
}

// Selects a frame after the tabs were set. Tries the wanted category, then the skin, then whatever
// tab comes first, since the shop or wardrobe may have no tab for the others.
Routine AvatarEditor::SelectFirstTab(bool refreshed) {
    co_await NextFrame();
    auto wanted = CategoryNamed(_selectedCategory);
    if (refreshed && wanted && avatarCategoryPicker->TryToSelectItemWithCategory(*wanted)) co_return;
    if (!avatarCategoryPicker->TryToSelectItemWithCategory(Category::Skin)) avatarCategoryPicker->SelectItemAtIndex(0);
}

void AvatarEditor::SetCategory(Category category) {
    // Set before the routine starts, as SelectFirstTab reads it from here one frame later.
    _selectedCategory = NameOf(category);
    StartRoutine(*this, SelectFirstTab(true));
}

// A second press on the open tab does nothing unless refreshed is set. Changing tabs drops what
// was tried on in the shop.
void AvatarEditor::SelectCategoryButton(const AvatarCategoryTabHolder& tab, bool shouldSave, bool refreshed) {
    auto category = tab.categoryTab.category;
    auto name = NameOf(category);
    if (!_model || (name == _selectedCategory && !refreshed)) return;
    _previewModel.reset();
    _selectedCategory = name;
    // Makes sure that the entry exists with two colours before SetItems looks up the worn item,
    // because CorrespondingItem reads both.
    FeatureOf(*_model, name);
    SetItems(shouldSave, true);
    auto& rig = *EditorPage().avatarRig;
    rig.ResetAvatarRotation();
    using enum AvatarItemCategory;
    bool showsBody = category == Skin || category == Tops || category == Bottoms || category == Feet || category == Outfits ||
                     category == Wheelchair;
    showsBody ? rig.FocusOnBody() : rig.FocusOnFace();
}

// The grid

void AvatarEditor::SetItems(bool shouldSave, bool snapToCurrentColour) {
    // Builds the grid for the open tab and selects what is worn there. The list is a copy, so
    // later changes to the wardrobe or shop lists appear only after another call.
    bool isShop = _mode == AvatarEditorMode::Shop;
    _itemsList = AvatarItemsCollection::GetItemsFromCategory(_selectedCategory, isShop ? _shopItems : _wardrobeItems);
    Sort(_itemsList);
    // Only wearing nothing is no choice.
    bool hasThings = std::any_of(_itemsList.begin(), _itemsList.end(), [](auto& item) { return !item.asset->NoItemAsset(); });
    if (!hasThings) _itemsList.clear();
    // Goes in after sorting, because Sort reads each item's asset and these entries have none.
    // While a gift is chosen the way out takes the place of the way to the wardrobe.
    if (isShop) _itemsList.insert(_itemsList.begin(), Special(GiftingManager::HasGiftingContext() ? QuitButton : WardrobeButton));
    else if (AvatarHelperMethods::IsClothingCategory(_selectedCategory)) _itemsList.insert(_itemsList.begin(), Special(ShopButton));

    auto* feature = _model->features->Find(_selectedCategory);
    auto* worn = feature ? CorrespondingItem(*feature) : nullptr;
    _selectedItem.reset();
    basicGridAdapter->SetItems(_itemsList);
    basicGridAdapter->ScrollTo(0);
    if (clickBlocker) clickBlocker->SetActive(false);
    if (worn && !IsHiddenByOutfit(*worn)) {
        auto item = *worn;
        // It is in sight, and so is the way between shop and wardrobe where there is room for both.
        int place = int(worn - _itemsList.data());
        // With ItemAt giving 8, an item at place 7 leaves the grid at the top, while one at place
        // 8 is scrolled to.
        if (place >= basicGridAdapter->ItemAt(0.95f)) basicGridAdapter->ScrollTo(place);
        return SelectItemButton(item, shouldSave, snapToCurrentColour);
    }
    // Nothing is selected here, so there is nothing to colour and the side pickers stay away. Skin
    // is the exception, as it consists of colours alone.
    auto layout = LayoutOf(_selectedCategory);
    SetupMiddleArea(layout == MiddleAreaLayout::ColourOnly ? layout : MiddleAreaLayout::ItemOnly, false);
    EditorPage().avatarShop->ClearShopSelectionUI();
    Show(*_model);
}

// Entries without a look, such as wearing nothing, come first since false sorts before true. After
// that the shop goes by price and code, the wardrobe by code and then by the colours' places in
// the palette. Hair in the wardrobe goes by mesh size instead, largest first, and equal sizes keep
// their order.
void AvatarEditor::Sort(Items& items) const {
    auto* colours = DefaultColours();
    auto* palette = colours ? colours->PaletteOf(_selectedCategory) : nullptr;
    auto key = [&](const Item& item) {
        auto& model = item.model;
        bool isShop = _mode == AvatarEditorMode::Shop;
        bool byColour = palette && !isShop;
        return std::tuple(bool(item.asset->look), isShop ? model.price : 0, model.code,
                          byColour ? PlaceIn(*palette, model.primary_colour_hex) : 0,
                          byColour ? PlaceIn(*palette, model.secondary_colour_hex) : 0);
    };
    bool bySize = _selectedCategory == "Hair" && _mode == AvatarEditorMode::Wardrobe;
    std::stable_sort(items.begin(), items.end(), [&](auto& a, auto& b) {
        if (bySize && bool(a.asset->look) == bool(b.asset->look))
            return a.asset->meshSizeMultiplied > b.asset->meshSizeMultiplied;
        return key(a) < key(b);
    });
}

// The same code may be owned in several colours, so the wardrobe prefers the entry whose colours
// match too and falls back on the first with that code. The shop takes the first one. The pointer
// leads into _itemsList and holds until that list is changed. The feature must have two colours.
const AvatarEditor::Item* AvatarEditor::CorrespondingItem(const AvatarFeature& feature) const {
    const Item* sameCode = nullptr;
    for (auto& item : _itemsList) {
        if (!item.asset || item.asset->name != feature.code) continue;
        if (!sameCode) sameCode = &item;
        AvatarItemModel wanted = item.model;
        wanted.primary_colour_hex = feature.colours[0], wanted.secondary_colour_hex = feature.colours[1];
        if (_mode == AvatarEditorMode::Wardrobe && item.model.Equals(wanted)) return &item;
    }
    return sameCode;
}

// Selecting a worn item also wears it, and wearing it takes off an outfit that clashes. Without
// this check, merely opening the tab of a covered top would undress the outfit.
bool AvatarEditor::IsHiddenByOutfit(const Item& item) const {
    if (_mode == AvatarEditorMode::Shop || _selectedCategory == "Outfits") return false;
    auto* feature = _model->features->Find("Outfits");
    auto outfit = feature ? EditorPage().itemsCollection->GetItem(feature->code) : nullptr;
    return outfit && AvatarConfigurator::Clash(*outfit, *item.asset);
}

// A category without a palette shows no side pickers. The flag opens or blocks them, and the
// second one is open only in a layout with two colours.
void AvatarEditor::SetupMiddleArea(MiddleAreaLayout layout, bool colourPickersAvailable) {
    using enum MiddleAreaLayout;
    auto* colours = DefaultColours();
    auto* palette = colours ? colours->PaletteOf(_selectedCategory) : nullptr;
    bool one = layout == ItemAndColour_OneColour, two = layout == ItemAndColour_TwoColours;
    itemsArea->SetActive(layout != ColourOnly);
    bigColourPicker->Object().SetActive(layout == ColourOnly);
    sideColourPicker_Primary->Object().SetActive((one || two) && palette);
    sideColourPicker_Secondary->Object().SetActive(two && palette);
    if (layout == ColourOnly) return bigColourPicker->SetCategoryColours(palette);
    for (auto& picker : {sideColourPicker_Primary, sideColourPicker_Secondary}) {
        picker->SetCategoryColours(palette);
        picker->SetColourPickerAvailability(colourPickersAvailable && (two || (one && picker == sideColourPicker_Primary)));
    }
}

// Colours count as well as code and id, so that one of several differently coloured entries is
// marked and not all of them.
bool AvatarEditor::IsSelected(const Item& item) const {
    auto same = [](auto& a, auto& b) {
        return a.code == b.code && a.id == b.id && a.primary_colour_hex == b.primary_colour_hex &&
               a.secondary_colour_hex == b.secondary_colour_hex;
    };
    return _selectedItem && same(_selectedItem->model, item.model);
}

void AvatarEditor::SetSelectedItem(const Item& item) {
    // Kept before the cells are visited, because IsSelected compares each of them with it.
    _selectedItem = item;
    for (auto& cell : basicGridAdapter->Object().FindAllBelow<AvatarItemButton>())
        cell->SetHighlighted(cell->Item() && cell->Item()->asset && IsSelected(*cell->Item()));
}

void AvatarEditor::SelectItemButton(const Item& item, bool shouldSave, bool snapToCurrentColour) {
    if (!item.asset || !_model) return;
    auto& asset = *item.asset;
    // In the shop any real item may be coloured, in the wardrobe only one that allows it.
    bool colourable = (_mode == AvatarEditorMode::Shop || asset.CustomisableInWardrobe()) && !asset.NoItemAsset();
    auto layout = LayoutOf(NameOf(asset.category));
    // The table gives the most that a category offers, and the item may narrow it: a top with one
    // colour turns the two-colour layout into one. Skin keeps its layout whatever its item says.
    if (asset.category != Category::Skin && (!colourable || asset.assetColourCustomisation == AssetColourCustomisation::No_customisation))
        layout = MiddleAreaLayout::ItemOnly;
    else if (layout == MiddleAreaLayout::ItemAndColour_TwoColours && asset.assetColourCustomisation == AssetColourCustomisation::One_colour)
        layout = MiddleAreaLayout::ItemAndColour_OneColour;
    // The pickers get their palette first, because WearItem then looks for the matching colour
    // buttons in them.
    SetupMiddleArea(layout, true);
    WearItem(item, shouldSave, snapToCurrentColour);
}

// Dressing

AvatarModel AvatarEditor::With(const Item& item) const {
    // Builds the model that wearing the item would give, without changing the editor. In the shop
    // it starts from the preview, so things tried on in one tab add up.
    bool isShop = _mode == AvatarEditorMode::Shop;
    auto model = isShop && _previewModel ? *_previewModel : *_model;
    auto category = NameOf(item.asset->category);
    auto& feature = FeatureOf(model, category);
    auto* own = _model->features->Find(category);
    auto worn = own ? EditorPage().itemsCollection->GetItem(own->code) : nullptr;
    // In the shop an item takes over the colours already in its category, so trying another top
    // keeps a red one red if the palette allows. Its listed colours are used when nothing is worn
    // there. Once it is on, the codes are equal and colours picked since then stay. This has to be
    // read before the code is overwritten below.
    bool isNew = (!worn || worn->NoItemAsset()) && feature.code != item.asset->name;
    if (!isShop || isNew) AvatarConfigurator::SetModelAvatarItemColours(item, model);
    feature.code = item.asset->name;
    AvatarConfigurator::ValidateFeatureColours(item.asset.get(), feature, DefaultColours());
    return model;
}

// Takes the item by value, as its colours are rewritten on the way to the shop.
void AvatarEditor::WearItem(Item item, bool shouldSave, bool snapToCurrentColour) {
    if (!item.asset || !_model) return;
    auto& asset = *item.asset;
    // Done while the item still has its listed colours, which are the ones that the cells are
    // compared by.
    SetSelectedItem(item);
    auto category = NameOf(asset.category);
    bool isShop = _mode == AvatarEditorMode::Shop;
    // Has to be known before the models change below.
    bool wasWorn = (isShop && _previewModel ? *_previewModel : *_model).HasItem(item.model, false);
    auto target = With(item);
    auto& feature = FeatureOf(target, category);

    auto rule = asset.assetColourCustomisation;
    auto& model = item.model;
    // The shop is told the colours that are really worn. An item without colours gets empty ones,
    // and one with a single colour an empty second.
    if (rule != AssetColourCustomisation::CategoryDriven) {
        model.primary_colour_hex = rule == AssetColourCustomisation::No_customisation ? "" : feature.colours[0];
        model.secondary_colour_hex = rule == AssetColourCustomisation::Two_colour ? feature.colours[1] : "";
    }
    if (rule != AssetColourCustomisation::No_customisation)
        sideColourPicker_Primary->TryToSelectColourButtonWithMatchingHex(feature.colours[0], snapToCurrentColour);
    if (rule == AssetColourCustomisation::Two_colour)
        sideColourPicker_Secondary->TryToSelectColourButtonWithMatchingHex(feature.colours[1], snapToCurrentColour);
    bigColourPicker->TryToSelectColourButtonWithMatchingHex(feature.colours[0], true);

    // Settled in the target before it is shown or kept, so picture and stored model agree on the
    // outfit.
    AvatarConfigurator::AddressConflicts_AvatarModel(target, *EditorPage().itemsCollection, asset);
    Show(target, &asset);
    // Trying on in the shop changes the preview alone; wearing from the wardrobe changes the model
    // itself.
    if (isShop) {
        _previewModel = target;
    } else {
        _model = target;
        _previewModel.reset();
        if (shouldSave) Save();
    }
    EditorPage().avatarShop->SetCurrentItem(item, _mode, !wasWorn);
}

void AvatarEditor::SetColour(Colour colour, ColourPrecedence precedence) {
    if (!_model) return;
    auto hex = ToHex(colour);
    bool isShop = _mode == AvatarEditorMode::Shop;
    auto target = isShop && _previewModel ? *_previewModel : *_model;
    if (_selectedCategory == "Skin") {
        // Skin colour goes to the parts that share it, where the model has them. The worn model
        // gets it as well as the target, so it outlives a dropped preview in the shop.
        for (auto* model : {&target, &*_model})
            for (auto* part : {"Skin", "Ears", "Nose", "SkinDetails"})
                if (model->features->Find(part)) FeatureOf(*model, part).colours[0] = hex;
    } else {
        FeatureOf(target, _selectedCategory).colours[precedence == ColourPrecedence::PrimaryColour ? 0 : 1] = hex;
    }
    Show(target);
    if (isShop) {
        _previewModel = target;
        EditorPage().avatarShop->UpdateCurrentItemColours(hex, precedence, _mode);
    } else {
        _model = target;
        Save();
    }
    // The pictures show items on the avatar as it is now, so a new colour makes them out of date.
    if (updateThumbnailsOnColourChange) ForceRestartThumbnailGeneration();
}

void AvatarEditor::Show(const AvatarModel& model, const AvatarItemAsset* newAsset) {
    EditorPage().avatarRig->SetModelForCamera(model);
    if (auto avatar = Visualiser()) avatar->UpdateAvatarVisuals(model, newAsset);
}

// Null without a visualiser. Callers then treat the category as having no palette, and colours are
// left unchecked.
const AvatarDefaultColours* AvatarEditor::DefaultColours() const {
    auto avatar = Visualiser();
    return avatar ? avatar->DefaultColours() : nullptr;
}

void AvatarEditor::Save() {
    // While a gift is chosen the model is the friend's and must not be stored as the learner's.
    if (!GiftingManager::HasGiftingContext()) AvatarSaver::Now().Save(*_model);
}

bool AvatarEditor::IsSecondTap() const {
    constexpr double doubleTap = 0.4;
    // After a change at 10.0 seconds, presses before 10.4 are ignored.
    return Time::RealSeconds() < _changedAt + doubleTap;
}

void AvatarEditor::SwitchAvatarEditorMode() {
    if (IsSecondTap()) return;
    _changedAt = Time::RealSeconds();
    _mode = _mode == AvatarEditorMode::Shop ? AvatarEditorMode::Wardrobe : AvatarEditorMode::Shop;
    _previewModel.reset();
    Setup_Core(true);
}

// After a purchase or a sale

void AvatarEditor::MatchAndSaveAvatarModel(const AvatarModel& modelToCopy) {
    // Keeps and saves the model but doesn't draw it, and a preview stays as it is.
    _model = modelToCopy;
    Save();
}

void AvatarEditor::RemoveItemItemFromWardrobe(const Item& soldItem) {
    // Takes out each equal entry from the wardrobe list. The grid has its own copy and shows the
    // change after TransactionRefresh.
    std::erase_if(_wardrobeItems, [&](auto& owned) { return owned.model.Equals(soldItem.model); });
}

void AvatarEditor::TransactionRefresh(bool) {
    // The purchase leaves the shop's own list alone, so there is nothing to fill again.
    if (_mode == AvatarEditorMode::Shop) return;
    // With the last thing of its kind a tab goes too.
    if (int(CategoriesOf(_wardrobeItems).size()) == avatarCategoryPicker->Count()) SetItems(true, true);
    else Setup_Core(true);
}

// Pictures

void AvatarEditor::GetItemThumbnail(const Item& item, AvatarThumbnailsRig::OnPicture onComplete, const Ref<Component>& cell) {
    auto rig = EditorPage().thumbnailsRig;
    if (!_model || !item.asset || !rig) return;
    // The picture shows the item on the present avatar. The model is a copy, so taking off hair
    // and hats below doesn't touch what is worn.
    auto model = With(item);
    // Of hair and hats only the ends would be seen above a top.
    if (item.asset->category == Category::Tops)
        for (auto& nothing : EditorPage().itemsCollection->GetNoItemAssets())
            if (nothing->category == Category::Hair || nothing->category == Category::Headwear || nothing->category == Category::Earwear)
                FeatureOf(model, NameOf(nothing->category)).code = nothing->name;
    rig->GetThumbnail({std::move(model), item.asset->category, std::move(onComplete), cell, false, false, item.asset});
}

void AvatarEditor::ForceRestartThumbnailGeneration() {
    // Cleared before the cells ask again, or their new requests would be thrown away with the old
    // ones.
    if (auto& rig = EditorPage().thumbnailsRig) rig->ClearQueue();
    for (auto& cell : basicGridAdapter->Object().FindAllBelow<AvatarItemButton>()) cell->RequestThumbnailUpdate();
}

void AvatarEditor::TestWrongLastVersion() { AvatarSaver::Now().LastCurrentUserAvatarVersion = -1; }

REGISTER_TYPE(AvatarEditor)

}
