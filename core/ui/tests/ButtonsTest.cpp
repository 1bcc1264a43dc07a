/*
 * Checks buttons and what surrounds them: their looks, delays, pointer events, scaling, tints,
 * text submission and scrolling. Elements lie in the middle of the canvas, so a pointer at (640,
 * 360) is on them. Input is fed frame by frame, and Pass lets the timed parts run.
 */
#include "core/outlets/Outlets.h"
#include "core/ui/ButtonObjects.h"
#include "core/ui/InputFieldReturnSubmit.h"
#include "core/ui/KelvexButton.h"
#include "core/ui/PointerComponents.h"
#include "core/ui/ScrollComponents.h"
#include "core/ui/Switch.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Common::Components;

struct ButtonsTest : UiTest {};

TEST_F(ButtonsTest, AButtonGetsBackItsOwnLookWhenItIsSwitchedOn) {
    auto& rect = Element("button", *canvas, {200, 88});
    auto& image = rect.Object().Add<Image>();
    image.SetColour({1, 0, 0, 1});
    rect.Object().Add<DropShadow>().SetOffset({0, -6});
    auto& button = Add<KelvexButton>(rect.Object(), {{"_image", "button"}, {"_shadow", "button"},
                                                     {"_buttonDisabledColor", "808080"}, {"_enabledOnAwake", false}});
    auto shadow = rect.Object().Find<DropShadow>();
    EXPECT_FALSE(button.Button()->IsInteractable());
    EXPECT_EQ(shadow->Offset(), Vec2(0));
    // Enabling must bring back the red and the offset of -6, so both have to be remembered before
    // the disabled look replaces them.
    button.EnableButton(true);
    EXPECT_EQ(image.GetColour(), (Colour{1, 0, 0, 1}));
    EXPECT_EQ(shadow->Offset(), Vec2(0, -6));
    EXPECT_TRUE(button.Button()->IsInteractable());
}

TEST_F(ButtonsTest, ADelayedButtonCountsDown) {
    auto& rect = Element("button", *canvas, {200, 88});
    rect.Object().Add<KelvexButton>();
    auto& label = Element("label", rect.Object(), {100, 40}).Object().Add<Text>();
    Add<Common::KelvexButtonDelayer>(rect.Object(), {{"button", "button"}, {"buttonText", "label"}, {"holdTimeInSeconds", 2}});
    auto button = rect.Object().Find<Button>();
    Pass(0.25f);
    std::string read;
    // Read at 0.25, 0.75, 1.25, 1.75 and 2.25 seconds: the first four readings fall within the 2
    // seconds and make up the 20 characters compared below.
    for (int half = 0; half < 5; ++half) {
        read += label.GetText() + (button->IsInteractable() ? "! " : " ");
        Pass(0.5f);
    }
    EXPECT_EQ(read.substr(0, 20), "2... 2... 1... 1... ");
    EXPECT_TRUE(button->IsInteractable());
}

TEST_F(ButtonsTest, OnlyThePrimaryPointerRaisesMouseEvents) {
    auto& rect = Element("pad", *canvas, {200, 200});
    rect.Object().Add<Plate>();
    int held = 0;
    auto& hold = rect.Object().Add<GenericFloatPointerButton>();
    Element("lamp", *canvas, {10, 10}).Object().SetActive(true);
    Add<MouseEvents>(rect.Object(), {{"_onPointerDown", "lamp.SetActive(false)"}});
    auto lamp = World::Now().Find("lamp");
    // Finger 1 is not the primary one: it holds the pad but raises no mouse event.
    Input::FeedTouch({1, TouchPhase::Began, {640, 360}});
    Frame();
    held += hold.IsPressed();
    EXPECT_TRUE(lamp->IsActive());
    // The pad ends at x 740, so at 900 the press is over and `held` stays at 1.
    Input::FeedTouch({1, TouchPhase::Moved, {900, 360}});
    Frame();
    held += hold.IsPressed();
    Input::FeedTouch({1, TouchPhase::Ended, {900, 360}});
    Frame();
    Touch({640, 360}, TouchPhase::Began);
    EXPECT_FALSE(lamp->IsActive());
    EXPECT_EQ(held, 1);
    // The finger is still down; switching the object off releases it too.
    rect.Object().SetActive(false);
    EXPECT_FALSE(hold.IsPressed());
}

TEST_F(ButtonsTest, SomethingGrowsUnderThePointerAtItsSpeed) {
    auto& rect = Element("card", *canvas, {200, 200});
    rect.Object().Add<Plate>();
    Add<ScaleOnPointerEnterAndExit>(rect.Object(), {{"visualsTf", "card"}, {"scaleEase", "Linear"}});
    EXPECT_FLOAT_EQ(rect.Object().LocalScale().x, 0.9f);
    Input::FeedPointer({640, 360});
    // The way from 0.9 to 1 is linear: half of it is done at 0.15 seconds, and by 0.35 it has
    // ended.
    Pass(0.15f);
    EXPECT_NEAR(rect.Object().LocalScale().x, 0.95f, 0.02f);
    Pass(0.2f);
    EXPECT_EQ(rect.Object().LocalScale(), Vec3(1));
}

TEST_F(ButtonsTest, AButtonColoursSeveralGraphics) {
    auto& first = Element("first", *canvas, {10, 10}).Object().Add<Image>();
    auto& rect = Element("button", *canvas, {200, 200});
    auto& own = rect.Object().Add<Image>();
    Json colours = {{"disabled", "FF0000"}, {"fade", 0.2}};
    auto& plain = Add<MultiTargetGraphicButton>(rect.Object(), {{"colours", colours}});
    // Without a list of target graphics nothing is tinted, not even the button's own image.
    plain.SetInteractable(false);
    Pass(0.5f);
    EXPECT_EQ(own.Tint(), Colour());
    plain.SetInteractable(true);
    Add<MultiImageTargetGraphics>(rect.Object(), {{"targetGraphics", {"first"}}});
    plain.SetInteractable(false);
    // The fade of 0.2 seconds runs on even when time stands still.
    Time::SetScale(0);
    Pass(0.5f);
    EXPECT_EQ(first.Tint(), (Colour{1, 0, 0, 1}));
    EXPECT_EQ(own.Tint(), Colour());
}

TEST_F(ButtonsTest, AButtonCanBeClickedFromElsewhereEvenWhenItIsOff) {
    auto& button = Element("button", *canvas, {100, 100}).Object().Add<Button>();
    int clicks = 0;
    button.onClick.Add([&] { ++clicks; });
    button.SetInteractable(false);
    button.Press();
    EXPECT_EQ(clicks, 0);
    // Press is refused by a button that is off; InvokeButton raises its click all the same.
    Add<InvokeButton>(SceneObject::Create("elsewhere"), {{"button", "button"}}).Invoke();
    EXPECT_EQ(clicks, 1);
    // No button is named here, so the one on the same object is taken. With none there either, as
    // below, the call must simply return.
    button.Object().Add<InvokeButton>().Invoke();
    EXPECT_EQ(clicks, 2);
    SceneObject::Create("alone").Add<InvokeButton>().Invoke();
}

TEST_F(ButtonsTest, OnlyReturnSubmitsWhatWasTyped) {
    auto& rect = Element("name", *canvas, {300, 60});
    rect.Object().Add<Plate>();
    Element("letters", rect.Object(), {300, 60}).Object().Add<Text>();
    auto& input = Add<TextInput>(rect.Object(), {{"label", "letters"}});
    auto& lamp = SceneObject::Create("lamp");
    Add<InputFieldReturnSubmit>(input.Object(), {{"onSubmit", "lamp.SetActive(false)"}});
    input.Activate();
    Frame();
    // Outside the field, so editing ends, but without Return nothing is submitted.
    Tap({100, 100});
    EXPECT_FALSE(input.IsEditing());
    EXPECT_TRUE(lamp.IsActive());
    input.Activate();
    Frame();
    Input::FeedKey(Key::Return, true);
    Input::FeedText("\r");
    Frame();
    EXPECT_FALSE(lamp.IsActive());
}

TEST_F(ButtonsTest, AScrollButtonScrollsWhileItIsHeld) {
    auto& bar = With<ScrollBar>("bar", *canvas, {10, 10}, {{"value", 0.95}});
    auto& rect = Element("arrow", *canvas, {100, 100});
    rect.Object().Add<Plate>();
    Add<BasicScrollButton>(rect.Object(), {{"scrollbar", "bar"}});
    Touch({640, 360}, TouchPhase::Began);
    Pass(0.25f);
    EXPECT_NEAR(bar.Value(), 0.978f, 0.005f);
    // At that pace half a second more would lead past 1, where the bar stops.
    Pass(0.5f);
    EXPECT_EQ(bar.Value(), 1);
    bar.SetValue(0);
    Touch({100, 100}, TouchPhase::Moved);
    // Read after the finger has left the button, since only what follows counts.
    float left = bar.Value();
    Pass(0.5f);
    EXPECT_EQ(bar.Value(), left);
}

}
