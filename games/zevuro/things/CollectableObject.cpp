/*
 * Gives an item a random picture and, once collected, flies it in an arc into the trolley while it
 * shrinks. Collect fixes both ends of the flight, and OnFrame moves the item along it until the
 * state is Collected.
 */
#include "games/zevuro/things/CollectableObject.h"

#include "games/zevuro/trolley/CartObject.h"

namespace Kelvex::Games::ZeVuro {

const Curve CollectableObject::COLLECTION_CURVE{{{0, 0}, {0.5f, 1.5f}, {1, 0}}};

void CollectableObject::OnCreated() { _spriteRenderer->sprite = RandomItem(Sprites); }

void CollectableObject::Collect(const CartObject& trolley) {
    if (_state != State::Idle) return;
    _state = State::Collecting;
    Object().Find<Collider>()->SetOn(false);
    if (_spot) _spot->SetActive(false);
    Object().SetParent(&trolley.Object());
    // Read only now that the trolley is the parent, so both ends are in its space and the flight
    // keeps up with it.
    _startPosition = Object().LocalPosition();
    // Who sits has the basket on the lap.
    _endPosition = trolley.IsWheelchairCart() ? Vec3(0, Random::Float(0.6f, 0.7f), Random::Float(-0.08f, 0.18f))
                                              : Vec3(0, Random::Float(0.3f, 0.7f), -Random::Float(0.1f, 0.5f));
}

void CollectableObject::OnFrame() {
    if (_state != State::Collecting) return;
    _collectionProgress += Time::Step() / COLLECTION_DURATION;
    float part = SmoothStep(0, 1, _collectionProgress);
    // Halfway through, part is 0.5: the item is 1.5 above the middle of the straight way and at
    // 0.65 of full size.
    Object().SetLocalPosition(glm::mix(_startPosition, _endPosition, part) + Vec3(0, COLLECTION_CURVE.At(part), 0));
    Object().SetLocalScale(std::lerp(1.0f, COLLECTED_SCALE, part));
    if (_collectionProgress >= 1) _state = State::Collected;
}

REGISTER_TYPE(CollectableObject)

}
