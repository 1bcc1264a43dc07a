/*
 * Turns the share of a tower that was knocked off into nought to three stars and shows them.
 * LevelComplete leads to ComputeRating; AwardRating is raised straight away, while
 * RatingAnimationDone waits for the end of the sequence that ShowRating starts.
 */
#include "games/bubblegum3d/levels/StarRatingController.h"

#include "engine/animation/Animate.h"
#include "engine/camera/Camera.h"
#include "engine/ui/Rectangle.h"
#include "games/bubblegum3d/levels/CandyCollector.h"

namespace Kelvex::Games::Bubblegum3D {

void RatingStars::OnCreated() {
    _renderer = Object().Find<SpriteRenderer>();
    initialPosition = Object().Position();
}

void RatingStars::ShowRating(int stars, Callback<> then) {
    // Indexed by the number of stars. Nought has no picture, yet the sequence still runs and
    // `then` still comes; a number outside 0 to 3 returns without it.
    const AssetRef<Sprite> pictures[] = {nullptr, OneStar, TwoStars, ThreeStars};
    if (stars < 0 || stars > 3) return;
    _renderer->sprite = pictures[stars];
    _renderer->colour.a = 0;
    auto& object = Object();
    object.SetPosition(initialPosition);
    object.SetLocalScale(0);

    auto corners = Rectangle::Of(*target)->WorldCorners();
    // The average of two opposite corners is the middle of the target.
    Vec3 score = Camera::Main()->ScreenToWorld(Vec3(Vec2(corners[0] + corners[2]) * 0.5f, 0));
    auto grow = [&object](float size, float seconds) { return [&object, size, seconds] { return Animate::Scale(object, Vec3(size), seconds); }; };
    auto fade = [this](float opacity) {
        return [this, opacity] {
            return Animate::Value(*_renderer, [this] { return _renderer->colour.a; }, [this](float a) { _renderer->colour.a = a; }, opacity, 0.3f);
        };
    };
    // The appended steps end at 0.3, 0.4, 2.9 and 3.2 seconds, so what is inserted at 2.9 flies
    // and fades while the stars shrink. Whoever changes an earlier length must move 2.9 along with
    // it.
    Sequence()
        .Append(grow(2.5f, 0.3f))
        .Join(fade(1))
        .Append(grow(2, 0.1f))
        .Interval(2.5f)
        .Append(grow(0, 0.3f))
        .Insert(2.9f, [&object, score] { return Animate::Position(object, {Vec2(score), 0}, 0.3f); })
        .Insert(2.9f, fade(0))
        .Start(*this, {.onComplete = std::move(then)});
}

void StarRatingController::OnCreated() { _candyCollectorEvents->LevelComplete.Add({this, &StarRatingController::OnLevelComplete}); }

int StarRatingController::ComputeRating(float share) {
    // Each limit belongs to the lower rating: 0.5 is one star, 0.8 is two. Shares above 1 give
    // three.
    if (share <= 0) return 0;
    if (share <= 0.5f) return 1;
    return share <= 0.8f ? 2 : 3;
}

void StarRatingController::OnLevelComplete(float share) {
    int stars = ComputeRating(share);
    AwardRating(stars);
    _ratingStars->ShowRating(stars, {this, [this] { RatingAnimationDone(); }});
}

REGISTER_TYPE(RatingStars)
REGISTER_TYPE(StarRatingController)

}
