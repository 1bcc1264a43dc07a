#pragma once
#include <map>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "games/dressup/DressUpSettingsSO.h"

namespace Kelvex::Games::DressUp {

class DressUpPlayer;

/// Where all parts of the game find each other.
class DressUpReferencer : public Component {
public:
    using Characters = std::map<int, Ref<DressUpPlayer>>;

    DressUpSettingsSO& GetDressUpSettingsSO() const { return *dressUpSettingsSO; }
    /// Who stands on the stage, by player.
    Characters& GetCharacters() { return characters; }
    /// None before it has come.
    static AssetRef<Avatar3D::AvatarItemsCollection> GetAvatarItemCollection() { return Avatar3D::AvatarAssetBundleLoader::Instance()->Collection; }

private:
    Ref<DressUpSettingsSO> dressUpSettingsSO;
    Characters characters;
    DESCRIBE(DressUpReferencer, (Component), dressUpSettingsSO)
};

}
