#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/drawing/Sprite.h"

/// Pictures of a content bundle, found by short codes.
namespace Kelvex::SpriteCollection {
using namespace Engine;

struct SpriteInfo {
    AssetRef<Engine::Sprite> sprite;
    std::string codeOverride;

    /// The sprite's own name, unless it has another code.
    std::string Code() const { return !codeOverride.empty() ? codeOverride : sprite ? sprite->name : ""; }
    const AssetRef<Engine::Sprite>& Sprite() const { return sprite; }
    DESCRIBE(SpriteInfo, (), sprite, codeOverride)
};

class SpriteCollection : public DataAsset {
public:
    std::vector<SpriteInfo> spriteInfos;

    /// By code; of several with the same code the last one counts.
    const std::map<std::string, SpriteInfo>& SpriteDictionary() const;
    /// None for an unknown code, with a warning.
    AssetRef<Sprite> GetSprite(const std::string& code) const;
    static void PopulateDictionary(std::map<std::string, SpriteInfo>& dictionary, const std::vector<SpriteInfo>& items);

private:
    mutable std::map<std::string, SpriteInfo> _spriteDictionary;
    DESCRIBE(SpriteCollection, (), spriteInfos)
};

}

namespace Kelvex::TextureCollection {
using namespace Engine;

class Texture2DCollection : public DataAsset {
public:
    std::vector<AssetRef<Texture>> texture2Ds;

    const std::map<std::string, AssetRef<Texture>>& Dictionary() const;
    /// None for an unknown name, with a warning.
    AssetRef<Texture> GetTexture2D(const std::string& code) const;
    static void PopulateDictionary(std::map<std::string, AssetRef<Texture>>& dictionary,
                                   const std::vector<AssetRef<Texture>>& items);

private:
    mutable std::map<std::string, AssetRef<Texture>> _dictionary;
    DESCRIBE(Texture2DCollection, (), texture2Ds)
};

}

namespace Kelvex::Common::Models {
using namespace Engine;

/// A picture in a colour of its own, such as the icon of a state.
struct SpriteAndColor {
    AssetRef<Sprite> sprite;
    Colour color;
    DESCRIBE(SpriteAndColor, (), sprite, color)
};

}
