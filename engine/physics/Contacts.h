#pragma once
#include "engine/physics/Space.h"

namespace Engine {

/// Remembers which colliders touch, and tells components what begins, stays and ends.
class Contacts {
public:
    /// After a step: what touches now, in any order, also twice.
    void Update(std::vector<Touching>& touching);
    /// A collider was switched off: what it touched counts as ended, even if it is back by the next step.
    void End(int number);

private:
    /// One of two colliders that touch.
    struct Side {
        Ref<Collider> collider;
        Ref<Body> body;
        /// Its object and its body's, which hear of it; and whether they heard the beginning.
        std::array<Ref<SceneObject>, 2> listeners;
        bool told = false;
    };
    struct Pair {
        /// Triggers come first, then who was made first.
        std::uint64_t key = 0;
        std::array<Side, 2> sides;
        /// Just met; and switched off meanwhile, so that it counts as ended even if it is back.
        bool isNew = true, isOver = false;
        const Touching* touching = nullptr;
        bool IsTrigger() const { return key >> 62 == 0; }
        bool Has(int number) const {
            return int(key >> 31 & 0x7fffffff) == number || int(key & 0x7fffffff) == number;
        }
    };
    enum class Stage { Begin, Stay, End };

    static Side SideOf(Collider& collider);
    /// Puts what touches in order, each pair once.
    void Sort(std::vector<Touching>& touching);
    /// Tells one of the two, unless it or its partner is gone.
    static void Tell(Pair& pair, int side, Stage stage);

    std::vector<Pair> _pairs;
    std::vector<std::pair<std::uint64_t, Touching*>> _order;
};

}
