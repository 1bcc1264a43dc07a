/*
 * Turns a skin or an item of clothes into picture paths, looks each up in AvatarAssetsManifest and
 * takes the texture of the stored name from the LegacyAvatarAssetsHolder's collection. It all
 * happens within the call, so the lambdas can hold locals by reference. Skins are all or nothing:
 * one missing layer keeps onComplete from being called. Clothes are handed on with whatever was
 * found, and only full sets are cached.
 */
#include "avatars/flat/CharacterDownload.h"

#include <filesystem>

#include "avatars/flat/AvatarAssetsManifest.h"
#include "core/collections/EnumUtil.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"

namespace Kelvex::GamesFramework::Characters {

using namespace Engine;

REGISTER_TYPE(LegacyAvatarAssetsHolder)

namespace {

const char* Prefix(AvatarQuality quality) { return quality == AvatarQuality::High ? "/1/" : "/0.5/"; }

// Indexed by the value of the enum, so the array must keep the order of FaceExpression: Happy is 7
// and gives "_hap". A new expression needs its entry at the same place.
const char* Postfix(FaceExpression face) {
    constexpr const char* postfixes[] = {"_neu", "_ner", "_nertw", "_exc", "_exctw", "_sho", "_shotw", "_hap",
                                         "_haptw", "_fea", "_featw", "_gru", "_grutw", "_ple", "_pletw"};
    return postfixes[int(face)];
}

// Head shape 2 in White at High gives "head_shape/bald/1/2/2F". A colour without a letter gives an
// empty path, which Retrieve answers with no texture.
std::string HeadPath(const CharacterSkin& skin, AvatarQuality quality) {
    auto shape = std::to_string(skin.HeadShape()), letter = skin.HeadFrontPostfix();
    return letter.empty() ? "" : std::string("head_shape/bald") + Prefix(quality) + shape + "/" + shape + letter;
}
std::string FacePath(const CharacterSkin& skin, AvatarQuality quality) {
    auto shape = std::to_string(skin.HeadShape());
    return std::string("head_expressions") + Prefix(quality) + shape + "/" + shape + Postfix(skin.Expression);
}
std::string BodyPath(const CharacterSkin& skin, AvatarQuality quality) {
    auto number = skin.BodyShapePostfix();
    return number.empty() ? "" : std::string("body") + Prefix(quality) + "00" + number;
}

ProcessWide<Ref<LegacyAvatarAssetsHolder>> holder;

}

// Once found, the holder is kept for later calls. While there is none, each call searches the
// scene and warns again.
Ref<LegacyAvatarAssetsHolder> LegacyAvatarAssetsHolder::Instance() {
    if (!*holder) *holder = World::Now().Find<LegacyAvatarAssetsHolder>();
    if (!*holder) Log::Warning("A LegacyAvatarAssetsHolder was requested but could not be found in the scene");
    return *holder;
}

// A side that the item does not have counts as complete, so a BackOnly item needs just its back
// mask and back overlay.
bool ClothesTextures::IsComplete() const {
    bool front = (FrontMask && FrontOverlay) || ClothesItem.ClothesItemSides == ClothesItemSides::BackOnly;
    bool back = (BackMask && BackOverlay) || ClothesItem.ClothesItemSides == ClothesItemSides::FrontOnly;
    return front && back;
}

TextureRef CharacterDownload::Retrieve(const std::string& path) {
    TextureRef texture;
    // A skin of an unknown colour.
    if (path.empty()) return texture;
    // The lookup has to call back before it returns, since the lambda writes to a local that is
    // returned right after.
    AvatarAssetsManifest::Lookup(
        path + ".png",
        [&](const std::string& stored) {
            auto from = LegacyAvatarAssetsHolder::Instance();
            // The collection knows textures by bare file name, so folder and extension are
            // dropped: "a/b/2F.png" is asked for as "2F".
            if (from && from->Collection()) texture = from->Collection()->GetTexture2D(std::filesystem::path(stored).stem());
        },
        [] {});
    return texture;
}

// Counts the textures found against the paths asked for. The layers in `paths` must differ: two
// paths for one layer would share a map entry, leave the count short and keep onComplete from
// being called. For a large forehead the keys are the LongHead layers, not those passed in.
void CharacterDownload::Retrieve(const CharacterSkin& skin, const Paths& paths,
                                 const OnComplete<const SkinTextures&>& onComplete, const OnError& onError) {
    SkinTextures textures;
    for (auto& [layer, path] : paths)
        if (auto texture = Retrieve(path)) textures[skin.HairCategory(layer)] = texture;
        else onError();
    if (textures.size() == paths.size()) onComplete(textures);
}

void CharacterDownload::RetrieveAllSkinTextures(const CharacterSkin& skin, AvatarQuality quality,
                                                OnComplete<const SkinTextures&> onComplete, OnError onError) const {
    using enum SkinCategory;
    auto head = HeadPath(skin, quality), hair = std::string("hair") + Prefix(quality);
    auto cut = hair + std::to_string(skin.Hair.Id);
    // Front and back of the head share one picture, so if it is missing onError is called twice.
    Paths paths{{Body, BodyPath(skin, quality)}, {HeadBack, head}, {HeadFront, head}, {SkinCategory::FaceExpression, FacePath(skin, quality)}};
    // The FrontBack layers reuse the pictures of the back, as this hair is also seen from the
    // front. Long hair has an underside instead, whose pictures are the same for every cut and so
    // carry no Id.
    if (skin.Hair.Style == HairStyle::Short)
        paths.insert(paths.end(), {{HairShortBackOverlay, cut + "_b_l"}, {HairShortBackMask, cut + "_b_c"},
                                   {HairShortFrontOverlay, cut + "_f_l"}, {HairShortFrontMask, cut + "_f_c"},
                                   {HairShortFrontBackOverlay, cut + "_b_l"}, {HairShortFrontBackMask, cut + "_b_c"}});
    else
        paths.insert(paths.end(), {{HairLongBackOverlay, cut + "_b_l"}, {HairLongBackMask, cut + "_b_c"},
                                   {HairLongFrontOverlay, cut + "_f_l"}, {HairLongFrontMask, cut + "_f_c"},
                                   {HairLongUndersideOverlay, hair + "hairlong_underside_l"},
                                   {HairLongUndersideMask, hair + "hairlong_underside_c"}});
    Retrieve(skin, paths, onComplete, onError);
}

void CharacterDownload::RetrieveHeadTextures(const CharacterSkin& skin, AvatarQuality quality,
                                             OnComplete<const SkinTextures&> onComplete, OnError onError) const {
    using enum SkinCategory;
    auto head = HeadPath(skin, quality), cut = std::string("hair") + Prefix(quality) + std::to_string(skin.Hair.Id);
    bool isShort = skin.Hair.Style == HairStyle::Short;
    // With no body to hide it, the back hair goes to the preview layers, which SkinLayer::Layers
    // places at the front behind the face. The pictures are the same ones that a whole character
    // uses.
    Retrieve(skin,
             {{HeadFront, head}, {HeadBack, head}, {SkinCategory::FaceExpression, FacePath(skin, quality)},
              {isShort ? HairShortBackOverlayLoadingPreview : HairLongBackOverlayLoadingPreview, cut + "_b_l"},
              {isShort ? HairShortBackMaskLoadingPreview : HairLongBackMaskLoadingPreview, cut + "_b_c"},
              {isShort ? HairShortFrontOverlay : HairLongFrontOverlay, cut + "_f_l"},
              {isShort ? HairShortFrontMask : HairLongFrontMask, cut + "_f_c"}},
             onComplete, onError);
}

void CharacterDownload::RetrieveClothing(const ClothesItem& item, AvatarQuality quality,
                                         OnComplete<const ClothesTextures&> onComplete, OnError onError) {
    // The callback gets a copy, not the cache's own entry.
    if (auto known = _clothesCache.find(item); known != _clothesCache.end()) return onComplete(ClothesTextures(known->second));
    auto kind = Utils::EnumUtil::NameOf(item.Subcategory);
    for (char& letter : kind) letter = char(std::tolower(letter));
    // For Tops with Id 12 at High, the back overlay is "clothing/1/tops/b/12_b_l".
    auto retrieve = [&](const char* side, const char* part) {
        return Retrieve(std::string("clothing") + Prefix(quality) + kind + side + std::to_string(item.Id) + part);
    };
    ClothesTextures textures{item};
    if (item.ClothesItemSides != ClothesItemSides::FrontOnly)
        textures.BackOverlay = retrieve("/b/", "_b_l"), textures.BackMask = retrieve("/b/", "_b_c");
    if (item.ClothesItemSides != ClothesItemSides::BackOnly)
        textures.FrontOverlay = retrieve("/f/", "_f_l"), textures.FrontMask = retrieve("/f/", "_f_c");
    if (!textures.FrontMask && !textures.FrontOverlay && !textures.BackMask && !textures.BackOverlay) return onError();
    // A set with a gap is still handed on below but not kept, so its pictures are looked up again
    // next time.
    if (textures.IsComplete()) _clothesCache.emplace(item, textures);
    onComplete(textures);
}

void CharacterDownload::RetrieveAllClothing(const CharacterClothes& clothes, AvatarQuality quality,
                                            OnComplete<const std::vector<ClothesTextures>&> onComplete, OnError onError) {
    std::vector<ClothesTextures> all;
    // Items without a single picture are left out quietly, so the result can be shorter than the
    // list and must not be matched to it by index.
    for (auto& item : clothes.Clothes)
        RetrieveClothing(item, quality, [&](const ClothesTextures& textures) { all.push_back(textures); }, [] {});
    // An empty list of clothes is a success with an empty result; of three items, one found is
    // enough for onComplete.
    if (all.empty() && !clothes.Clothes.empty()) onError();
    else onComplete(all);
}

}
