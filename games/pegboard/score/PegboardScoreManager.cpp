/*
 * Takes score messages, plays the effect for the object that was hit, adds its points and hands
 * the total to the score display. Gems and slots also shake the camera through the manager, and
 * slots set off the gleam and the flying scenery. Particles and floating numbers are made from
 * pooled templates; a number is released when its sequence completes, so its last step must be
 * reached before it can be used again.
 */
#include "games/pegboard/score/PegboardScoreManager.h"

#include "engine/drawing/ParticleSystem.h"

namespace Kelvex::Games::Pegboard {

using CannonBall::Poolable;

namespace {
Animation Fade(SpriteRenderer& sprite, float to, float seconds) {
    return Animate::Value(
        sprite, [](const SpriteRenderer& s) { return s.colour.a; }, [](SpriteRenderer& s, float alpha) { s.colour.a = alpha; }, to, seconds);
}
Animation Fade(const SceneObject& text, float to, float seconds) {
    return Animate::Value(*text.FindBelow<Text>(), &Graphic::Opacity, &Graphic::SetOpacity, to, seconds);
}
Animation MoveToHeight(SceneObject& object, float height, float seconds) {
    Vec3 at = object.LocalPosition();
    return Animate::LocalPosition(object, {at.x, height, at.z}, seconds);
}
}

void PegboardScoreManager::OnEnter() {
    // ShineTween moves the object, so the place where a gleam begins has to be kept.
    if (shineObject) shineObjectStartPos = shineObject->Object().LocalPosition();
    sceneName = World::Now().ActiveScene().Name();
}

void PegboardScoreManager::ProcessJob(const PegboardMessage& message) {
    if (auto* score = dynamic_cast<const PegboardScoreStateMessage*>(&message)) ProcessScoreStateMessage(*score);
}

void PegboardScoreManager::ProcessScoreStateMessage(const PegboardScoreStateMessage& message) {
    auto& object = message.ScoreObject();
    int points = message.PointAmount();
    auto rank = message.PegboardPointRank();
    switch (message.ScoreType()) {
        case PegboardScoreTypeEnum::BoardPeg:
            // Hitting the same peg twice in a row skips the effect, but the points below still
            // count.
            BoardPegsVFXTween(object);
            SetCurScore(curScore + points);
            break;
        case PegboardScoreTypeEnum::Gem:
            GemVFXTween(object, points);
            ++gemsCollected;
            GemCameraShakeReaction();
            SetCurScore(curScore + points);
            break;
        case PegboardScoreTypeEnum::Slot:
            // A rank that is neither High nor Medium is treated as low, here and in the shake.
            PointsSlotVFXTween(object, points, rank == PegboardPointEnum::High ? slotParticleHigh : rank == PegboardPointEnum::Medium ? slotParticleMedium : slotParticleLow);
            SetCurScore(curScore + points);
            SlotScoreReactions(rank);
            break;
    }
}

void PegboardScoreManager::SetCurScore(int score) {
    curScore = score;
    scoreUI->UpdateScoreText(score);
    // Sent at each call from 1300 on, not just when the line is crossed, so listeners must cope
    // with repeats.
    if (score >= PEGBOARD_ACHIEVEMENT_SCORE && sceneName == "Pegboard")
        MessageBroker::Instance().PublishMessage(Message("Reached Target Score in Vaveza Varudev"));
}

void PegboardScoreManager::SlotScoreReactions(PegboardPointEnum rank) {
    Shake(rank == PegboardPointEnum::High ? highScoreShakeValues : rank == PegboardPointEnum::Medium ? mediumScoreShakeValues : lowScoreShakeValues);
    ShineTween(rank);
    // A high landing starts the alien and a medium one the stars; a low one starts neither. A path
    // still in flight ignores the call, so quick landings do not restart it.
    if (rank == PegboardPointEnum::High && alienPath) alienPath->StartAlienMovement();
    if (rank != PegboardPointEnum::Medium) return;
    for (auto& path : starPaths)
        if (path) path->StartAlienMovement();
}

void PegboardScoreManager::Shake(const PegboardScoreShakeValues& values) {
    // One message object serves all shakes, so both values are overwritten before it is sent.
    cameraShakeStateMessage.shakeDuration = values.shakeDuration;
    cameraShakeStateMessage.shakeAmplitude = values.shakeAmplitude;
    pegboardManager->ProcessJob(cameraShakeStateMessage);
}

void PegboardScoreManager::ShineTween(PegboardPointEnum rank) {
    auto& picture = rank == PegboardPointEnum::High ? rainbowSprite : gradientSprite;
    if (!shineObject || !picture) return;
    // The old gleam must end first: it moves the same object and would switch it off on
    // completion.
    shineSequence.Stop();
    auto& shine = shineObject->Object();
    shine.SetLocalPosition({shineObjectStartPos.x, shineObjectStartPos.y, 0});
    shineObject->sprite = picture;
    shineObject->colour.a = 0;
    shine.SetActive(true);
    // The two fields named Speed are durations in seconds, so larger values are slower. With the
    // defaults the gleam takes 0.1 + 1 + 1 = 2.1 seconds.
    shineSequence = Sequence()
                        .Append([this] { return Fade(*shineObject, 1, 0.1f); })
                        .Append([this] { return Animate::LocalPosition(shineObject->Object(), {shineEndPos.x, shineEndPos.y, 0}, shineMovementSpeed); })
                        .Append([this] { return Fade(*shineObject, 0, shineFadeoutSpeed); })
                        .Start(*this, {.onComplete = {this, [this] { shineObject->Object().SetActive(false); }}});
}

void PegboardScoreManager::Sparkle(const Ref<Poolable>& particles, const SceneObject& at) {
    if (!particles) return;
    auto& bits = InstantiateTemplate(particles).Object();
    bits.SetPosition(at.Position());
    // A pooled effect may have played before, so it is started afresh.
    if (auto system = bits.FindBelow<ParticleSystem>()) system->Restart();
}

// The caller has to release what it gets, and must expect an empty reference.
Ref<Poolable> PegboardScoreManager::FloatPoints(int points, const SceneObject& at) {
    if (!pointsAmountTextTemplate) return {};
    auto& text = InstantiateTemplate(pointsAmountTextTemplate);
    text.Object().SetPosition(at.Position());
    text.Object().FindBelow<Text>()->SetText(std::to_string(points));
    return text;
}

Animation PegboardScoreManager::Tremble(SceneObject& text) const {
    return Animate::Shake(text, Animate::Of::LocalEuler, Vec3(shakeStrength), shakeTweenTime, shakeVibrato, shakeRandomness);
}

void PegboardScoreManager::PointsSlotVFXTween(SceneObject& slot, int points, const Ref<Poolable>& particles) {
    Sparkle(particles, slot);
    IncreaseAndThenRestoreTheSlotRendererSortingOrder(slot, slotScaleTweenTime);
    Animate::Punch(slot, Animate::Of::Scale, slotPunchSize, slotScaleTweenTime, slotVibrato, slotElasticity);
    auto text = FloatPoints(points, slot);
    if (!text) return;
    Ref<SceneObject> shown = text->Object();
    float start = shown->LocalPosition().y;
    // A gem's number ends fully transparent and comes from the same template, so a reused one has
    // to be made visible again.
    Fade(*shown, 1, 0);
    // With the defaults: 1 second to the height -3.66, 2 of trembling, 0.2 to -3.56 and 1 back to
    // the start, 4.2 in all. The heights are local positions, not distances.
    Sequence()
        .Append([=, this] { return MoveToHeight(*shown, moveYAmount, moveYTweenTime); })
        .Append([=, this] { return Tremble(*shown); })
        .Append([=, this] { return MoveToHeight(*shown, moveYAmount + 0.1f, 0.2f); })
        .Append([=, this] { return MoveToHeight(*shown, start, moveYTweenTime); })
        .Start(*this, {.onComplete = {this, [text] { text->Release(); }}});
}

void PegboardScoreManager::IncreaseAndThenRestoreTheSlotRendererSortingOrder(SceneObject& slot, float seconds) {
    auto sprite = slot.Find<SpriteRenderer>();
    if (!sprite) return;
    // Counting up and down, rather than setting a fixed order, lets hits overlap: 5 goes to 6 and
    // 7, then back through 6 to 5.
    ++sprite->drawOrder;
    Animate::Call(*sprite, seconds, [sprite] { --sprite->drawOrder; });
}

void PegboardScoreManager::GemVFXTween(SceneObject& gem, int points) {
    Sparkle(gemParticleTemplate, gem);
    if (auto text = FloatPoints(points, gem)) {
        Ref<SceneObject> shown = text->Object();
        // Starts transparent, as the first step fades it in while it trembles.
        Fade(*shown, 0, 0);
        Sequence()
            .Append([=] { return Fade(*shown, 1, 0.2f); })
            .Join([=, this] { return Tremble(*shown); })
            .Append([=] { return Fade(*shown, 0, 0.2f); })
            .Start(*this, {.onComplete = {this, [text] { text->Release(); }}});
    }
    // Despite the name, gemPunchSize is the scale the gem ends at, with its own depth kept; then
    // the gem is switched off.
    Animate::Scale(gem, Vec3(gemPunchSize, gem.LocalScale().z), gemScaleTweenTime, {.onComplete = {&gem, [&gem] { gem.SetActive(false); }}});
}

void PegboardScoreManager::BoardPegsVFXTween(SceneObject& peg) {
    // For hits on pegs A, A, B, A the effect plays three times. This keeps a marble bouncing on
    // one peg from piling up punches.
    if (previousPeg == peg) return;
    previousPeg = peg;
    // Zero means that no peg has been measured yet.
    if (pegStartSize == Vec2(0)) pegStartSize = Vec2(peg.LocalScale());
    // An earlier punch may still be under way, and the new one should begin from the resting size.
    peg.SetLocalScale(Vec3(pegStartSize, peg.LocalScale().z));
    Sparkle(pegParticleTemplate, peg);
    Animate::Punch(peg, Animate::Of::Scale, pegPunchSize, pegScaleTweenTime, pegVibrato, pegElasticity);
}

REGISTER_TYPE(PegboardScoreShakeValues)
REGISTER_TYPE(PegboardScoreManager)

}
