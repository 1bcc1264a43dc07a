/*
 * Gives each physics test a fresh, empty scene and lets it move time on by hand, one fixed step
 * after another.
 */
#pragma once
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/FlatColliders.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/physics/SolidColliders.h"
#include "engine/time/Time.h"

namespace Engine {

/// An empty scene in which time passes by fixed steps.
struct PhysicsTest : testing::Test {
    PhysicsTest() {
        // Process-wide values outlive a test, so they are emptied before the scene opens, and
        // again once it is closed and no longer needs them.
        ProcessWideValues::EmptyAll();
        World::Now().OpenEmpty("test");
    }
    ~PhysicsTest() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    static void Step(int times = 1) {
        for (int i = 0; i < times; ++i) {
            // Starts come first, so what a test has just added is ready for the step. Destruction
            // comes last, so what a hook destroyed is gone when Step returns.
            World::Now().RunStarts();
            World::Now().RunFixedSteps();
            Physics::Step();
            World::Now().RunDestruction();
        }
    }
    static SceneObject& Create(const char* name, Vec3 at) {
        auto& object = SceneObject::Create(name);
        object.SetPosition(at);
        return object;
    }
    static BoxCollider& AddBox(const char* name, Vec3 at, Vec3 size) {
        auto& box = Create(name, at).Add<BoxCollider>();
        box.SetSize(size);
        return box;
    }
};

}
