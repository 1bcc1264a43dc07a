/*
 * Wires each particle event to a lamp that it switches on, then reads which lamps are lit. One
 * source runs through three stages: inside a volume, with that volume as an obstacle too, and with
 * the "inside" switch turned off by touch.
 */
#include "core/particles/ParticleDetectors.h"

#include "engine/drawing/Drawing.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Common::Components::Particles;

struct ParticleDetectorsTest : UiTest {};

TEST_F(ParticleDetectorsTest, ContentHearsOfHitsAndOfWhatIsSwitchedOn) {
    auto& volume = SceneObject::Create("volume");
    volume.SetLocalScale(4);
    auto& lamps = SceneObject::Create("lamps");
    for (auto* name : {"hit", "enter", "inside", "outside"}) SceneObject::Create(name, &lamps).SetActive(false);
    // Names the lit lamps in the order they were created and puts them out again, so each call
    // tells only what happened since the last.
    auto lit = [&] {
        std::string names;
        for (int i = 0; i < lamps.ChildCount(); ++i)
            if (lamps.Child(i).IsActive()) names += lamps.Child(i).Name() + " ", lamps.Child(i).SetActive(false);
        return names;
    };
    auto& source = SceneObject::Create("source");
    // Kept inactive until all fields are set, so that nothing runs half configured.
    source.SetActive(false);
    SetFields(source.Add<ParticleSystem>(), {{"rate", 30}, {"speed", {0.1, 0.1}}, {"volumes", {"volume"}}});
    SetFields(source.Add<ParticleCollisionDetector>(), {{"onParticleCollision", "hit.SetActive(true)"}});
    SetFields(source.Add<ParticleTriggerDetector>(), {{"onParticleTriggerEnter", "enter.SetActive(true)"},
                                                      {"onParticleTriggerInside", "inside.SetActive(true)"},
                                                      {"onParticleTriggerOutside", "outside.SetActive(true)"},
                                                      {"insideEventsEnabled", true}});
    source.SetActive(true);
    Pass(0.3f);
    // "enter" and "outside" are wired as well but not enabled, so their lamps must stay dark.
    EXPECT_EQ(lit(), "inside ");
    source.Find<ParticleSystem>()->obstacles = {&volume};
    Pass(0.3f);
    EXPECT_EQ(lit(), "hit inside ");

    // The third switch on the screen is that of "inside".
    Input::FeedTouch({0, TouchPhase::Began, {40, 720 - 135}});
    app->Frame(1.0 / 30);
    Drawing::RenderFrame();
    Input::FeedTouch({0, TouchPhase::Ended, {40, 720 - 135}});
    Pass(0.1f);
    // Puts out lamps that were lit before the switch took hold, so the last check sees only what
    // came after.
    lit();
    Pass(0.3f);
    EXPECT_EQ(lit(), "hit ");
}

}
