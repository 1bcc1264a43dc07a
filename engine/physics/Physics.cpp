/*
 * Holds the rules of physics for the whole process, passes the frame loop's calls on to each
 * running simulation, and lets a settings component replace the rules while it is live.
 */
#include "engine/physics/Physics.h"

#include "engine/base/ProcessWide.h"
#include "engine/physics/Simulation.h"
#include "engine/time/Time.h"

namespace Engine {

namespace {
ProcessWide<Physics::Rules> rules;
}

Physics::Rules& Physics::Now() { return *rules; }

void Physics::Ignore(int layer, int other, bool ignored) {
    // Written both ways, as `MayMeet` reads only one row: layers 3 and 5 set bit 5 in row 3 and
    // bit 3 in row 5.
    for (auto [a, b] : {std::pair(layer, other), std::pair(other, layer)}) {
        auto& all = rules->ignored.at(std::size_t(a));
        all = ignored ? all | 1u << b : all & ~(1u << b);
    }
}

void Physics::BeginSteps() {
    for (auto* simulation : Simulation::Running()) simulation->BeginSteps();
}
void Physics::Step() {
    for (auto* simulation : Simulation::Running()) simulation->Step(Time::FixedStep());
}
void Physics::EndSteps() {
    for (auto* simulation : Simulation::Running()) simulation->EndSteps(Time::PartOfFixedStep());
}

void PhysicsSettings::OnEnabled() {
    // Must be saved before anything below changes it.
    _before = Physics::Now();
    _stepBefore = Time::FixedStep();
    auto& now = Physics::Now();
    if (gravity) now.gravity = *gravity;
    if (rounds) now.rounds = *rounds;
    if (step) Time::SetFixedStep(*step);
    // A list of layers 3 and 5 parts those two but not 3 from itself; a list of 5 alone gives the
    // pair (5, 5).
    for (LayerMask layers : ignoring)
        for (int a = 0; a < 32; ++a)
            for (int b = 0; b < 32; ++b)
                if (layers.Has(a) && layers.Has(b) && (a != b || layers.bits == 1u << a))
                    Physics::Ignore(a, b);
}

void PhysicsSettings::OnDisabled() {
    // Puts back the whole copy, including rules that this component did not set, so settings that
    // overlap must end in reverse order.
    Physics::Now() = _before;
    Time::SetFixedStep(_stepBefore);
}

REGISTER_TYPE(PhysicsSettings)

}
