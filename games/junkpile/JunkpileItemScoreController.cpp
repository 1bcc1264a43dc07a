#include "games/junkpile/JunkpileItemScoreController.h"

#include "core/text/SafeString.h"

namespace Kelvex::Games::Junkpile {

void JunkpileItemScore::Reset() {
    _fade.Stop();
    _move.Stop();
    scoreRenderer->SetOpacity(1);
}

void JunkpileItemScore::RiseAndFade() {
    _fade = Animate::Value(*scoreRenderer, &CanvasGroup::opacity, &CanvasGroup::SetOpacity, 0, RISE_DURATION,
                           {.onComplete = {this, [this] {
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
    _scoreOffset = {0, ReturnHalfOfHeight(collider) + heightOffset, 0};
    OnFrame();
}

void JunkpileItemScoreController::RiseAndFade() {
    _followTransform = nullptr;
    itemScore->RiseAndFade();
}

void JunkpileItemScoreController::OnFrame() {
    if (_followTransform) itemScore->Object().SetPosition(_followTransform->Position() + _scoreOffset);
}

REGISTER_TYPE(JunkpileItemScore)
REGISTER_TYPE(JunkpileItemScoreController)

}
