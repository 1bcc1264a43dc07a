/*
 * Finds sprites and textures by code through maps that are built from the asset's lists at the
 * first lookup. Both collections work alike: a lookup fills the map if it is empty, searches it,
 * and answers an unknown code with a warning and null.
 */
#include "core/collections/SpriteCollection.h"

#include "engine/log/Log.h"

namespace Kelvex::SpriteCollection {

void SpriteCollection::PopulateDictionary(std::map<std::string, SpriteInfo>& dictionary,
                                          const std::vector<SpriteInfo>& items) {
    // An entry with neither a sprite nor a code of its own is filed under the empty text.
    for (auto& info : items) dictionary[info.Code()] = info;
}

const std::map<std::string, SpriteInfo>& SpriteCollection::SpriteDictionary() const {
    // Once the map holds something, later changes to `spriteInfos` don't reach it.
    if (_spriteDictionary.empty()) PopulateDictionary(_spriteDictionary, spriteInfos);
    return _spriteDictionary;
}

AssetRef<Sprite> SpriteCollection::GetSprite(const std::string& code) const {
    auto found = SpriteDictionary().find(code);
    if (found != _spriteDictionary.end()) return found->second.sprite;
    Log::Warning("SpriteCollection (" + name + " does not contain a texture for " + code + ")");
    return nullptr;
}

REGISTER_TYPE(SpriteInfo)
REGISTER_TYPE(SpriteCollection)

}

namespace Kelvex::TextureCollection {

void Texture2DCollection::PopulateDictionary(std::map<std::string, AssetRef<Texture>>& dictionary,
                                             const std::vector<AssetRef<Texture>>& items) {
    // Empty slots are passed over, since the key is read from the texture itself.
    for (auto& texture : items)
        if (texture) dictionary[texture->name] = texture;
}

const std::map<std::string, AssetRef<Texture>>& Texture2DCollection::Dictionary() const {
    if (_dictionary.empty()) PopulateDictionary(_dictionary, texture2Ds);
    return _dictionary;
}

AssetRef<Texture> Texture2DCollection::GetTexture2D(const std::string& code) const {
    auto found = Dictionary().find(code);
    if (found != _dictionary.end()) return found->second;
    Log::Warning("Texture2DCollection (" + name + " does not contain a texture for " + code + ")");
    return nullptr;
}

REGISTER_TYPE(Texture2DCollection)

}

namespace Kelvex::Common::Models {
REGISTER_TYPE(SpriteAndColor)
}
