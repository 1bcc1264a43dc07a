/*
 * Takes the loading screen through whole loads and reads the cover's alpha, the percentage and the
 * active scene after stretches of time. The fixture builds the screen from an image and a text,
 * and provides a scene with a Fetcher in it to make the screen wait. The stretches follow the
 * default times: half a second to fade in, one covered, one of delay and one to fade out.
 */
#include "core/loading/LoadingScreen.h"

#include "core/content/tests/ContentServer.h"
#include "engine/object/tests/SetFields.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"

using Kelvex::Games::Garden::LoadingScreen;
using namespace Engine;

namespace {

struct Fetcher : Component, Kelvex::Games::Garden::IFetchesItsWorld {};

struct LoadingScreenTest : ContentServer {
    void SetUp() override {
        ContentServer::SetUp();
        Scenes::Provide("garden", [] {
            std::vector<std::unique_ptr<SceneObject>> roots;
            roots.push_back(SceneObject::Make("Garden"));
            roots.back()->Add<Fetcher>();
            return roots;
        });
        for (auto name : {"Cover", "Percent"}) SceneObject::Create(name);
        image = World::Now().Find("Cover")->Add<Image>();
        percent = World::Now().Find("Percent")->Add<Text>();
        // The screen only refers to these two objects, so they must outlive the scene changes as
        // it does.
        for (auto& object : {&image->Object(), &percent->Object()}) KeepAcrossScenes(*object);
        image->SetColour({1, 1, 1, 0});
        AddWith<LoadingScreen>(SceneObject::Create("Loading"), {{"image", "Cover"}, {"percentLoadedText", "Percent"}});
        screen = LoadingScreen::Instance();
    }
    float Alpha() { return image->GetColour().a; }
    Ref<Image> image;
    Ref<Text> percent;
    Ref<LoadingScreen> screen;
};

TEST_F(LoadingScreenTest, HoldsTheSceneBackBehindTheCoverAndFadesOut) {
    SceneObject::Create("Old");
    // Game time stands still, so the screen can get on only by real time.
    Time::SetScale(0);
    LoadingScreen::LoadScene("empty");
    EXPECT_TRUE(World::Now().Find("Old"));
    Pass(0.6f);
    EXPECT_EQ(Alpha(), 1);
    EXPECT_TRUE(image->takesPointers);
    Pass(0.7f);
    // At 1.3 s the cover has been full for about 0.8 s, less than the least time of one second.
    EXPECT_TRUE(World::Now().Find("Old"));
    EXPECT_EQ(percent->GetText(), "90%");
    Pass(0.4f);
    EXPECT_FALSE(World::Now().Find("Old"));
    EXPECT_EQ(percent->GetText(), "100%");
    Pass(0.8f);
    EXPECT_EQ(Alpha(), 1);
    Pass(1.3f);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_FALSE(image->takesPointers);
}

TEST_F(LoadingScreenTest, WaitsForASceneThatFetchesItsWorldButNotForEver) {
    LoadingScreen::LoadScene("empty");
    // The later request replaces the one before it, as the fade has only begun.
    LoadingScreen::LoadScene("garden");
    Pass(2);
    EXPECT_EQ(Scenes::ActiveName(), "garden");
    // At six seconds the failsafe of five, counted from the opening at about 1.5 s, still runs. At
    // eight it is over, and so is the fade.
    Pass(4);
    EXPECT_EQ(Alpha(), 1);
    Pass(2);
    EXPECT_EQ(Alpha(), 0);

    LoadingScreen::ReloadCurrentScene();
    Pass(3);
    EXPECT_EQ(Alpha(), 1);
    screen->HideImmediately();
    // No delay comes before this fade, so little more than its one second is enough.
    Pass(1.1f);
    EXPECT_EQ(Alpha(), 0);
}

TEST_F(LoadingScreenTest, ComingBackToTheAppUncoversIt) {
    LoadingScreen::LoadScene("garden");
    // Shorter than the fade in, so the load still waits for the cover.
    Pass(0.3f);
    TellAppFocus(true);
    Pass(3);
    EXPECT_EQ(Alpha(), 0);
    EXPECT_EQ(Scenes::ActiveName(), "empty") << "the load had not begun";

    screen->Show("garden", Scenes::LoadInBackground("garden"));
    Pass(0.3f);
    EXPECT_EQ(Scenes::ActiveName(), "empty") << "not before the screen is covered";
    TellAppFocus(true);
    Pass(0.2f);
    EXPECT_EQ(Scenes::ActiveName(), "garden") << "a load that had begun goes on";

    LoadingScreen::LoadScene("empty");
    Pass(1);
    TellAppFocus(true);
    EXPECT_EQ(Alpha(), 0);
    Pass(0.9f);
    EXPECT_EQ(Alpha(), 1) << "the scene is open; the cover fades out as usual";
    Pass(2);
    EXPECT_EQ(Alpha(), 0);
}

TEST_F(LoadingScreenTest, ThereIsOnlyOne) {
    auto& second = SceneObject::Create("Second").Add<LoadingScreen>();
    Ref<LoadingScreen> other = second;
    EXPECT_EQ(LoadingScreen::Instance(), screen);
    Pass(0.1f);
    EXPECT_FALSE(other);
}

}
