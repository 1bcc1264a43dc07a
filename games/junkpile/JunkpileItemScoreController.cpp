/*
 * Shows a number above an object and keeps it there from frame to frame. FollowItem wakes the
 * label, clears what an earlier fade left and works out the offset that OnFrame then adds to the
 * object's position. RiseAndFade ends the following and hands the label to two animations of equal
 * length, one for opacity and one for position.
 */
#include "games/junkpile/JunkpileItemScoreController.h"

#include "core/text/SafeString.h"
#include "engine/physics/FlatColliders.h"

namespace Kelvex::Games::Junkpile {

void JunkpileItemScore::Reset() {
    _fade.Stop();
    _move.Stop();
    scoreRenderer->SetOpacity(1);
}

void JunkpileItemScore::RiseAndFade() {
    _fade = Animate::Value(*scoreRenderer, &CanvasGroup::opacity, &CanvasGroup::SetOpacity, 0, RISE_DURATION,
                           {.onComplete = {this, [this] {
                                               // Hidden first, then opaque again, so the next item
                                               // does not start with an invisible label.
                                               Object().SetActive(false);
                                               scoreRenderer->SetOpacity(1);
                                           }}});
    _move = Animate::Position(Object(), Object().Position() + Vec3(0, RISE_AMOUNT, 0), RISE_DURATION);
}

void JunkpileItemScoreController::SetScore(float value) { itemScore->SetText(Utils::SafeString::Format("{0}", value)); }

void JunkpileItemScoreController::FollowItem(SceneObject& item, const Collider& collider) {
    itemScore->Object().SetActive(true);
    itemScore->Reset();
    _followTransform = item;
    // A box 1 high with the default heightOffset gives 0.5 + 0.5, so the label floats 1 above the
    // item's position.
    _scoreOffset = {0, ReturnHalfOfHeight(collider) + heightOffset, 0};
    // Places the label at once instead of leaving it at its old spot until the next frame.
    OnFrame();
}

float JunkpileItemScoreController::ReturnHalfOfHeight(const Collider& collider) {
    if (auto* box = dynamic_cast<const FlatBox*>(&collider)) return box->Size().y / 2;
    auto* outline = dynamic_cast<const FlatOutline*>(&collider);
    auto points = outline ? outline->Points() : std::vector<Vec2>();
    // Other colliders, and outlines without points, are measured by their world bounds, which
    // change as the item turns.
    if (points.empty()) return collider.WorldBounds().size.y / 2;
    auto [lowest, highest] = std::minmax_element(points.begin(), points.end(), [](Vec2 a, Vec2 b) { return a.y < b.y; });
    return (highest->y - lowest->y) / 2;
}

void JunkpileItemScoreController::RiseAndFade() {
    // Must be let go, or OnFrame would put the label back each frame against the rising animation.
    _followTransform = nullptr;
    itemScore->RiseAndFade();
}

void JunkpileItemScoreController::OnFrame() {
    if (_followTransform) itemScore->Object().SetPosition(_followTransform->Position() + _scoreOffset);
}

REGISTER_TYPE(JunkpileItemScore)
REGISTER_TYPE(JunkpileItemScoreController)

}
