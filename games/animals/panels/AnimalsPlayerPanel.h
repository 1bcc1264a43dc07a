#pragma once
#include "avatars/flat/CharacterController.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/ui/Text.h"
#include "games/animals/hybrids/HybridAnimal.h"

namespace Kelvex::Games::Animals {

class AnimalsScoreBloomEffect;

/// Which half of whose animal has become another one.
struct AnimalPlacementResult {
    const Animal* _animal = nullptr;
    int _userId = 0;
    AnimalPart _animalPart = AnimalPart::Front;
};

/// A player's place in the ring: the mixed animal on its podium, the player's face and points.
class AnimalsPlayerPanel : public Component {
public:
    using Placement = std::optional<AnimalPlacementResult>;

    /// For that learner, or a computer with an id of 0 or below.
    void Activate(int userId);
    /// Nobody plays here.
    void Deactivate();
    bool IsActivated() const { return _userId.has_value(); }
    void SetColour(Colour colour);

    /// Shows what the animal would look like where it is held, if that is over one of the two halves.
    Placement ShowDraggedAnimal(const Animal& animal, Vec3 point) { return TestAnimalPlacement(animal, point, false); }
    void HideDraggedAnimal() { _hybridAnimal->RevertAnimal(); }
    Placement PlaceAnimal(const Animal& animal, Vec3 point) { return TestAnimalPlacement(animal, point, true); }
    /// As another device tells it, if it is about this player.
    void PlaceAnimal(const Animal& animal, int userId, AnimalPart part);

    void StartNewCategory(AnimalsScoreCategory category);
    /// Adds what the animal is worth in this round.
    void ScorePanel();
    /// The same round once more, with another half.
    void ScoreAgain();
    int Score() const { return _scoreValue; }

    void OnCreated() override { Deactivate(); }

private:
    /// The half before which something is held.
    std::optional<AnimalPart> PartBehind(Vec3 point) const;
    Placement TestAnimalPlacement(const Animal& animal, Vec3 point, bool permanent);
    AnimalPlacementResult PlaceAnimalInFront(const Animal& animal, bool permanent);
    AnimalPlacementResult PlaceAnimalInBack(const Animal& animal, bool permanent);
    void RequestPortrait();
    void ShowPortrait(const AssetRef<Sprite>& face);
    /// What the new half is worth, and how the animal is called now.
    void Tell(Text& score, AnimalsScoreBloomEffect& effect, int points);

    /// Hidden until there is a face.
    Ref<SceneObject> _headParent;
    Ref<GamesFramework::Characters::Head> _avatarHead;
    Ref<Text> _score;
    /// Over the two halves, for what is dropped there.
    Ref<SceneObject> _frontSnapPosition, _backSnapPosition;
    Ref<Text> _categoryScore, _frontScore, _backScore;
    Ref<AnimalsScoreBloomEffect> _frontScoreEffect, _backScoreEffect;
    Ref<Text> _animalName;
    /// Hidden while the animal has no name.
    Ref<SceneObject> _nameTag;
    Ref<HybridAnimal> _hybridAnimal;
    /// Takes the player's colour.
    std::vector<Ref<Renderer>> _coloured;

    AnimalsScoreCategory _category = AnimalsScoreCategory::Strength;
    int _scoreValue = 0, _roundScore = 0;
    std::optional<int> _userId;
    DESCRIBE(AnimalsPlayerPanel, (Component), _headParent, _avatarHead, _score, _frontSnapPosition, _backSnapPosition, _categoryScore,
             _frontScore, _frontScoreEffect, _backScore, _backScoreEffect, _animalName, _nameTag, _hybridAnimal, _coloured)
};

}
