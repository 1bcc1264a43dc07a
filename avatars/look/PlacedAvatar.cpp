#include "avatars/look/PlacedAvatar.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/look/AvatarEyesRig.h"
#include "engine/animation/Animate.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void PlacedAvatar::OnStarted() {
    auto user = own ? ::Common::User::Current() : nullptr;
    if (!user) return Place({});
    seed = user->Id;
    if (user->AvatarModel) return Place(user->AvatarModel);
    ::Synchronisation::WebAPI::Get3DAvatar(
        {this, [this](const AvatarModelAndVersion& answer) { Place(answer.avatar_data); }},
        {this, [this](int, const std::string&, const std::string&) { Place({}); }});
    // No game waits for ever.
    constexpr float patience = 8;
    Animate::Call(*this, patience, {this, [this] { Place({}); }}, true);
}

void PlacedAvatar::Place(const std::optional<AvatarModel>& model) {
    if (std::exchange(_known, true)) return;
    bool isMade = model && model->features;
    _model = isMade ? *model : AvatarDefaultModels::ReturnRandomAvatarModelPreset(seed).value_or(AvatarModel());
    AvatarAssetBundleLoader::Instance()->OnCollectionLoaded({this, [this](const AvatarItemsCollection& catalogue) {
        auto& body = Copy(*catalogue.body, &Object());
        body.Find<Animator>()->machine = catalogue.gamesController;
        _avatar = body.Find<AvatarVisualiser>();
        Dress();
        onPlaced();
    }});
}

void PlacedAvatar::Dress() {
    _seated = pose == AvatarPose::Sit;
    auto model = _model;
    // Clothes to sit in, but on the scene's seat.
    if (_seated) model.EnforceWheelchair();
    _avatar->ValidateAndFullyLoadAvatarVisuals(model);
    auto* wheelchair = _avatar->AvatarItemReferences().Find(AvatarItemCategory::Wheelchair);
    if (wheelchair && wheelchair->instance) wheelchair->instance->SetActive(!_seated);
    _avatar->ApplyLayerToVisualiserAndChildren(Object().Layer());
}

void PlacedAvatar::OnFrame() {
    if (!_avatar) return;
    if (_seated != (pose == AvatarPose::Sit)) Dress();
    // Again and again, since an animator forgets all when it is switched off.
    _avatar->SetBool("Wheelchair", _avatar->HasWheelchair());
    _avatar->SetInteger("Pose", int(pose));
    _avatar->SetInteger("Mood", int(mood));
    TurnWheels();
}

void PlacedAvatar::TurnWheels() {
    if (pose == AvatarPose::Run) _avatar->WheelchairRun();
    else if (pose == AvatarPose::Walk) _avatar->WheelchairWalk();
    else _avatar->WheelchairIdle();
}

REGISTER_TYPE(PlacedAvatar)

}
