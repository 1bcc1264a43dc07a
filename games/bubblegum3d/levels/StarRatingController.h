#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

class CandyCollector;

/// The stars of a tower: they pop up in the middle and fly to the score.
class RatingStars : public KelvexGameObject {
public:
    /// `then` comes when they are gone.
    void ShowRating(int stars, Callback<> then);
    void OnCreated() override;

private:
    /// On the interface.
    Ref<SceneObject> target;
    AssetRef<Sprite> OneStar, TwoStars, ThreeStars;
    Ref<SpriteRenderer> _renderer;
    Vec3 initialPosition{0};
    DESCRIBE(RatingStars, (KelvexGameObject), target, OneStar, TwoStars, ThreeStars)
};

/// Gives up to three stars for what was knocked off.
class StarRatingController : public Component {
public:
    Event<int> AwardRating;
    Event<> RatingAnimationDone;

    static int ComputeRating(float share);
    void OnCreated() override;

private:
    void OnLevelComplete(float share);

    Ref<CandyCollector> _candyCollectorEvents;
    Ref<RatingStars> _ratingStars;
    DESCRIBE(StarRatingController, (Component), _candyCollectorEvents, _ratingStars)
};

}
