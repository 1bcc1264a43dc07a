/*
 * Runs a player's mirror: a new score changes the number, pops the "+1" and brings a customer with
 * a new face and hair. Name and board pulse by themselves from the start.
 */
#include "games/haircut/players/HairCutPlayer.h"

#include "avatars/look/PlacedAvatar.h"
#include "engine/input/Input.h"
#include "framework/game/Kit.h"
#include "games/haircut/faces/FaceGenerator.h"

namespace Kelvex::Games::Haircut {

void HaircutTextPulse::OnStarted() {
    startSize = Vec2(nameText->LocalScale());
    plusOne->SetOpacity(0);
    for (auto& thing : {nameText, scoreBoard})
        Animate::Scale(*thing, Vec3(scaleSize, 1), scaleTimer, {.easing = easeType, .loops = 0, .loop = Motion::Loop::BackAndForth});
}

void HaircutTextPulse::PopPlusOne() {
    auto& object = plusOne->Object();
    // Size is animated on the object and colour on the text, so both are stopped; otherwise an
    // earlier pop would work against this one.
    Animate::StopAllOf(object);
    Animate::StopAllOf(*plusOne);
    plusOne->SetOpacity(1);
    object.SetLocalScale(Vec3(startSize, 1));
    Animate::Scale(object, Vec3(scalePlusOneSize, 1), scalePlusOneTimer, {.easing = easeType});
    Animate::Value(*plusOne, &Graphic::GetColour, &Graphic::SetColour, alpha, alphaTimer, {.easing = easeType});
}

void RandomPostHairCut::SetRandomHair() {
    hairCut->sprite = RandomItem(postCutSprites);
    // Hair and brows share one draw, so their colours match.
    hairCut->colour = eyeBrows->colour = RandomItem(hairColour);
}

void RandomPostHairCut::OnFrame() {
    if (Input::KeyWentDown(Key::O) && MayPlay()) SetRandomHair();
}

void HairCutPlayer::OnStarted() {
    // Just one of the two is active: the dog for the player's own mirror, the avatar for others.
    playerChar->SetActive(!isMine);
    mascotAnimator->Object().SetActive(isMine);
    faceGenerator->RandomizeFace();
}

void HairCutPlayer::ShowPlayer(int userId) {
    if (auto avatar = playerChar->Find<Avatar3D::PlacedAvatar>()) avatar->Show(userId);
}

void HairCutPlayer::SetScore(int value) {
    score = value;
    scoreInGame->SetText(std::to_string(value));
    textAnimator->PopPlusOne();
    postHaircut->SetRandomHair();
    faceGenerator->RandomizeFace();
}

void HairCutPlayer::Play(const std::string& move) {
    // The upper bound is left out, so "cheer" becomes "cheer1" or "cheer2".
    if (mascotAnimator) mascotAnimator->SetTrigger(move + std::to_string(Random::Int(1, 3)));
}

REGISTER_TYPE(HaircutTextPulse)
REGISTER_TYPE(RandomPostHairCut)
REGISTER_TYPE(HairCutPlayer)

}
