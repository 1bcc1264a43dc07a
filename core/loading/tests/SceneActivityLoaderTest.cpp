/*
 * Asks for a scene that its bundle lacks, within the running app, and follows the error screen's
 * button out of the activity until the loader is gone.
 */
#include "core/loading/SceneActivityLoader.h"

#include <gtest/gtest.h>

#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "tools/look/Child.h"

namespace Kelvex::Loading {

TEST(SceneActivityLoaderTest, ABundleWithoutItsSceneLeadsBack) {
    Log::ExpectError("There is no scene called 'nowhere'");
    Log::ExpectError("The bundle picnic lacks the scene nowhere");
    Child child;
    child.Open();
    child.SignIn("sa12", "apple");
    child.GoTo("showroom-waiting");
    // The loader stands inactive in this scene, and a search among active objects would miss it.
    auto loader = World::Now().Find<SceneActivityLoader>(Also::Inactive);
    loader->Object().SetActive(true);
    loader->Load("nowhere", "picnic");
    child.WaitToSee("Oh dear, something went wrong.");
    child.Wait(3);
    child.Press("Reload");
    child.Wait(1);
    EXPECT_NE(child.SceneName(), "showroom-waiting");
    EXPECT_FALSE(World::Now().Find<SceneActivityLoader>(Also::Inactive));
}

}
