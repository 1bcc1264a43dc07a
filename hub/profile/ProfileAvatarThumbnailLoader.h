#pragma once
#include "avatars/portraits/AvatarRig.h"
#include "engine/ui/Image.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// Fetches the learner's avatar and shows it on the home screen: its face on pictures, all of it on the stage.
class ProfileAvatarThumbnailLoader : public Component {
public:
    /// Shows the learner, also after the stage was somebody else's. It is fetched once.
    void GetModel();
    /// None until it is known.
    std::optional<Avatar3D::AvatarModel> Model;
    /// The school's answer: a version of 0 or less was never saved.
    std::optional<Avatar3D::AvatarModelAndVersion> ModelAndVersion;

    void OnCreated() override;
    void OnStarted() override;

private:
    static constexpr float WAIT_INTERVAL = 0.3f;
    static Routine GetModelWhenPossible(Ref<ProfileAvatarThumbnailLoader> me);
    void Display(const Avatar3D::AvatarModel& model, int userId);
    void ShowPortrait(AssetRef<Sprite> sprite);

    /// In the profile, and small on the learner's own card.
    Ref<Image> avatarImage, smallAvatarImage;
    Ref<SceneObject> loadingSpinner;
    /// The friend who gets a present stays on the stage.
    bool skipAvatarRigLoadOnce = false;
    Ref<Avatar3D::SimpleAvatarRigSetup> avatarRigSetup;
    /// Of whom the pictures are.
    std::optional<Avatar3D::AvatarModel> _pictured;
    DESCRIBE(ProfileAvatarThumbnailLoader, (Component), avatarImage, smallAvatarImage, loadingSpinner, GetModel)
};

}
