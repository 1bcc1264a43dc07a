/*
 * Shows one user's avatar through a SimpleAvatarRigSetup, with a spinner in place of the picture
 * until the model is loaded. DisplayAvatarForUser finds a model, at once or from the web, Show
 * passes it or a preset to the rig setup, and ModelLoaded places the avatar and uncovers the
 * picture.
 */
#include "avatars/portraits/WorldAvatarThumbnailController.h"

#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/log/Log.h"
#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void WorldAvatarThumbnailController::OnCreated() {
    if (!avatarRigSetup) avatarRigSetup = World::Now().Find<SimpleAvatarRigSetup>();
    if (avatarRigSetup) avatarRigSetup->onModelLoaded.Add({this, &WorldAvatarThumbnailController::ModelLoaded});
    loadingSpinner->SetActive(true);
    rawImage->SetActive(false);
}

void WorldAvatarThumbnailController::DisplayAvatarForUser(const std::string& space, std::optional<int> friendId) {
    loadingSpinner->SetActive(true);
    rawImage->SetActive(false);
    if (houseBackdrop) houseBackdrop->SetActive(space == "house");
    if (gardenBackdrop) gardenBackdrop->SetActive(space == "garden");
    auto user = ::Common::User::Current();
    // The count goes up even when the model is known already, so that a late answer to an earlier
    // call can't replace what is shown now.
    int id = friendId ? *friendId : user ? user->Id : 0, call = ++_call;
    if (auto& known = friendId ? GifteeModel : UserModel) return Show(id, known);
    ::Synchronisation::WebAPI::Get3DAvatar(
        id, {this, [this, id, call](const AvatarModelAndVersion& answer) { if (call == _call) Show(id, answer.avatar_data); }},
        {this, [this, id, call](int, const std::string&, const std::string&) { if (call == _call) Show(id, {}); }});
}

void WorldAvatarThumbnailController::Show(int userId, const std::optional<AvatarModel>& received) {
    // A model without features counts as no avatar, just like a failed request, for which Show
    // gets an empty one.
    auto model = received && received->features ? received : AvatarDefaultModels::ReturnRandomAvatarModelPreset(userId);
    if (!avatarRigSetup) return Log::Warning("Avatar Rig Setup object not found!");
    if (model) avatarRigSetup->SetupAndDisplayModel(*model);
}

void WorldAvatarThumbnailController::ModelLoaded() {
    auto& rig = *avatarRigSetup->Rig();
    rig.Visualiser()->ApplyLayerToVisualiserAndChildren(Layers::Use(AvatarThumbnailsRig::AvatarForPortraitsLayerName));
    // The place is chosen only after loading, because the loaded avatar tells whether there is a
    // wheelchair. Where no place is set, the rig keeps its own.
    auto& place = rig.Visualiser()->HasWheelchair() ? alternativeAvatarSpawnPos_Wheelchair : alternativeAvatarSpawnPos_NoWheelchair;
    if (place) {
        rig.AvatarSpawnPos()->SetPosition(place->Position());
        rig.AvatarSpawnPos()->SetRotation(place->Rotation());
    }
    // The picture is uncovered last, when layer and place are right.
    loadingSpinner->SetActive(false);
    rawImage->SetActive(true);
}

REGISTER_TYPE(WorldAvatarThumbnailController)

}
