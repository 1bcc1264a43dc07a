/*
 * Gets the learner's avatar and shows it in two ways, as a portrait on the images and as a model
 * on the stage. OnStarted waits for the catalogue; GetModel then uses the kept Model or asks the
 * school, and Display passes the result on. A random preset stands in when the answer has no
 * features or the request fails.
 */
#include "hub/profile/ProfileAvatarThumbnailLoader.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/gifts/GiftingManager.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "core/tasks/PersistentTaskRunner.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

using namespace Avatar3D;

void ProfileAvatarThumbnailLoader::OnCreated() { skipAvatarRigLoadOnce = Gifting::GiftingManager::HasGiftingContext(); }

void ProfileAvatarThumbnailLoader::OnStarted() { Core::Tasks::PersistentTaskRunner::RunTask(GetModelWhenPossible(this)); }

// Static and with a Ref because the component may be gone before the wait is over; me is tested
// again after each pause.
Routine ProfileAvatarThumbnailLoader::GetModelWhenPossible(Ref<ProfileAvatarThumbnailLoader> me) {
    auto catalogue = AvatarAssetBundleLoader::Instance();
    if (!catalogue) co_return;
    while (me && !catalogue->Collection) co_await Seconds(WAIT_INTERVAL);
    if (me) me->GetModel();
}

void ProfileAvatarThumbnailLoader::GetModel() {
    auto user = ::Common::User::Current();
    int id = user ? user->Id : 0;
    if (Model) return Display(*Model, id);
    auto preset = AvatarDefaultModels::ReturnRandomAvatarModelPreset(id);
    ::Synchronisation::WebAPI::Get3DAvatar(
        {this, [this, id, preset](const AvatarModelAndVersion& answer) {
             ModelAndVersion = answer;
             // An avatar without features counts as none. The preset then becomes Model, so later
             // calls show the same one and don't ask again.
             bool isDressed = answer.avatar_data && answer.avatar_data->features && !answer.avatar_data->features->empty();
             Model = isDressed ? answer.avatar_data : preset;
             if (Model) Display(*Model, id);
         }},
        // The next time asks again.
        {this, [this, id, preset](int, const std::string&, const std::string&) {
             if (preset) Display(*preset, id);
         }});
}

void ProfileAvatarThumbnailLoader::Display(const AvatarModel& model, int userId) {
    // A new portrait is asked for only when the model has changed; the stage further down is set
    // up even for the same one.
    if (!_pictured || !_pictured->Equals(model)) {
        auto rig = AvatarThumbnailsRig::OfScene();
        if (!rig) Log::Warning("Thumbnails Rig object not found!");
        else rig->GetPortrait(model, userId, {this, &ProfileAvatarThumbnailLoader::ShowPortrait}, this);
        _pictured = model;
    }
    if (!avatarRigSetup) avatarRigSetup = World::Now().Find<SimpleAvatarRigSetup>(Also::Inactive);
    if (!avatarRigSetup) return Log::Warning("Avatar Rig Setup object not found!");
    // The first Display to get this far uses the flag up, so the next one puts the learner on the
    // stage.
    if (!std::exchange(skipAvatarRigLoadOnce, false)) avatarRigSetup->SetupAndDisplayModel(model);
}

void ProfileAvatarThumbnailLoader::ShowPortrait(AssetRef<Sprite> sprite) {
    for (auto& image : {avatarImage, smallAvatarImage}) {
        if (!image) continue;
        image->SetSprite(sprite);
        image->Object().SetActive(true);
    }
    if (loadingSpinner) loadingSpinner->SetActive(false);
}

REGISTER_TYPE(ProfileAvatarThumbnailLoader)

}
