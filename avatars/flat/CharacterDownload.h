#pragma once
#include "avatars/flat/CharacterClothes.h"
#include "avatars/flat/CharacterSkin.h"
#include "core/collections/SpriteCollection.h"
#include "engine/events/Callback.h"

namespace Kelvex::GamesFramework::Characters {

using TextureRef = Engine::AssetRef<Engine::Texture>;
using SkinTextures = std::map<SkinCategory, TextureRef>;

/// Has the pictures of flat characters that the app brings along.
class LegacyAvatarAssetsHolder : public Engine::Component {
public:
    /// The first one in the loaded scenes; none, with a warning, when there is none.
    static Engine::Ref<LegacyAvatarAssetsHolder> Instance();
    const Engine::AssetRef<TextureCollection::Texture2DCollection>& Collection() const { return collection; }

private:
    Engine::AssetRef<TextureCollection::Texture2DCollection> collection;
    DESCRIBE(LegacyAvatarAssetsHolder, (Engine::Component), collection)
};

/// The pictures of one thing to wear. A mask takes its colour, an overlay has its own.
struct ClothesTextures {
    Characters::ClothesItem ClothesItem;
    TextureRef FrontMask = {}, FrontOverlay = {}, BackMask = {}, BackOverlay = {};
    bool IsComplete() const;
};

/// Finds the pictures that a flat character is drawn of. All calls answer before they return.
class CharacterDownload {
public:
    template <class T>
    using OnComplete = Engine::Callback<T>;
    using OnError = Engine::Callback<>;

    /// All ten layers of a whole character, or seven for a head alone. `onError` is called for each that is missing; then
    /// the other one is not called.
    void RetrieveAllSkinTextures(const CharacterSkin& skin, AvatarQuality quality, OnComplete<const SkinTextures&> onComplete,
                                 OnError onError) const;
    void RetrieveHeadTextures(const CharacterSkin& skin, AvatarQuality quality, OnComplete<const SkinTextures&> onComplete,
                              OnError onError) const;
    /// Calls one of the two, once: with whatever there is, or because there is nothing at all.
    void RetrieveAllClothing(const CharacterClothes& clothes, AvatarQuality quality,
                             OnComplete<const std::vector<ClothesTextures>&> onComplete, OnError onError);
    void RetrieveClothing(const ClothesItem& item, AvatarQuality quality, OnComplete<const ClothesTextures&> onComplete,
                          OnError onError);

private:
    /// None when it is missing.
    static TextureRef Retrieve(const std::string& path);
    using Paths = std::vector<std::pair<SkinCategory, std::string>>;
    static void Retrieve(const CharacterSkin& skin, const Paths& paths, const OnComplete<const SkinTextures&>& onComplete,
                         const OnError& onError);

    std::map<ClothesItem, ClothesTextures> _clothesCache;
};

}
