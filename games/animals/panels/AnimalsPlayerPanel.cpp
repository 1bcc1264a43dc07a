/*
 * Runs one player's place: who sits there, which halves are dropped on the animal, and what it
 * earns. Dragging and dropping share one path, which finds the half behind a point and then shows
 * or places the animal. Drops told by other devices skip the search and are matched by user id.
 * Points depend on the current category, so that must be set before anything is placed or scored.
 */
#include "games/animals/panels/AnimalsPlayerPanel.h"

#include "engine/physics/Questions.h"
#include "games/animals/panels/AnimalsScoreBloomEffect.h"
#include "online/api/WebAPI.h"

namespace Kelvex::Games::Animals {

using Avatar3D::AvatarThumbnailsRig;

// Who plays here

void AnimalsPlayerPanel::Activate(int userId) {
    // Set before the portrait is requested, which reads the id without testing it.
    _userId = userId;
    _score->SetText(std::to_string(_scoreValue));
    Object().SetActive(true);
    RequestPortrait();
}

void AnimalsPlayerPanel::Deactivate() {
    _userId.reset();
    // Hides the old face, so that the next player isn't shown with it before the new one arrives.
    _headParent->SetActive(false);
    Object().SetActive(false);
}

void AnimalsPlayerPanel::SetColour(Colour colour) {
    for (auto& renderer : _coloured) renderer->OwnMaterial().Set("_Tint", colour);
}

void AnimalsPlayerPanel::RequestPortrait() {
    // Meanwhile somebody else may have got the place.
    auto draw = [this, userId = *_userId](const std::optional<Avatar3D::AvatarModel>& model) {
        auto rig = AvatarThumbnailsRig::OfScene();
        // Compares the id copied at the request with the present one. If player 7 has left and 9
        // sits here when the answer for 7 comes, it is dropped. The portrait takes time too, so
        // its callback checks again.
        if (rig && _userId == userId)
            rig->GetPortrait(model, userId, {this, [this, userId](const AssetRef<Sprite>& face) {
                                                 if (_userId == userId) ShowPortrait(face);
                                             }}, this);
    };
    // Computers have ids of 0 or below and no avatar to fetch, so they are drawn at once without a
    // model.
    if (*_userId <= 0) return draw({});
    // Whoever has no avatar, or one that can't be fetched, gets a face all the same: the same one on all devices.
    ::Synchronisation::WebAPI::Get3DAvatar(
        *_userId, {this, [draw](const Avatar3D::AvatarModelAndVersion& answer) { draw(answer.avatar_data); }},
        {this, [draw](int, const std::string&, const std::string&) { draw({}); }});
}

void AnimalsPlayerPanel::ShowPortrait(const AssetRef<Sprite>& face) {
    _avatarHead->SetHead(face);
    _headParent->SetActive(true);
}

// Halves

std::optional<AnimalPart> AnimalsPlayerPanel::PartBehind(Vec3 point) const {
    constexpr float farAway = 1000;
    // Looks straight along z from the held point. A hit on anything but the two snap objects
    // counts as no half.
    auto hit = Solid::Ray(point, {0, 0, 1}, farAway);
    if (hit && &hit->Object() == _frontSnapPosition.Get()) return AnimalPart::Front;
    if (hit && &hit->Object() == _backSnapPosition.Get()) return AnimalPart::Back;
    return {};
}

AnimalsPlayerPanel::Placement AnimalsPlayerPanel::TestAnimalPlacement(const Animal& animal, Vec3 point, bool permanent) {
    // An empty place takes nothing, which also ensures that there is a user id for the result.
    if (!IsActivated()) return {};
    auto part = PartBehind(point);
    // The computer's drops don't disturb what a child is trying out.
    if (!permanent) _hybridAnimal->RevertAnimal(part);
    if (!part) return {};
    return part == AnimalPart::Front ? PlaceAnimalInFront(animal, permanent) : PlaceAnimalInBack(animal, permanent);
}

void AnimalsPlayerPanel::PlaceAnimal(const Animal& animal, int userId, AnimalPart part) {
    // An empty place has no id and so matches nobody.
    if (_userId != userId) return;
    if (part == AnimalPart::Front) PlaceAnimalInFront(animal, true);
    if (part == AnimalPart::Back) PlaceAnimalInBack(animal, true);
}

AnimalPlacementResult AnimalsPlayerPanel::PlaceAnimalInFront(const Animal& animal, bool permanent) {
    _hybridAnimal->SetAnimal(AnimalPart::Front, animal, permanent);
    // Read after SetAnimal(), since the score comes from the half that has just been stored. A
    // preview changes neither the name nor the points.
    if (permanent) Tell(*_frontScore, *_frontScoreEffect, _hybridAnimal->FrontScoreForCategory(_category));
    return {&animal, *_userId, AnimalPart::Front};
}

AnimalPlacementResult AnimalsPlayerPanel::PlaceAnimalInBack(const Animal& animal, bool permanent) {
    _hybridAnimal->SetAnimal(AnimalPart::Back, animal, permanent);
    if (permanent) Tell(*_backScore, *_backScoreEffect, _hybridAnimal->BackScoreForCategory(_category));
    return {&animal, *_userId, AnimalPart::Back};
}

void AnimalsPlayerPanel::Tell(Text& score, AnimalsScoreBloomEffect& effect, int points) {
    auto name = _hybridAnimal->AnimalName();
    _animalName->SetText(name);
    _nameTag->SetActive(!name.empty());
    score.SetText(std::to_string(points));
    effect.PlayEffect();
}

// Points

void AnimalsPlayerPanel::StartNewCategory(AnimalsScoreCategory category) {
    // Kept for the whole round: later drops and the scoring both look up their points by it.
    _category = category;
    for (auto& text : {_categoryScore, _frontScore, _backScore}) text->Object().SetActive(false);
}

void AnimalsPlayerPanel::ScorePanel() {
    // Takes away a half that is only being tried out, so the figure matches the points.
    _hybridAnimal->RevertAnimal();
    _roundScore = _hybridAnimal->TotalScoreForCategory(_category);
    // With 10 points so far, a front worth 3 and a back worth 4, the round gives 7 and the total
    // is 17.
    _scoreValue += _roundScore;
    _categoryScore->SetText("+" + std::to_string(_roundScore));
    _categoryScore->Object().SetActive(true);
    _frontScore->SetText(std::to_string(_hybridAnimal->FrontScoreForCategory(_category)));
    _backScore->SetText(std::to_string(_hybridAnimal->BackScoreForCategory(_category)));
    _score->SetText(std::to_string(_scoreValue));
    _frontScoreEffect->DisplayAsNormal();
    _backScoreEffect->DisplayAsNormal();
}

void AnimalsPlayerPanel::ScoreAgain() {
    // Only right after ScorePanel() in the same round, as it takes back the points remembered
    // there. If the front now gives 5 instead of 3, then 17 - 7 + 9 makes 19.
    _scoreValue -= _roundScore;
    ScorePanel();
}

REGISTER_TYPE(AnimalsPlayerPanel)

}
