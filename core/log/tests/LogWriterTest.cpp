/*
 * Writes to the log of an app driven frame by frame and reads what a viewer puts on the clipboard.
 * The fixture starts the app with an empty scene, after which lines are kept, and uses a device
 * that stores the copied text in memory. Copy brings the displays up to date itself, so these
 * checks need a frame only for the text on screen and for the viewer's end.
 */
#include "core/log/LogWriter.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/frame/Machine.h"
#include "engine/log/Errors.h"
#include "engine/object/tests/SetFields.h"
#include "engine/scenes/Scenes.h"

using namespace Engine;

namespace {

struct Clipboard : Device {
    void SetClipboard(const std::string& text) override { copied() = text; }
    static std::string& copied() {
        static std::string text;
        return text;
    }
};

struct LogWriterTest : testing::Test {
    LogWriterTest() {
        // Provided before the app starts, because the app opens it first.
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .driven = true});
        Device::Use(std::make_unique<Clipboard>());
    }
    LogWriter& Open() {
        SceneObject::Create("Lines").Add<Text>();
        SceneObject::Create("Box").Add<Toggle>();
        return AddWith<LogWriter>(SceneObject::Create("Viewer"), {{"_logText", "Lines"}, {"_trace", "Box"}});
    }
    static std::string Copied(LogWriter& viewer) {
        viewer.Copy();
        return Clipboard::copied();
    }
    std::optional<Machine> app;
};

TEST_F(LogWriterTest, KeepsTheLatestLinesWithAndWithoutTheirTraces) {
    Log::ExpectError("quack");
    for (int i = 1; i <= 201; ++i) Log::Info("line " + std::to_string(i) + ".");
    Log::Caught("hook of Duck", std::runtime_error("quack"));
    auto& viewer = Open();
    auto copied = Copied(viewer);
    EXPECT_EQ(copied.find("line 2."), std::string::npos);
    EXPECT_NE(copied.find("line 3."), std::string::npos);
    EXPECT_TRUE(copied.starts_with("[LOG] "));
    EXPECT_TRUE(copied.ends_with(" quack\n\n"));
    World::Now().Find<Toggle>()->SetValue(true);
    EXPECT_TRUE(Copied(viewer).ends_with(" quack : hook of Duck\n\n"));
    app->Frame(0.1);
    EXPECT_EQ(World::Now().Find<Text>()->GetText(), Copied(viewer));

    Ref<LogWriter> open = viewer;
    viewer.Object().SetActive(false);
    app->Frame(0.1);
    EXPECT_FALSE(open);
}

TEST_F(LogWriterTest, ShowsWhatItsFontLacksAsNumbersAndHidesItsOwnWarnings) {
    auto missing = [](const std::string& letter, const char* object) {
        // Worded to fit the pattern in the writer; other words would pass through unshortened.
        Log::Warning("The character with Unicode value " + letter + " was not found in the [Andika] font; text object [" + object + "]");
    };
    Log::Info("fun 😀");
    missing("\\u00e9", "Title");
    // "Lines" is the viewer's own text object, so nothing of this warning may be shown.
    missing("😀", "Lines");
    missing("😀", "Title");
    Log::Info("last");
    auto copied = Copied(Open());
    EXPECT_NE(copied.find("fun U+1F600\n"), std::string::npos);
    EXPECT_NE(copied.find("Missing glyph U+E9 in font Andika (text object: Title)\n"), std::string::npos);
    EXPECT_NE(copied.find("Missing glyph U+1F600 in font Andika"), std::string::npos);
    EXPECT_EQ(copied.find("Lines"), std::string::npos);
    EXPECT_TRUE(copied.ends_with("last\n\n"));
}

}
