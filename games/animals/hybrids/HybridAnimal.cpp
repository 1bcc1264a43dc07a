/*
 * Builds an animal from two halves that can be changed one by one. Permanent halves are remembered
 * by pointer and give the name and the scores; a half that is tried out only changes the figure on
 * show. Reverting rebuilds the figures from those pointers, so a preview leaves no trace.
 */
#include "games/animals/hybrids/HybridAnimal.h"

#include "core/helpers/TransformExtensions.h"
#include "engine/animation/Animate.h"

namespace Kelvex::Games::Animals {

std::string HybridAnimal::AnimalName() const {
    // The same animal on both sides gives its whole name, and two empty sides give none. With one
    // side filled, the name is just that half's part.
    if (_frontAnimal == _backAnimal) return _frontAnimal ? _frontAnimal->_name.Text() : "";
    return (_frontAnimal ? _frontAnimal->_frontName.Text() : "") + (_backAnimal ? _backAnimal->_backName.Text() : "");
}

namespace {
void Land(SceneObject& half) { Animate::Punch(half, Animate::Of::Scale, {0.1f, -0.2f, 0}, 0.4f, 4); }
}

// Keeps the animal's address, not a copy, so a permanent one must stay where it is in memory for
// as long as it is used here.
void HybridAnimal::SetAnimal(AnimalPart part, const Animal& animal, bool permanent) {
    // Written as "not the other half" so that Both passes this test and the one below.
    if (part != AnimalPart::Back) {
        Build(*_front, animal._armatureFrontName, permanent);
        if (permanent) {
            _frontAnimal = &animal;
            _source->PlayOneShot(animal._soundEffect);
            Land(*_front);
        }
    }
    if (part != AnimalPart::Front) {
        Build(*_back, animal._armatureBackName, permanent);
        if (permanent) {
            _backAnimal = &animal;
            Land(*_back);
        }
    }
    ShowWhatIsMissing();
}

void HybridAnimal::RevertAnimal(std::optional<AnimalPart> tried) {
    // An empty value differs from every part, so without an argument both halves go back. With
    // Front, only the back does.
    if (tried != AnimalPart::Front) {
        if (_frontAnimal) Build(*_front, _frontAnimal->_armatureFrontName, false);
        else Clear(*_front);
    }
    if (tried != AnimalPart::Back) {
        if (_backAnimal) Build(*_back, _backAnimal->_armatureBackName, false);
        else Clear(*_back);
    }
    ShowWhatIsMissing();
}

void HybridAnimal::Build(SceneObject& half, const std::string& armature, bool moves) {
    // While an animal is dragged about, this is asked for in each frame.
    auto figure = half.FindBelow<FlatFigure>();
    if (!figure || figure->Object().Name() != armature) {
        // The old figure goes first, so if none can be made the half stays empty and its
        // placeholder shows.
        Clear(half);
        figure = _armatures->Make(armature, "", &half);
        if (!figure) return;
        // The test above compares this name; without it the figure would be rebuilt in each frame
        // of a drag.
        figure->Object().SetName(armature);
        figure->Object().SetLocalPosition(Vec3(0));
    }
    if (moves) figure->Play(figure->plays);
    else figure->StandAt("idle", 0);
}

void HybridAnimal::Clear(SceneObject& half) { GamesFramework::Utils::TransformExtensions::DestroyChildren(half); }

void HybridAnimal::ShowWhatIsMissing() {
    // Looks at the figures themselves, not at the remembered animals, so a preview hides the
    // placeholder as well.
    bool front = bool(_front->FindBelow<FlatFigure>()), back = bool(_back->FindBelow<FlatFigure>());
    if (_noFront) _noFront->SetActive(!front);
    if (_noBack) _noBack->SetActive(!back);
    if (_belt) _belt->SetActive(front || back);
}

REGISTER_TYPE(HybridAnimal)

}
