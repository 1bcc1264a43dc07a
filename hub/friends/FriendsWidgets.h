#pragma once
#include "engine/routines/Routine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace Kelvex::Vovez {
class VovezDrawerSlider;
}

/// Small things around the friends' page.
namespace Kelvex::Vovez::Friends {
using namespace Engine;

/// Opens and closes the drawers that together are the friends' page, as soon as avatars can be shown.
class FriendsButton : public Component {
public:
    void ButtonHandler();
    void OnStarted() override;

private:
    std::vector<Ref<VovezDrawerSlider>> drawers;
    Ref<SceneObject> loadingSpinner, icon;
    DESCRIBE(FriendsButton, (Component), drawers, loadingSpinner, icon, ButtonHandler)
};

/// A dot that shows while somebody waits for the learner's answer.
class FriendsNotificationIcon : public Component {
public:
    void Refresh();
    void OnCreated() override { Refresh(); }

private:
    Ref<SceneObject> iconChildObj;
    DESCRIBE(FriendsNotificationIcon, (Component), iconChildObj, Refresh)
};

/// One of the tabs: the chosen one is larger, brighter and lies over the others.
class FriendsScreenTab : public Component {
public:
    void SetHighlight(bool highlighted);

private:
    Ref<Canvas> canvas;
    Ref<Graphic> background;
    Colour normalColor, highlightedColor;
    Vec2 normalSizeDelta{0}, highlightedSizeDelta{0};
    DESCRIBE(FriendsScreenTab, (Component), canvas, background, normalColor, highlightedColor, normalSizeDelta,
             highlightedSizeDelta, SetHighlight)
};

}
