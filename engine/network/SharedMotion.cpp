/*
 * Moves an object on other devices as its owner moves it. While the object is ours, OnFrame has
 * Remember note places, and WriteStream sends them with their ages; elsewhere ReadStream queues
 * them and Show blends between the two around a moment slightly past. _places serves both roles,
 * oldest first, so OnFrame empties it when the object changes hands, after Hand has taken a speed
 * from it.
 */
#include "engine/network/SharedMotion.h"

#include "engine/network/Rates.h"

namespace Engine::Network {

REGISTER_TYPE(SharedMotion)

namespace {
/// What a message may take on its way, in seconds.
constexpr double travel = 0.2;
}

// Ten messages a second with five places each make 0.02 seconds.
double SharedMotion::Spacing() { return 1.0 / StreamRate() / perMessage; }

void SharedMotion::OnCreated() {
    _view = Object().Find<NetworkView>();
    if (auto body = Object().Find<Body>()) _kind = body->kind;
}

void SharedMotion::Hand(bool mine) {
    auto body = Object().Find<Body>();
    if (!body) return;
    body->kind = mine ? _kind : BodyKind::Moved;
    if (!mine || _places.size() < 2) return;
    // It goes on as it came.
    auto &from = _places[0], &to = _places[1];
    if (to.at > from.at) body->SetVelocity((to.position - from.position) / float(to.at - from.at));
}

void SharedMotion::OnFrame() {
    bool mine = _view->IsMine();
    // _mine is empty at first, so the first frame runs Hand too.
    if (_mine != mine) {
        Hand(mine);
        _places.clear();
        _mine = mine;
    }
    double now = _view->Connection().SharedTime();
    // At ten messages a second that is 0.1 + 0.2, so 0.3 seconds late.
    if (!mine) Show(now - 1.0 / StreamRate() - travel);
    else if (_places.empty() || now - _places.back().at >= Spacing()) Remember();
}

void SharedMotion::Remember() {
    double now = _view->Connection().SharedTime();
    // The newest is that of the moment; it must not push out one that is still needed.
    if (!_places.empty() && now - _places.back().at < Spacing() / 2) _places.pop_back();
    _places.push_back({now, Object().LocalPosition(), Object().LocalRotation()});
    if (_places.size() > perMessage) _places.pop_front();
}

Values SharedMotion::WriteStream() {
    Remember();
    double now = _view->Connection().SharedTime();
    Values values;
    for (auto& place : _places) {
        // Both signs mean the same turn, so the fourth number follows from the others.
        auto turn = place.rotation.w < 0 ? -place.rotation : place.rotation;
        values.insert(values.end(), {float(now - place.at), place.position, Vec3(turn.x, turn.y, turn.z)});
    }
    return values;
}

void SharedMotion::ReadStream(const Values& values, double sent) {
    for (std::size_t i = 0; i + 2 < values.size(); i += 3) {
        double at = sent - std::get<float>(values[i]);
        // Messages overlap, as each repeats recent places; those already known are passed over.
        if (!_places.empty() && at < _places.back().at + Spacing() / 4) continue;
        auto turn = std::get<Vec3>(values[i + 2]);
        // Rounding may bring the sum over 1, and the root of a negative number would spoil the
        // turn.
        float w = std::sqrt(std::max(0.f, 1 - glm::dot(turn, turn)));
        _places.push_back({at, std::get<Vec3>(values[i + 1]), glm::normalize(Quat(w, turn.x, turn.y, turn.z))});
    }
}

void SharedMotion::Show(double at) {
    while (_places.size() > 1 && _places[1].at <= at) _places.pop_front();
    if (_places.empty() || at < _places[0].at) return;
    auto& from = _places[0];
    // The comparison serves as the index: a lone place is both ends, and the object rests there.
    auto& to = _places[_places.size() > 1];
    float way = to.at > from.at ? float((at - from.at) / (to.at - from.at)) : 0;
    Object().SetLocalPosition(glm::mix(from.position, to.position, way));
    Object().SetLocalRotation(glm::slerp(from.rotation, to.rotation, way));
}

}
