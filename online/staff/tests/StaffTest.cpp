/*
 * Drives the staff tools through the UI fixture and checks what they show, log or store. Time
 * moves only by the frames a test asks for, so paces and counts can be worked out by hand. Several
 * tests look at state that outlives a scene, such as the overlay, the preferences and the running
 * error count, which is why the error test compares with the count it started from.
 */
#include "core/log/LogWriter.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/log/Errors.h"
#include "engine/storage/Preferences.h"
#include "engine/ui/tests/UiFixture.h"
#include "online/staff/ParticleShaderDiagnostics.h"
#include "online/staff/PerformanceOverlay.h"
#include "online/staff/StaffTools.h"

namespace {

using Kelvex::Vovez::PerformanceOverlay;

struct StaffTest : UiTest {};

TEST_F(StaffTest, ARecordingTellsHowEvenThePaceWas) {
    // Starting and ending with no frame between gives an empty recording, whose summary must come
    // out as zeros although there is no time to divide by.
    PerformanceOverlay::ToggleRecording();
    PerformanceOverlay::ToggleRecording();
    auto& overlay = PerformanceOverlay::Ensure();
    EXPECT_EQ(overlay.BuildSummary(true), "0.0s  avg 0 | 1% low 0 | min 0 | max 0 FPS  (0 frames)");
    PerformanceOverlay::ToggleRecording();
    // 98 frames of 0.02 s, one of 0.04 and one of 0.1 make 2.1 s, and 100 / 2.1 rounds to 48. The
    // slowest hundredth is the one 0.1 s frame, so the low is set by the next slowest, 1 / 0.04 =
    // 25. The extremes are 1 / 0.1 = 10 and 1 / 0.02 = 50.
    for (int i = 0; i < 98; ++i) app->Frame(0.02);
    app->Frame(0.04);
    app->Frame(0.1);
    EXPECT_EQ(overlay.BuildSummary(true), "2.1s  avg 48 | 1% low 25 | min 10 | max 50 FPS  (100 frames)");
    // Recording had brought the overlay up, so one toggle turns it off. That ends the recording
    // too: the next frame leaves the count at 100.
    PerformanceOverlay::Toggle();
    EXPECT_FALSE(overlay.IsOn());
    app->Frame(0.02);
    EXPECT_TRUE(overlay.BuildSummary(false).ends_with("(100 frames)"));
    Scenes::Load("empty");
    Frame();
    // The same address after a scene change shows that the overlay was carried over and not made
    // anew.
    EXPECT_EQ(&PerformanceOverlay::Ensure(), &overlay);
}

TEST_F(StaffTest, ErrorsAreCountedAlthoughTheAppIsSilent) {
    Log::ExpectError("the app's own");
    Log::ExpectError("broken (frame of Faulty");
    Log::SetAppLines(false);
    int before = LogWriter::ErrorsSoFar();
    Log::Error("the app's own");
    struct Faulty : Component {
        void OnFrame() override { throw std::runtime_error("broken"); }
    };
    auto& object = SceneObject::Create("Faulty");
    object.Add<Faulty>();
    Frame();
    // The object goes after one frame, since it would throw again in each further one.
    Destroy(object);
    Frame();
    // One error is logged directly and one comes from the exception. The bounds accept a rise of
    // one or two and fail if an error is counted repeatedly.
    EXPECT_GT(LogWriter::ErrorsSoFar(), before);
    EXPECT_LE(LogWriter::ErrorsSoFar(), before + 2);
}

TEST_F(StaffTest, ToolsAreNotForVisitors) {
    using namespace Kelvex::Vovez;
    auto& button = SceneObject::Create("button");
    button.Add<SuperuserComponent>();
    EXPECT_FALSE(button.IsActive());
    Element("tick", *canvas, {50, 50}).Object().Add<Toggle>();
    auto& skip = Add<SkipQuestionsTool>(SceneObject::Create("skip"), {{"toggle", "tick"}});
    // The choice is stored even for a visitor, but the question whether to skip is still answered
    // with no.
    skip.ToggleHandler(true);
    EXPECT_EQ(Preferences::Now().GetInt("SkipQuestions"), 1);
    EXPECT_FALSE(SkipQuestionsTool::ShouldSkipQuestions());
}

TEST_F(StaffTest, TheConsoleOpensOnceAndCloses) {
    auto& templates = SceneObject::Create("templates");
    templates.SetActive(false);
    SceneObject::Create("viewer", &templates).Add<LogWriter>();
    auto& console = Add<Kelvex::Vovez::DeveloperConsoleToggle>(SceneObject::Create("console"), {{"console", "viewer"}});
    EXPECT_FALSE(console.Object().IsActive());
    // The template is a LogWriter as well and inactive objects are included, so one is taken off:
    // a template and one copy give 2 - 1 = 1.
    auto open = [] { return World::Now().FindAll<LogWriter>(Also::Inactive).size() - 1; };
    console.ToggleHandler(true);
    console.ToggleHandler(true);
    Frame();
    EXPECT_EQ(open(), 1u);
    console.ToggleHandler(false);
    Frame();
    EXPECT_EQ(open(), 0u);
}

TEST_F(StaffTest, ParticlesAreDescribedWithTheirMaterials) {
    std::vector<std::string> lines;
    int listener = Log::Listen([&](const Log::Entry& entry) { lines.push_back(entry.message); });
    auto& root = SceneObject::Create("Effects");
    auto& star = SceneObject::Create("Star", &root);
    auto material = std::make_shared<Material>();
    material->name = "Gold";
    // One material without a shader and one empty slot: the report must describe both and keep
    // their indices. The star is then switched off, yet still has to be found.
    star.Add<Engine::ParticleSystem>().materials = {material, nullptr};
    star.SetActive(false);
    // With both automatic triggers off, the frame below must log nothing, so the single line later
    // comes from LogAll.
    auto& report = Add<Kelvex::Diagnostics::ParticleShaderDiagnostics>(root, {{"_logOnEnable", false}, {"_logIntervalSeconds", 0}});
    Frame();
    EXPECT_TRUE(lines.empty());
    report.LogAll("Now");
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0],
              "[ParticleShaderDiagnostics] (Now) scene='empty' root='Effects' renderers=1\n"
              "  [0] path=Effects/Star layer=0 enabled=True\n"
              "      material[0]: 'Gold' renderQueue=2000\n"
              "        shader: 'null' supported=False instanceId=0\n"
              "        keywords: (none)\n"
              "      material[1]: null");
    // The listener writes into the local `lines`, so it is removed before that vector goes away.
    Log::StopListening(listener);
}

}
