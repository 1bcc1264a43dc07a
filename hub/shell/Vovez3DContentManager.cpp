/*
 * Puts the camera at one of three markers and switches the objects that belong to the default one.
 * The chosen position is kept, so that late frames can set the camera there again.
 */
#include "hub/shell/Vovez3DContentManager.h"

using enum Vovez3DCameraPosition;

void Vovez3DContentManager::SetCameraPositionAndRotation(Vovez3DCameraPosition position) {
    _position = position;
    PlaceCamera();
    for (auto& object : shownAtDefault) object->SetActive(position == DefaultCameraPos);
}

void Vovez3DContentManager::PlaceCamera() {
    auto& marker = _position == ShowingRewardAgainCameraPos       ? showingRewardAgainCameraTransform
                   : _position == ShowingRewardInitiallyCameraPos ? showingRewardInitiallyCameraTransform
                                                                  : defaultCameraTransform;
    cameraGameObject->SetLocalPosition(marker->Position());
    cameraGameObject->SetLocalEuler(marker->LocalEuler());
}

void Vovez3DContentManager::OnLateFrame() {
    // At the default marker the camera is placed once and then left alone.
    if (_position != DefaultCameraPos) PlaceCamera();
}

REGISTER_TYPE(Vovez3DContentManager)
