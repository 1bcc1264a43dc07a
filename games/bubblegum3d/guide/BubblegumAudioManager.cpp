/*
 * Ties sounds to what happens in play. Gums and sweets are made as the game goes on, so it listens
 * to their makers and hooks onto the explosion of each new one.
 */
#include "games/bubblegum3d/guide/BubblegumAudioManager.h"

#include "games/bubblegum3d/gum/BombComponent.h"
#include "games/bubblegum3d/gum/GumDraggingController.h"
#include "games/bubblegum3d/levels/StarRatingController.h"
#include "games/bubblegum3d/sweets/CandyObjectCreator.h"

namespace Kelvex::Games::Bubblegum3D {

void BubblegumAudioManager::OnCreated() {
    _ratingEvents->AwardRating.Add({this, &BubblegumAudioManager::PlayRatingSound});
    _gumDragEvents->GumCreated.Add({this, [this](GumObject& gum) { gum.Explode.Add({this, &BubblegumAudioManager::PlayGumBombSound}); }});
    _creationEvents->Create.Add({this, [this](CandyGameObject& candy) {
                                     if (auto bomb = candy.Object().Find<BombComponent>()) bomb->Explode.Add({this, &BubblegumAudioManager::PlayGlassShatterSound});
                                 }});
}

void BubblegumAudioManager::PlayRatingSound(int stars) {
    // Two stars play Stars[1]. No stars are silent, and at() throws if the list is shorter than
    // the rating.
    if (stars > 0) _audioSource->PlayOneShot(Stars.at(std::size_t(stars - 1)));
}

REGISTER_TYPE(BubblegumAudioManager)

}
