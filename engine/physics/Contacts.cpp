/*
 * Turns the touches of a step into beginnings, stays and ends. `Update` sorts them by key, walks
 * them side by side with the pairs of the step before, which are in the same order, and then has
 * `Tell` call the hooks. Between steps `End` only marks pairs, and the next `Update` reports them.
 * Each side of a pair remembers whether it heard the beginning, which decides what else it hears.
 */
#include "engine/physics/Contacts.h"

#include "engine/object/Guard.h"

namespace Engine {

namespace {

/// Whether it can still be met: not switched off, destroyed or about to be.
bool IsThere(const Ref<Collider>& collider) {
    return collider && collider->IsLive() && !collider->Object().IsDoomed();
}

}

// Only sets flags, so `_pairs` keeps its size even when a hook causes this call while `Update`
// goes through it.
void Contacts::End(int number) {
    for (auto& pair : _pairs) pair.isOver |= pair.Has(number);
}

void Contacts::Update(std::vector<Touching>& touching) {
    Sort(touching);
    auto before = std::exchange(_pairs, {});
    _pairs.reserve(_order.size());
    std::vector<Pair> ended;
    auto old = before.begin();
    for (auto& [key, found] : _order) {
        // Old pairs with a smaller key touch no more. One with the same key that was marked over
        // ends here too, and the touch found now may begin a new pair below.
        for (; old != before.end() && (old->key < key || (old->key == key && old->isOver)); ++old)
            ended.push_back(std::move(*old));
        if (old != before.end() && old->key == key && !old->isOver) {
            // Moving the old pair on keeps its listeners and what each side was told.
            _pairs.push_back(std::move(*old++));
            _pairs.back().isNew = false;
        } else if (found->firm) {
            // Only a firm touch begins a pair; one that is not firm merely keeps a known pair
            // going.
            _pairs.push_back({.key = key, .sides = {SideOf(*found->a), SideOf(*found->b)}});
        } else {
            continue;
        }
        // Points into the caller's list, so it holds only during this call. `Tell` reads it only
        // at a beginning.
        _pairs.back().touching = found;
    }
    std::move(old, before.end(), std::back_inserter(ended));

    // Hooks run only from here on, when `_pairs` is complete. Triggers go through all their stages
    // before contacts; within each kind, ends come before beginnings.
    for (bool trigger : {true, false}) {
        auto tell = [&](std::vector<Pair>& pairs, Stage stage, auto which) {
            for (auto& pair : pairs)
                if (pair.IsTrigger() == trigger && which(pair))
                    for (int side : {0, 1}) Tell(pair, side, stage);
        };
        tell(ended, Stage::End, [](auto&) { return true; });
        tell(_pairs, Stage::Begin, [](auto& pair) { return pair.isNew; });
        if (trigger) tell(_pairs, Stage::Stay, [](auto& pair) { return !pair.isNew; });
    }
}

Contacts::Side Contacts::SideOf(Collider& collider) {
    Side side{.collider = collider, .body = collider._body, .listeners = {&collider.Object()}};
    // The second place stays empty when body and collider share an object, which would otherwise
    // hear everything twice.
    if (collider._body && &collider._body->Object() != &collider.Object())
        side.listeners[1] = &collider._body->Object();
    return side;
}

void Contacts::Sort(std::vector<Touching>& all) {
    _order.clear();
    for (auto& touching : all) {
        // A pair that has been told to ignore each other drops out here and so ends with this
        // update.
        if (!MayMeet(*touching.a, *touching.b)) continue;
        // The smaller number goes first, so a pair has the same key whichever way round it was
        // found. The normals turn along with the swap.
        if (touching.a->_number > touching.b->_number) {
            std::swap(touching.a, touching.b);
            for (auto& point : touching.points) point.normal = -point.normal;
        }
        // Bit 62 is set for contacts and clear for triggers, which therefore sort first. Below it
        // stand two numbers of 31 bits: a contact of 3 and 7 gets 1 << 62 | 3 << 31 | 7.
        std::uint64_t contact = !touching.a->trigger && !touching.b->trigger;
        _order.emplace_back(
            contact << 62 | std::uint64_t(touching.a->_number) << 31 | std::uint64_t(touching.b->_number),
            &touching);
    }
    std::sort(_order.begin(), _order.end());
    // The parts of two colliders may touch in several places.
    auto last = _order.begin();
    // Merges equal keys in place: `last` is the newest entry kept, and `next` runs ahead.
    for (auto next = last; next != _order.end(); ++next) {
        if (next == last) continue;
        if (next->first != last->first) {
            *++last = *next;
            continue;
        }
        auto &known = *last->second, &more = *next->second;
        known.firm |= more.firm;
        // Points beyond the room of the first touch are dropped: with room for 4, 3 and 2 points
        // make 4.
        for (int i = 0; i < more.pointCount && known.pointCount < int(known.points.size()); ++i)
            known.points[std::size_t(known.pointCount++)] = more.points[std::size_t(i)];
    }
    // With an empty list `last` is the end, and `last + 1` must not be formed.
    if (last != _order.end()) _order.erase(last + 1, _order.end());
}

namespace {

template <class Hook>
void Call(SceneObject& object, const char* name, void (Hook::*call)(Contact&), Contact& contact) {
    // Goes by index and asks for the count each time, because a hook may add or remove components.
    for (int i = 0; i < object.ComponentCount(); ++i) {
        auto& component = object.ComponentAt(i);
        if (!component.IsLive()) continue;
        // The hooks are no bases of `Component`, so only a dynamic cast finds them.
        if (auto* hook = dynamic_cast<Hook*>(&component))
            Guard(name, &component, [&] { (hook->*call)(contact); });
    }
}

}

void Contacts::Tell(Pair& pair, int side, Stage stage) {
    auto &own = pair.sides[std::size_t(side)], &other = pair.sides[std::size_t(1 - side)];
    // An end goes to whoever heard the beginning, even if a collider is gone by now. The other
    // stages need both to be there; a side that misses its beginning for that reason hears neither
    // stay nor end.
    if (stage == Stage::End ? !own.told : !IsThere(own.collider) || !IsThere(other.collider)) return;
    if (stage == Stage::Stay && !own.told) return;
    own.told = stage != Stage::End;

    bool trigger = pair.IsTrigger();
    auto speedOf = [](const Side& of) { return of.body ? of.body->_velocityBefore : Vec3(0); };
    // Speed relative to this side: own 2 and other -1 along x give -3. One without a body counts
    // as resting.
    Contact contact{.other = other.collider, .own = own.collider, .speed = speedOf(other) - speedOf(own)};
    // A copy, since the normals are turned for side 1 while the pair's own must stay as they are
    // for the other side. The span in `contact` points here, so hooks must not keep it.
    std::array<ContactPoint, 4> points;
    if (stage == Stage::Begin && !trigger) {
        points = pair.touching->points;
        for (auto& point : points) point.normal *= side == 1 ? -1.0f : 1.0f;
        contact.points = {points.data(), std::size_t(pair.touching->pointCount)};
    }
    for (auto& listener : own.listeners) {
        if (!listener) continue;
        if (trigger && stage == Stage::Begin)
            Call(*listener, "trigger begin", &ITriggerBegin::OnTriggerBegin, contact);
        if (trigger && stage == Stage::Stay)
            Call(*listener, "trigger stay", &ITriggerStay::OnTriggerStay, contact);
        if (trigger && stage == Stage::End)
            Call(*listener, "trigger end", &ITriggerEnd::OnTriggerEnd, contact);
        if (!trigger && stage == Stage::Begin)
            Call(*listener, "contact begin", &IContactBegin::OnContactBegin, contact);
        if (!trigger && stage == Stage::End)
            Call(*listener, "contact end", &IContactEnd::OnContactEnd, contact);
    }
}

}
