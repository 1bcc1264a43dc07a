#pragma once
#include "engine/animation/FlatFigure.h"
#include "engine/sound/AudioSource.h"
#include "games/animals/hybrids/Animal.h"

namespace Kelvex::Games::Animals {

/// The front of one animal and the back of another.
class HybridAnimal : public Component {
public:
    /// An elephant's front and a tiger's back are an Eleger.
    std::string AnimalName() const;
    int FrontScoreForCategory(AnimalsScoreCategory category) const { return _frontAnimal ? _frontAnimal->ScoreFor(category) : 0; }
    int BackScoreForCategory(AnimalsScoreCategory category) const { return _backAnimal ? _backAnimal->ScoreFor(category) : 0; }
    int TotalScoreForCategory(AnimalsScoreCategory category) const {
        return FrontScoreForCategory(category) + BackScoreForCategory(category);
    }

    /// A permanent half counts and is heard; any other only shows how it would look.
    void SetAnimal(AnimalPart part, const Animal& animal, bool permanent);
    /// Back to the halves that count, but for the one that is being tried out.
    void RevertAnimal(std::optional<AnimalPart> tried = {});

private:
    void Build(SceneObject& half, const std::string& armature, bool moves);
    static void Clear(SceneObject& half);
    void ShowWhatIsMissing();

    /// Where the halves are put.
    Ref<SceneObject> _front, _back;
    Ref<AudioSource> _source;
    AssetRef<FlatFigures> _armatures;
    /// Hides the seam.
    Ref<SceneObject> _belt;
    /// Stand there until a half comes.
    Ref<SceneObject> _noFront, _noBack;

    /// None at first.
    const Animal *_frontAnimal = nullptr, *_backAnimal = nullptr;
    DESCRIBE(HybridAnimal, (Component), _front, _back, _source, _armatures, _belt, _noFront, _noBack)
};

}
