/*
 * Keeps minimap entries by player index, and turns the z of each assigned stoner into the fill of
 * a ring on every frame. Add() fills an entry at once, while the face arrives later through a
 * callback from the portrait rig. Lookups go through At(), so an index without an entry is passed
 * over quietly.
 */
#include "games/zezovadavevoza/view/ZezovadaVevozaMinimapController.h"

#include <numbers>

#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "games/zezovadavevoza/stoners/Stoner.h"

namespace Kelvex::Games::ZezovadaVevoza {

void MinimapStoner::Assign(Stoner& stoner) {
    _stoner = stoner;
    // Stays hidden until SetFace(), so that an entry used again does not show the face of the
    // player before.
    _faceImage->Object().SetActive(false);
    Object().SetActive(true);
}

void MinimapStoner::SetFace(const AssetRef<Sprite>& face) {
    _faceImage->SetSprite(face);
    _faceImage->Object().SetActive(true);
}

void MinimapStoner::SetName(const std::string& nickname) {
    if (_nameText) _nameText->SetText(nickname);
}

void MinimapStoner::Unassign() {
    _stoner = nullptr;
    Object().SetActive(false);
}

void MinimapStoner::OnFrame() {
    // The way leads towards negative z, and the arctangent flattens it out: z = -20 gives
    // atan(-1), which is a half-full ring, and z = -60 gives about 0.8. A positive z would come
    // out negative and is clamped to 0.
    if (_stoner) _radialProgressBar->fillAmount = glm::clamp(-2 / std::numbers::pi_v<float> * std::atan(_stoner->Position().z * SPEED_MODIFIER), 0.0f, 1.0f);
}

MinimapStoner* ZezovadaVevozaMinimapController::At(int index) const {
    return index >= 0 && index < int(_minimapStoners.size()) ? _minimapStoners[std::size_t(index)].Get() : nullptr;
}

void ZezovadaVevozaMinimapController::Add(Stoner& stoner, int playerNumber, const std::string& nickname) {
    if (auto* entry = At(playerNumber)) entry->Assign(stoner), entry->SetName(nickname);
}

void ZezovadaVevozaMinimapController::AddHead(const Avatar3D::AvatarModel& model, int playerNumber) {
    auto* entry = At(playerNumber);
    auto rig = Avatar3D::AvatarThumbnailsRig::OfScene();
    // The callback keeps the number and not the entry, so GotHead() looks again at who is there
    // when the picture is ready.
    if (entry && rig)
        rig->GetPortrait(model, playerNumber, {this, [this, playerNumber](const AssetRef<Sprite>& face) { GotHead(playerNumber, face); }}, entry);
}

void ZezovadaVevozaMinimapController::GotHead(int playerNumber, const AssetRef<Sprite>& face) {
    // Who has left meanwhile has no face any more.
    if (auto* entry = At(playerNumber); entry && entry->IsAssigned()) entry->SetFace(face);
}

void ZezovadaVevozaMinimapController::UpdateNickname(int playerIndex, const std::string& nickname) {
    if (auto* entry = At(playerIndex)) entry->SetName(nickname);
}

void ZezovadaVevozaMinimapController::RemoveHead(int playerIndex) {
    if (auto* entry = At(playerIndex)) entry->Unassign();
}

REGISTER_TYPE(MinimapStoner)
REGISTER_TYPE(ZezovadaVevozaMinimapController)

}
