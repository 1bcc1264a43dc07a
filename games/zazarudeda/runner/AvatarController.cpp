#include "games/zazarudeda/runner/AvatarController.h"

#include "engine/log/Log.h"
#include "engine/physics/Body.h"
#include "games/zazarudeda/runner/CollisionController.h"
#include "games/zazarudeda/stage/AvatarCameraController.h"

namespace Kelvex::Games::ZazaruDeda {

void AvatarController::OnCreated() { _avatar->onPlaced.Add({this, &AvatarController::SetUp}); }

void AvatarController::SetUp() {
    if (auto visualiser = _avatar->Avatar()) {
        _animator = visualiser->Object().Find<Animator>();
    } else {
        Log::Error("[AvatarController] AvatarAssetBundleLoader.Collection is null.");
        _standIn->SetActive(true);
    }
    _character = _avatar->Object();
    _character->SetTag("Player");
    _character->Add<RigidBody>().kind = BodyKind::Moved;
    _parentTransform = SceneObject::Create(AVATAR_PARENT_NAME);
    _character->SetParent(&*_parentTransform, Keep::LocalPose);
    // At the parent's origin, so that the parent's way is the street's middle and local x is free
    // for steering.
    _character->SetLocalPosition({0, 0, 0});
    _avatarCameraController->StartGame();
    // Has to follow the lines above, as it reads Character().
    _collisionController->StartGame();
}

void AvatarController::OnFrame() {
    if (auto visualiser = _avatar->Avatar()) visualiser->WheelchairRun();
}

REGISTER_TYPE(AvatarController)

}
