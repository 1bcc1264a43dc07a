/*
 * Feeds mouse, touch and key events to the device layer and compares the resulting messages as
 * short text. The fixture is itself the subscriber: Receive appends a word for each event to
 * heard, and Frame empties that, runs one frame and returns what came in.
 */
#include "core/input/InputManager.h"

#include <gtest/gtest.h>

#include "engine/frame/Machine.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace Messaging = Kelvex::Core::Messaging;
using Kelvex::Core::Input::InputManager;
using Kelvex::Core::Input::InputState;
using Engine::Key;
using Engine::TouchPhase;
using Kelvex::Core::Input::KeyState;
namespace Device = Engine::Input;

namespace {

struct InputManagerTest : testing::Test, Messaging::ISubscriber {
    void SetUp() override {
        Engine::Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<Engine::SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .screen = {1920, 1080}, .driven = true});
        // Asking for the instance is enough to start the publishing.
        InputManager::Instance();
        for (auto type : {"Primary Input", "Key Pressed"})
            Messaging::MessageBroker::Instance().SubscribeForMessage(type, *this);
    }
    // Ends the app while the fixture, which is still subscribed, exists.
    void TearDown() override { app.reset(); }
    void Receive(const Messaging::Message& message) override {
        // Indexed by the value of KeyState, so the order must follow that enumeration from 0 to 4.
        static const char* names[] = {"none", "down", "held", "drag", "up"};
        if (auto* primary = dynamic_cast<const Messaging::PrimaryInputMessage*>(&message)) {
            // An exclamation mark stands for a press that began over the interface.
            heard += std::string(names[int(primary->KeyState)]) + (primary->OverUI ? "! " : " ");
            delta = primary->Delta;
        }
        if (auto* keys = dynamic_cast<const Messaging::KeyPressMessage*>(&message))
            for (auto& [key, state] : keys->Keys) heard += char(key) + std::string(names[int(state)]) + " ";
    }
    /// What was published in the next frame.
    std::string Frame() {
        heard.clear();
        app->Frame(1.0 / 30);
        return heard;
    }
    std::optional<Engine::Machine> app;
    std::string heard;
    Engine::Vec2 delta{0};
};

TEST_F(InputManagerTest, TellsOfPressesAndWhetherTheyBeganOverTheInterface) {
    Frame();
    Device::FeedPointer({100, 100});
    Device::FeedButton(0, true);
    EXPECT_EQ(Frame(), "down ");
    EXPECT_TRUE(InputState::Get().Started);
    EXPECT_EQ(Frame(), "held ");
    Device::FeedPointer({196, 100});
    EXPECT_EQ(Frame(), "drag ");
    // The pointer went from 100 to 196, and 96 / 1920 = 0.05.
    EXPECT_NEAR(delta.x, 0.05f, 1e-6);
    Device::FeedButton(0, false);
    EXPECT_EQ(Frame(), "up ");
    EXPECT_TRUE(InputState::Get().Released);
    EXPECT_EQ(Frame(), "");

    auto& canvas = Engine::SceneObject::Create("Canvas");
    canvas.Add<Engine::Canvas>();
    // Fills the canvas, so that the pointer, still at (196, 100), is over an element.
    Engine::SceneObject::Create("Wall", &canvas).Add<Engine::Image>().Box().Fill();
    Frame();
    Device::FeedButton(0, true);
    EXPECT_EQ(Frame(), "down! ");
    EXPECT_EQ(Frame(), "held! ");
    Device::FeedButton(0, false);
    // The mark is gone although the pointer has not left the wall, since an Up resets it before
    // publishing.
    EXPECT_EQ(Frame(), "up ");
}

TEST_F(InputManagerTest, AFingerIsPublishedOnceOnADeviceWithoutAMouse) {
    // With the mouse controller silent, a finger that also moves the pointer is not told twice.
    Device::SetTouchOnly(true);
    Device::FeedTouch({0, TouchPhase::Began, {10, 10}});
    EXPECT_EQ(Frame(), "down ");
    // Nothing new was fed, so the resting finger is told as held.
    EXPECT_EQ(Frame(), "held ");
    Device::FeedTouch({0, TouchPhase::Moved, {10, 118}});
    EXPECT_EQ(Frame(), "drag ");
    // From 10 to 118 are 108 pixels, a tenth of the height of 1080.
    EXPECT_NEAR(delta.y, 0.1f, 1e-6);
    Device::FeedTouch({0, TouchPhase::Cancelled, {10, 118}});
    // A cancelled touch gives no message, not even an Up.
    EXPECT_EQ(Frame(), "");
}

TEST_F(InputManagerTest, KeysAreToldTogetherAndTheLastReleaseIsNot) {
    Device::FeedKey(Key::W, true);
    Device::FeedKey(Key::D, true);
    EXPECT_EQ(Frame(), "wdown ddown ");
    Device::FeedKey(Key::D, false);
    // W is still down, so the controller goes on to look at each key and finds that D was
    // released.
    EXPECT_EQ(Frame(), "wheld dup ");
    Device::FeedKey(Key::W, false);
    // No key is down any more, so the controller returns before it looks at W.
    EXPECT_EQ(Frame(), "");
    Device::FeedKey(Key::Space, true);
    // Space is down but not among the keys that are followed, so there is nothing to publish.
    EXPECT_EQ(Frame(), "");
}

}
