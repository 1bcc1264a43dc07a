#pragma once
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/ui/Image.h"

namespace Kelvex::Avatar3D {

/// Shows a face on the image beside it.
///
///     - {name: Me, Image: {}, AvatarPortrait: {own: true}}        # whoever is signed in
///     - {Image: {}, AvatarPortrait: {seed: 3, wears: Cap}}         # a preset with a thing put on
class AvatarPortrait : public Engine::Component {
public:
    using Needs = Engine::Companions<Engine::Image>;
    bool own = false;
    int seed = 0;
    std::string wears;
    /// What it wears beside that, such as the hair below a hat.
    std::string with;
    bool sits = false;
    /// The whole child, whatever it is about.
    bool fullBody = false;

    void OnStarted() override;

private:
    void ShowSprite(Engine::AssetRef<Engine::Sprite> sprite);
    DESCRIBE(AvatarPortrait, (Engine::Component), own, seed, wears, with, sits, fullBody)
};

/// Fills a place with a portrait for each thing of some categories: a sheet to look through.
class AvatarSheet : public Engine::Component {
public:
    std::vector<AvatarItemCategory> categories;
    /// Each of those with each thing of this category; `Skin` for none.
    AvatarItemCategory with = AvatarItemCategory::Skin;
    /// Of the children that wear them.
    int seed = 0;
    bool sits = false, fullBody = false;
    Engine::Vec2 cellSize{110};
    void OnStarted() override;
    DESCRIBE(AvatarSheet, (Engine::Component), categories, with, seed, sits, fullBody, cellSize)
};

}
