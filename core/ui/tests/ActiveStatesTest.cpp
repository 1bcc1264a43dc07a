/*
 * Checks components that switch objects on and off or pass events on: at once, after a delay,
 * through buttons and from one object to others. The set-ups refer to their targets by object
 * name, and actions are given as text such as "lamp.SetActive(false)". Time is moved by Pass, so
 * delays are checked around their moment.
 */
#include "core/ui/ActiveStates.h"
#include "core/ui/Popup.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Common::Components;

struct ActiveStatesTest : UiTest {};

TEST_F(ActiveStatesTest, ADelayedChangeCannotBeCalledOff) {
    auto &lamp = SceneObject::Create("lamp"), &other = SceneObject::Create("other");
    auto& controller = Add<SetActiveController>(
        SceneObject::Create("controller"),
        {{"gameObjects",
          {{{"objName", "light"}, {"obj", "lamp"}}, {{"objName", "light"}, {"obj", "other"}}, {{"objName", "gone"}}}}});
    controller.SetGameObjectActive("light", false, 0.5f);
    controller.SetGameObjectActive("light", true, 0);
    controller.SetGameObjectActive("Light", false, 0);
    controller.SetGameObjectActive("gone", false, 0);
    // The delay follows scaled time: a second at scale 0 does not use up any of its 0.5.
    Time::SetScale(0);
    Pass(1);
    EXPECT_TRUE(lamp.IsActive());
    Time::SetScale(1);
    Pass(0.6f);
    EXPECT_FALSE(lamp.IsActive());
    // Two entries are called "light"; the change reaches the first alone.
    EXPECT_TRUE(other.IsActive());
    controller.SetAllInactive();
    EXPECT_FALSE(other.IsActive());
    controller.SetAllActive();
    EXPECT_TRUE(lamp.IsActive());
}

TEST_F(ActiveStatesTest, PopupsOpenOnTopAndAnswerByTheirButtons) {
    auto& panel = Element("panel", *canvas, {10, 10}).Object();
    Element("later", *canvas, {10, 10});
    panel.Add<ShowHide>();
    auto& popup = Add<Popup>(panel, {{"_showHide", "panel"}});
    auto& yes = Element("yes", panel, {10, 10}).Object().Add<Button>();
    Add<GenericPopup_TwoButtons>(panel, {{"buttonA", "yes"}, {"onButtonAClicked", "panel.Close"}});
    popup.Close();
    popup.Show();
    EXPECT_TRUE(panel.IsActive());
    // It was 0, before "later"; Show has moved it to the end.
    EXPECT_EQ(panel.Index(), 1);
    yes.Press();
    EXPECT_FALSE(panel.IsActive());
    canvas->SetActive(false);
    panel.SetActive(true);
    // Toggle goes by the panel's own state, though the canvas above it is off.
    panel.Find<ShowHide>()->Toggle();
    EXPECT_FALSE(panel.IsActive());
}

TEST_F(ActiveStatesTest, EventsAreRaisedAtTheirMoments) {
    auto& lamp = SceneObject::Create("lamp");
    auto& invoker = Add<Invoker>(SceneObject::Create("invoker"), {{"onInvoke", "lamp.SetActive(false)"}});
    invoker.InvokeOnFinish(0.2f);
    // Both calls stay pending: the first comes at 0.2, and the second at 0.6 puts the lamp out
    // again before 0.7.
    invoker.InvokeOnFinish(0.6f);
    Pass(0.3f);
    EXPECT_FALSE(lamp.IsActive());
    lamp.SetActive(true);
    Pass(0.4f);
    EXPECT_FALSE(lamp.IsActive());
    auto& twin = Add<Kelvex::Common::Utilities::SyncSceneActiveStateToOtherObjects>(SceneObject::Create("twin"),
                                                                                   {{"objects", {"invoker"}}});
    twin.Object().SetActive(false);
    EXPECT_FALSE(invoker.Object().IsActive());
    Add<InvokeForPlatform>(SceneObject::Create("platform"), {{"invokeFor_Android", "twin.SetActive(true)"}}).Invoke();
    EXPECT_TRUE(invoker.Object().IsActive());
}

}
