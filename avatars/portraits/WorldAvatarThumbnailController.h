#pragma once
#include "avatars/portraits/AvatarRig.h"

namespace Kelvex::Avatar3D {

/// Shows, beside the shop of house and garden, the avatar of whoever gets what is bought.
class WorldAvatarThumbnailController : public Engine::Component {
public:
    /// `space` is "house" or "garden". Without a friend it is whoever is signed in. Who has no avatar, or whose avatar
    /// can't be had, looks like their preset.
    void DisplayAvatarForUser(const std::string& space, std::optional<int> friendId = {});

    /// Whoever is known already is shown without asking the school: the learner, and the friend.
    std::optional<AvatarModel> UserModel, GifteeModel;

    void OnCreated() override;

private:
    void Show(int userId, const std::optional<AvatarModel>& received);
    void ModelLoaded();

    Engine::Ref<Engine::SceneObject> rawImage, loadingSpinner, houseBackdrop, gardenBackdrop;
    Engine::Ref<Engine::SceneObject> alternativeAvatarSpawnPos_NoWheelchair, alternativeAvatarSpawnPos_Wheelchair;
    Engine::Ref<SimpleAvatarRigSetup> avatarRigSetup;
    /// The latest call: answers to earlier ones are late.
    int _call = 0;
    DESCRIBE(WorldAvatarThumbnailController, (Engine::Component), UserModel, GifteeModel, rawImage, loadingSpinner, houseBackdrop, gardenBackdrop,
             alternativeAvatarSpawnPos_NoWheelchair, alternativeAvatarSpawnPos_Wheelchair, avatarRigSetup, DisplayAvatarForUser)
};

}
