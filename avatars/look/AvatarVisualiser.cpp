/*
 * Turns an avatar model into things worn on a body. The model is completed and stored in _model,
 * ChooseLooks works out from it what each category in _shown should look like, and PutOn makes,
 * keeps or removes the copies accordingly. Only then are body and items coloured, since colours go
 * to the materials of the copies. _shown outlives each dressing: comparing the wanted look with
 * the one last put on is what spares unchanged items a new copy.
 */
#include "avatars/look/AvatarVisualiser.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/look/AvatarEyesRig.h"
#include "avatars/look/AvatarEyesSet.h"
#include "avatars/look/SpringBoneManager.h"
#include "core/collections/EnumUtil.h"
#include "engine/log/Log.h"
#include "engine/maths/Colours.h"

namespace Kelvex::Avatar3D {

using namespace Engine;
using namespace AvatarMaterialIndexes;
using Category = AvatarItemCategory;

void AvatarVisualiser::ValidateAndFullyLoadAvatarVisuals(const AvatarModel& desiredModel, const AvatarItemAsset* newAsset,
                                                         bool validateColours, Callback<> onReady) {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    // Without a catalogue the avatar stays as it is, and onReady is not called.
    if (!catalogue) return Log::Warning("There is no catalogue to dress an avatar from");
    UpdateAvatarVisuals(AvatarConfigurator::ValidateAvatarModel(desiredModel, *catalogue,
                                                                validateColours ? DefaultColours() : nullptr),
                        newAsset);
    if (!onReady) return;
    _telling.Stop();
    _telling = StartRoutine(*this, TellWhenReady(onReady));
}

Routine AvatarVisualiser::TellWhenReady(Callback<> onReady) {
    // The callback thus never runs inside the call that dresses the avatar, so callers can finish
    // their own work first.
    co_await NextFrame();
    co_await NextFrame();
    co_await EndOfFrame();
    onReady();
}

void AvatarVisualiser::UpdateAvatarVisuals(const AvatarModel& model, const AvatarItemAsset* newAsset) {
    // Completed fills in a copy; the caller's model keeps its gaps, while CurrentModel returns the
    // filled one.
    _model = Completed(model);
    // Must come before ChooseLooks, which reads whatever this leaves in _model.
    if (auto catalogue = AvatarAssetBundleLoader::Instance()->Collection; catalogue && newAsset)
        AvatarConfigurator::AddressConflicts_AvatarModel(_model, *catalogue, *newAsset);
    ChooseLooks();
    // Who is dressed while nobody looks has not found its sockets yet.
    if (auto sockets = Object().Find<MeshSockets>(); sockets && !Object().IsActiveInScene()) sockets->GenerateSocketMap();
    for (auto& [category, worn] : _shown) PutOn(category, worn);
    ThinBody();
    ColourBody();
    for (auto& [category, worn] : _shown) ColourItem(category, worn);
    // Comes after PutOn, so that copies made just now get the layer too.
    ApplyLayerToVisualiserAndChildren(AvatarConfigurator::DefaultAvatarLayer());
    SetBool(AvatarAnimatorIDs::Wheelchair, HasWheelchair());
}

// Adds only features that are absent; those present keep their code and colours. A default thing
// without a colour of its own takes the skin's: with a first skin colour of "AA8866", missing ears
// of that kind become "AA8866" as well. Without a skin colour it is "FFDDBF".
AvatarModel AvatarVisualiser::Completed(AvatarModel model) const {
    if (!model.features) model.features.emplace();
    auto* skin = model.features->Find("Skin");
    std::string skinColour = skin && !skin->colours.empty() ? skin->colours[0] : "FFDDBF";
    for (auto& asset : defaultAvatarAssets.defaultAssetsList) {
        auto name = NameOf(asset->category);
        if (model.features->Find(name)) continue;
        bool hasOwnColour = !asset->defaultColours.empty();
        std::string colour = hasOwnColour ? ToHex(asset->defaultColours[0]) : skinColour;
        (*model.features)[name] = {asset->name, {colour, AvatarConfigurator::DefaultColourHex}};
    }
    return model;
}

/// Finds out what is to be seen of each thing in the model.
void AvatarVisualiser::ChooseLooks() {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    // Entries are emptied but not removed, because PutOn still needs their instance and shown to
    // take off what is no longer wanted. If the method returns on the next line, everything comes
    // off.
    for (auto& [category, worn] : _shown) worn.asset = nullptr, worn.look = nullptr;
    if (!catalogue || !_model.features) return;
    std::vector<AssetRef<AvatarItemAsset>> assets;
    for (auto& [name, feature] : *_model.features) {
        auto asset = catalogue->GetItem(feature.code);
        if (auto category = CategoryNamed(name); !asset && category) {
            asset = defaultAvatarAssets.ReturnDefaultAvatarAsset(*category);
            // An unknown code is replaced in _model too, so that the model names what is really
            // worn.
            if (asset) feature.code = asset->name;
        }
        if (!asset) continue;
        bool sits = HasWheelchair() && asset->look_alternate &&
                    (asset->category == Category::Outfits || asset->category == Category::Bottoms);
        // Filed under the asset's own category, not under the feature's name; if two assets share
        // one, the later one counts.
        auto& worn = _shown[asset->category];
        worn.asset = asset;
        worn.look = sits ? asset->look_alternate : asset->look;
        assets.push_back(asset);
    }
    // Waits until every entry is filled, since each call is given the whole of _shown. Assets
    // without a look have no say here.
    for (auto& asset : AvatarHelperMethods::SortAssetsForConflictHandling(assets, true))
        if (asset->look && (asset->category == Category::Earwear || asset->category == Category::Headwear ||
                            asset->category == Category::Outfits))
            AvatarConfigurator::AddressConflicts_AvatarVisuals(_shown, *asset);
}

/// Hair makes room for hats; without any they sit lower.
bool AvatarVisualiser::IsHatClose() const {
    // A head without hair still has a hair asset, only one without a look; no hair entry at all
    // does not count as close. A hat with the Conflict_SmallHair bit keeps the normal socket.
    auto *hair = _shown.Find(Category::Hair), *hat = _shown.Find(Category::Headwear);
    return hair && hair->asset && !hair->asset->look && hat && hat->asset &&
           !(hat->asset->Conflicts() & unsigned(ClothingInteractionConflicts::Conflict_SmallHair));
}

std::optional<SocketId> AvatarVisualiser::SocketFor(Category category) const {
    switch (category) {
        case Category::Nose: return SocketId::Nose;
        case Category::Eyes: return SocketId::Eyes;
        case Category::Hair: return SocketId::Hair;
        case Category::Ears: return SocketId::Ears;
        case Category::Mouth:
        case Category::SkinDetails: return SocketId::FaceDetails;
        case Category::Eyebrows: return SocketId::Eyebrows;
        case Category::Eyewear: return SocketId::Eyewear;
        case Category::Earwear: return SocketId::Earwear;
        case Category::Headwear:
            // The entry and its asset must exist here. PutOn asks only for things with a look, and
            // ChooseLooks sets a look together with its asset. Rigged headwear gets no socket and
            // hangs on the body itself.
            if (_shown.Find(category)->asset->isRigged) return {};
            return IsHatClose() ? SocketId::Headwear_CloseFit : SocketId::Headwear;
        default: return {};
    }
}

void AvatarVisualiser::PutOn(Category category, AvatarAssetInformation& worn) {
    auto sockets = Object().Find<MeshSockets>();
    auto socket = worn.look && sockets ? SocketFor(category) : std::nullopt;
    // The same look is not enough: the copy must also exist exactly when there is a look. If the
    // look is unchanged but its copy is gone, a new one is made below.
    if (worn.look == worn.shown && bool(worn.look) == bool(worn.instance)) {
        if (!worn.instance) return;
        // Brings back what ApplyIsolatedThumbnailTreatment switched off.
        worn.instance->SetActive(true);
        // The right socket can change while the item does not: a kept hat moves from
        // Headwear_CloseFit to Headwear when a bald head gets hair.
        if (socket) sockets->Attach(*worn.instance, *socket);
        return;
    }
    Destroy(worn.instance);
    worn.instance = nullptr;
    // Noted even when there is nothing to put on; otherwise shown would still name the look just
    // taken off.
    worn.shown = worn.look;
    if (!worn.look) return;
    auto* place = socket ? sockets->Place(*socket) : nullptr;
    worn.instance = Copy(*worn.look, place ? place : &Object());
    if (auto hair = worn.instance->Find<SpringBoneManager>()) {
        // The colliders belong to the body, so each new copy of the hair has to be given them.
        auto body = Object().Find<SpringBoneColliderManager>();
        if (IsThumbnailsInstance) hair->DisableSpringBoneColliders();
        else if (body) hair->LoadSpringBoneColliders(body->springBoneColliders);
    }
    // A new copy knows nothing of the current gaze or blink. ShowEyes finds the eyes through
    // _shown, so the instance must be set by now.
    if (auto eyes = category == Category::Eyes ? Object().Find<AvatarEyesRig>() : nullptr) eyes->ShowEyes();
}

// Always returns two colours, so callers may use [0] and [1] unchecked. Missing or unreadable ones
// are Colour(): a single "FF0000" gives red and Colour().
std::vector<Colour> AvatarVisualiser::ColoursOf(Category category) const {
    std::vector<Colour> colours(2);
    auto* feature = _model.features ? _model.features->Find(NameOf(category)) : nullptr;
    for (std::size_t i = 0; feature && i < 2 && i < feature->colours.size(); ++i)
        colours[i] = ReadColour(feature->colours[i]).value_or(Colour());
    return colours;
}

/// The body gets thinner under clothes, so that no skin shows through them.
void AvatarVisualiser::ThinBody() {
    auto figure = Object().Find<Figure>();
    if (!figure) return;
    OrderedMap<std::string, float> thinned;
    auto* outfit = _shown.Find(Category::Outfits);
    bool outfitOnly = outfit && outfit->look;
    for (auto& [category, worn] : _shown) {
        // An outfit that is seen decides alone; what is worn beneath it does not thin the body.
        if (!worn.look || (outfitOnly && category != Category::Outfits)) continue;
        using GamesFramework::Utils::EnumUtil::NameOf;
        if (worn.asset->isGloved) thinned[NameOf(BlendShapesIndex::HANDS)] = 200;
        // Amounts replace each other and are not added up: if two items give a part 40 and then
        // 60, it gets 60. An item's profile may also replace the value just set for its gloves.
        if (auto& cut = worn.asset->blendShapeProfile)
            for (auto& [part, amount] : cut->ReturnAllBlendShapeIndexValuePairs()) thinned[NameOf(part)] = amount;
    }
    auto same = [](auto& a, auto& b) {
        return a.size() == b.size() && std::equal(a.begin(), a.end(), b.begin());
    };
    // Spares the figure a rebuild when, for example, only colours have changed.
    if (same(thinned, figure->thinned)) return;
    figure->thinned = thinned;
    figure->Rebuild();
}

void AvatarVisualiser::ColourBody() {
    auto figure = Object().Find<Figure>();
    if (!figure) return;
    Colour skin = ColoursOf(Category::Skin)[0], hidden{0, 0, 0, 0};
    // 8 is the number of skin slots, 4 to 11, so bare legs show all of them. The item that reveals
    // least decides.
    int revealed = 8;
    bool bareHands = true, underclothes = !HasWheelchair();
    auto* outfit = _shown.Find(Category::Outfits);
    for (auto& [category, worn] : _shown) {
        if (!worn.asset || !worn.look) continue;
        revealed = std::min(revealed, worn.asset->legRevealAmount);
        bareHands = bareHands && !worn.asset->isGloved;
        underclothes = underclothes && worn.asset->visibleUnderclothes;
    }
    // An outfit overrides the smallest amount, even with a larger one, but hands and underclothes
    // still depend on everything worn.
    if (outfit && outfit->look) revealed = outfit->asset->legRevealAmount;
    // With 3 revealed, slots 4, 5 and 6 get the skin colour, and 7 to 11 become fully transparent.
    for (int slot = MATERIAL_INDEX_SKIN_FIRST; slot <= MATERIAL_INDEX_SKIN_LAST; ++slot)
        figure->OwnMaterial(slot).Set("_Color", slot < MATERIAL_INDEX_SKIN_FIRST + revealed ? skin : hidden);
    figure->OwnMaterial(MATERIAL_INDEX_HANDS).Set("_Color", bareHands ? skin : hidden);
    figure->OwnMaterial(MATERIAL_INDEX_UNDERCLOTHES).Set("_Color", underclothes ? HexColour(0xFDFBFF) : hidden);
}

void AvatarVisualiser::ColourItem(Category category, const AvatarAssetInformation& worn) {
    // Also passes over emptied entries, whose asset is null: a copy exists only where there is a
    // look, so the asset can be used below.
    auto renderer = worn.instance ? worn.instance->FindBelow<Renderer>(Also::Inactive) : nullptr;
    if (!renderer) return;
    auto colours = ColoursOf(category);
    // The lids follow the skin, not the second colour of the eyes.
    if (auto eyes = worn.instance->Find<AvatarEyesSet>()) return eyes->ChangeEyeColour(colours[0], ColoursOf(Category::Skin)[0]);
    auto rule = worn.asset->assetColourCustomisation;
    bool isFace = !AvatarHelperMethods::IsClothingCategory(category);
    // Things of the face always take the model's colour; clothes only when their asset allows it,
    // and otherwise keep the colours of their look.
    if (isFace || rule == AssetColourCustomisation::One_colour || rule == AssetColourCustomisation::Two_colour)
        // Plaits hang by themselves, and wheels turn.
        for (auto& part : category == Category::Hair || category == Category::Wheelchair
                              ? worn.instance->FindAllBelow<Renderer>(Also::Inactive)
                              : std::vector{renderer})
            part->OwnMaterial(0).Set("_Color", colours[0]);
    if (category == Category::Ears) renderer->OwnMaterial(MATERIAL_INDEX_INNER_EARS).Set("_Color", Mix(colours[0], {0, 0, 0, 1}, 0.3f));
    // Only the first renderer has the second colour set, in its slot 1.
    if (!isFace && rule == AssetColourCustomisation::Two_colour) renderer->OwnMaterial(1).Set("_Color", colours[1]);
}

void AvatarVisualiser::ApplyIsolatedThumbnailTreatment(Category shown) {
    // Copies are switched off rather than destroyed, so PutOn can show them again without making
    // new ones.
    for (auto& [category, worn] : _shown)
        if (worn.instance && category != shown) worn.instance->SetActive(false);
    if (auto figure = Object().Find<Figure>())
        for (int slot = 0; slot <= MATERIAL_INDEX_SKIN_LAST; ++slot) figure->OwnMaterial(slot).Set("_Color", Colour{0, 0, 0, 0});
}

Ref<Wheelchair> AvatarVisualiser::WheelchairScript() const {
    auto* worn = _shown.Find(Category::Wheelchair);
    // Found on the copy, so there is none until PutOn has made it. The calls below then do
    // nothing, and a speed set earlier does not pass to a new chair.
    return worn && worn->instance ? worn->instance->Find<Wheelchair>() : nullptr;
}
void AvatarVisualiser::WheelchairRun() { if (auto chair = WheelchairScript()) chair->Run(); }
void AvatarVisualiser::WheelchairRunBackwards() { if (auto chair = WheelchairScript()) chair->RunBackwards(); }
void AvatarVisualiser::WheelchairWalk() { if (auto chair = WheelchairScript()) chair->Walk(); }
void AvatarVisualiser::WheelchairWalkBackwards() { if (auto chair = WheelchairScript()) chair->WalkBackwards(); }
void AvatarVisualiser::WheelchairIdle() { if (auto chair = WheelchairScript()) chair->Stop(); }

void AvatarVisualiser::SetTrigger(const std::string& name) {
    if (auto animator = Object().Find<Animator>()) animator->SetTrigger(name);
}
void AvatarVisualiser::SetBool(const std::string& name, bool value) {
    if (auto animator = Object().Find<Animator>()) animator->SetBool(name, value);
}
void AvatarVisualiser::SetInteger(const std::string& name, int value) {
    // The animator takes whole numbers as floats, which hold them exactly up to 16777216.
    if (auto animator = Object().Find<Animator>()) animator->SetNumber(name, float(value));
}

REGISTER_TYPE(AvatarVisualiser)

}
