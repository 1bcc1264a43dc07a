/*
 * Checks that keys of the device and keys on the screen end up in one input, in the order they
 * were typed. Each case builds a pad of its own with a listener, feeds it from both sides and
 * compares what is left in the input with what was submitted.
 */
#include "questions/keys/KeyboardInputHandler.h"

#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Kelvex::Questions;

struct Listener : Component, IKeyboardInputHandlerCallbacks {
    std::string heard;
    // The brackets make an empty submission visible as "()", which the case with only "\r" and
    // "\n" must not produce.
    void InputSubmitted(const std::string& text) override { heard += "(" + text + ")"; }
};

struct KeyboardInputHandlerTest : UiTest {};

TEST_F(KeyboardInputHandlerTest, GathersWhatIsTypedAnywhere) {
    struct Case {
        Json fields;
        bool extras;
        /// With the device's keys, then with those on the screen.
        const char *device, *screen, *input, *heard;
    };
    Json digits = {{"_onlyDigits", true}, {"_extraChars", {{{"character", "."}}, {{"character", "-"}}}}};
    for (auto& [fields, extras, device, screen, input, heard] :
         {Case{{}, false, "ca", "t", "cat", ""}, {{}, false, "cat\r", "d", "d", "(cat)"}, {{}, false, "\r", "\n", "", ""},
          {{}, false, "tŷ\b", "\b\b", "", ""}, {{{"_characterLimit", 3}}, false, "abcd", "\bx", "abx", ""},
          {{{"_characterLimit", 3}}, false, "tŷŵŷ", "", "tŷŵ", ""}, {digits, false, "-1.5a", "", "15", ""},
          {digits, true, "-1", ".5a", "-1.5", ""}}) {
        auto& object = SceneObject::Create("pad", canvas);
        auto& listener = object.Add<Listener>();
        auto& pad = Add<KeyboardInputHandler>(object, fields);
        pad.Initialise(listener);
        extras ? pad.EnableExtraChars() : pad.DisableExtraChars();
        // Nobody listens yet.
        pad.ProcessString("9");
        // The "9" sent before this must be lost, even on the pads that take digits.
        pad.StartListening();
        Input::FeedText(device);
        Frame();
        pad.ProcessString(screen);
        EXPECT_EQ(pad.CurrentInput(), input) << device;
        EXPECT_EQ(listener.heard, heard) << device;
        // Earlier pads stay on the canvas, so each is switched off before the next case feeds the
        // device's keys.
        object.SetActive(false);
    }
}

}
