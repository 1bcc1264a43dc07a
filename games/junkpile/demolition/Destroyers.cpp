/*
 * Four ways to knock down a pile, each set off by one call of DestroyPile with the pile's height.
 * Ball, rabbit and weight are set in place, the rabbit with a push as well, and the physics does
 * the rest; the hand is led along its path by OnFrame. Each raises FocusRequired inside
 * DestroyPile, so listeners must be added before that call.
 */
#include "games/junkpile/demolition/Destroyers.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Junkpile {

namespace {

/// Ties `from` to `to` as both stand now.
template <class J>
void Tie(FlatBody& from, FlatBody& to) {
    // The object is inactive while the joint is added, so the joint has its partner before it goes
    // to work.
    auto& object = from.Object();
    bool wasActive = object.IsActive();
    object.SetActive(false);
    object.Add<J>().to = Ref<Body>(&to);
    object.SetActive(wasActive);
}

FlatBody& Make(const Ref<FlatBody>& original, Vec3 at, SceneObject& parent) {
    auto& body = Copy(original, &parent);
    body.Object().SetActive(true);
    body.Object().SetPosition(at);
    return body;
}

}

void DemoBallObject::DestroyPile(float pileHeight) {
    // With a pile 5 high and a chain of 12, height is 2, and ball and chain start level at y 12,
    // ready to swing down.
    float height = HEIGHT_TARGET * pileHeight, y = height + ChainLength - 2;
    auto& ball = Make(BallTemplate, {-ChainLength, y, 0}, Object());
    float radius = ball.Object().Find<Renderer>()->WorldBounds().size.x / 2;
    float width = LinkTemplate->Object().Find<SpriteRenderer>()->Extent().x;
    int count = int(ChainLength / width);
    for (int i = 0; i < count; ++i)
        _links.push_back(Make(LinkTemplate, {radius + 0.7f * width * float(i) - ChainLength, y, 0}, Object()));
    // With three links the hinges run ball to 0, 1 to 0 and 2 to 1, and a rod joins the ball to
    // link 2.
    for (int i = 0; i < count; ++i) {
        auto& link = *_links[std::size_t(i)];
        if (i == 0) {
            Tie<Hinge>(ball, link);
            continue;
        }
        // The last one holds it all.
        if (i == count - 1) link.kind = BodyKind::Moved;
        Tie<Hinge>(link, *_links[std::size_t(i - 1)]);
        if (i == count - 1) Tie<Rod>(ball, link);
    }
    FocusRequired(height, 3);
}

void HandOfGodObject::DestroyPile(float pileHeight) {
    _body = Object().Find<FlatBody>();
    Vec3 size = Object().Find<Collider>()->WorldBounds().size;
    // Aims at the middle of the pile, but not lower than half the hand's own height: a hand 2 high
    // goes to 3 for a pile of 6, and to 1 for a pile of 1.
    float y = std::max(pileHeight / 2, size.y / 2);
    Object().SetPosition({ViewSize() + size.x, y, 0});
    _startPosition = Vec2(Object().Position());
    _endPosition = {0.3f * size.x, y};
    // Starts the sweep; until then _progress stands at BOUNCE_DURATION and OnFrame does nothing.
    _progress = 0;
    FocusRequired(y, 3);
}

void HandOfGodObject::OnFrame() {
    if (_progress >= BOUNCE_DURATION) return;
    _progress += Time::Step();
    if (_progress >= BOUNCE_DURATION) return;
    // The way takes 2 seconds, the extra push 3. After 1.5 seconds the hand has gone 0.75 of the
    // way and is 1 further left, where the curve peaks; by the end the push is back to 0.
    Vec2 at = glm::mix(_startPosition, _endPosition, std::min(_progress / MOVE_DURATION, 1.0f));
    at.x -= _movementCurve.At(_progress / BOUNCE_DURATION);
    _body->GoTo(Vec3(at, 0));
}

void KillerRabbitObject::DestroyPile(float pileHeight) {
    float height = 0.4f * pileHeight;
    auto body = Object().Find<FlatBody>();
    Vec3 size = Object().Find<Collider>()->WorldBounds().size;
    // Spinning on the ground it would kick itself over the pile.
    Object().SetPosition({ViewSize() + size.x, std::max(height - size.y, size.y), 0});
    if (auto puff = Object().FindBelow<ParticleSystem>()) puff->Restart();
    // A force and a torque of one step.
    body->Twist(Vec3(0, 0, body->mass * 700 * Time::FixedStep()));
    // The push is turned against this vector, so the rabbit flies towards a point 6 above the
    // target height.
    Vec2 away = Vec2(Object().Position()) - Vec2(0, height + 6);
    // A vector of no length cannot be normalized.
    if (glm::length(away) > 1e-5f) body->Push(Vec3(glm::normalize(away) * -800.0f * body->mass * Time::FixedStep(), 0));
    FocusRequired(height, 3);
}

void TonWeightObject::DestroyPile(float pileHeight) {
    Object().SetPosition({0, pileHeight + 10, 0});
    FocusRequired(pileHeight, 0.5f);
}

REGISTER_TYPE(DemoBallObject)
REGISTER_TYPE(HandOfGodObject)
REGISTER_TYPE(KillerRabbitObject)
REGISTER_TYPE(TonWeightObject)

}
