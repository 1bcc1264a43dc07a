/*
 * Puts a copy of the catalogue's body into the scene and dresses it in a model from the user's
 * record, the server, a preset or the caller. Each of these routes ends in Place, which waits for
 * the catalogue; then Build copies the body and Dress clothes it. Answers may come late, so each
 * waiting step keeps the _visit it started with and does nothing once that has moved on.
 */
#include "avatars/look/PlacedAvatar.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/look/AvatarEyesRig.h"
#include "engine/animation/Animate.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"

namespace Kelvex::Avatar3D {

using namespace Engine;
using ::Synchronisation::WebAPI;

void PlacedAvatar::OnStarted() {
    // A game may have been quicker.
    if (_visit) return;
    auto user = own ? ::Common::User::Current() : nullptr;
    if (user) Show(user->Id);
    else if (own || seed) PlacePreset(seed.value_or(0));
}

void PlacedAvatar::Show(int userId) {
    RemoveAvatar();
    if (userId <= 0) return PlacePreset(userId);
    // Place raises _visit, so of the answer, the failure and the timeout only the first gets
    // through. Asked at visit 5, the first one makes it 6, and the others return at the check.
    auto answer = [this, userId, visit = _visit](const std::optional<AvatarModel>& model) {
        if (visit != _visit) return;
        if (model && model->features && !model->features->empty()) Place(*model);
        else PlacePreset(userId);
    };
    auto user = ::Common::User::Current();
    bool isOwn = user && user->Id == userId;
    if (isOwn && user->AvatarModel) return answer(user->AvatarModel);
    Callback<const AvatarModelAndVersion&> received{this, [answer](const AvatarModelAndVersion& record) { answer(record.avatar_data); }};
    Callback<int, const std::string&, const std::string&> failed{this, [answer](int, const std::string&, const std::string&) { answer({}); }};
    if (isOwn) WebAPI::Get3DAvatar(received, failed);
    else WebAPI::Get3DAvatar(userId, received, failed);
    // No game waits for ever.
    constexpr float patience = 8;
    Animate::Call(*this, patience, {this, [answer] { answer({}); }}, true);
}

void PlacedAvatar::Show(const AvatarModel& model) {
    RemoveAvatar();
    Place(model);
}

void PlacedAvatar::RemoveAvatar() {
    // Raised even when no avatar stands here yet: that is what cancels a model or catalogue still
    // on its way.
    ++_visit;
    if (_avatar) Destroy(_avatar->Object());
    _avatar = nullptr;
}

void PlacedAvatar::PlacePreset(int number) {
    Place(AvatarDefaultModels::ReturnRandomAvatarModelPreset(number).value_or(AvatarModel()));
}

void PlacedAvatar::Place(const AvatarModel& model) {
    _model = model;
    int visit = ++_visit;
    AvatarAssetBundleLoader::Instance()->OnCollectionLoaded(
        {this, [this, visit](const AvatarItemsCollection& catalogue) { if (visit == _visit) Build(catalogue); }},
        {this, [this, visit] { if (visit == _visit) onPlaced(); }});
}

void PlacedAvatar::Build(const AvatarItemsCollection& catalogue) {
    auto& body = Copy(*catalogue.body, &Object());
    // The wheelchair moves need both the machine and a model with a wheelchair; otherwise machine
    // is taken, and without that the catalogue's controller.
    auto& moves = wheelchairMachine && _model.HasWheelchair() ? wheelchairMachine : machine;
    body.Find<Animator>()->machine = moves ? moves : catalogue.gamesController;
    _avatar = body.Find<AvatarVisualiser>();
    Dress();
    onPlaced();
}

void PlacedAvatar::Dress() {
    _seated = pose == AvatarPose::Sit;
    // A copy, so that the enforced wheelchair never gets into _model and is gone again when the
    // avatar stands up.
    auto model = _model;
    // Clothes to sit in, but on the scene's seat.
    if (_seated) model.EnforceWheelchair();
    _avatar->ValidateAndFullyLoadAvatarVisuals(model);
    auto* wheelchair = _avatar->AvatarItemReferences().Find(AvatarItemCategory::Wheelchair);
    if (wheelchair && wheelchair->instance) wheelchair->instance->SetActive(!_seated);
    // Comes after the loading, so that newly made clothes get the layer too.
    _avatar->ApplyLayerToVisualiserAndChildren(Object().Layer());
}

void PlacedAvatar::OnFrame() {
    if (!_avatar) return;
    // Changing between sitting and any other pose changes the clothes, so only then is the avatar
    // dressed again.
    if (_seated != (pose == AvatarPose::Sit)) Dress();
    if (machine) return;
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
