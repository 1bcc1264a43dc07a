#pragma once
#include "engine/describe/Type.h"
#include "engine/ui/Rectangle.h"

/// Screens that rearrange themselves when the device is turned: one detector on a rectangle that fills the screen, and
/// listeners wherever something changes.
namespace Kelvex::Common {
using namespace Engine;

class OrientationListener : public Component {
public:
    virtual void SetOrientation(bool isPortrait) = 0;
};

class EventsOrientationListener : public OrientationListener {
public:
    void SetOrientation(bool isPortrait) override { (isPortrait ? onPortrait : onLandscape)(); }

private:
    Event<> onPortrait, onLandscape;
    DESCRIBE(EventsOrientationListener, (Component), onPortrait, onLandscape)
};

enum class OrientationSwitchingStyle { ParentAndStretch, CopyTransform, ParentWithoutStretching, Ignore };
DESCRIBE_ENUM(OrientationSwitchingStyle, ParentAndStretch, CopyTransform, ParentWithoutStretching, Ignore)

/// Moves its rectangle below one of two others, or gives it the shape of one.
class RectTransformOrientationListener : public OrientationListener {
public:
    void SetOrientation(bool isPortrait) override;

private:
    OrientationSwitchingStyle howToSwitch = OrientationSwitchingStyle::ParentAndStretch;
    Ref<Rectangle> portrait, landscape;
    DESCRIBE(RectTransformOrientationListener, (Component), howToSwitch, portrait, landscape)
};

/// Tells all listeners in memory how its rectangle lies: when its scene starts, and after each change of its size.
class OrientationSwitchDetector : public Component, public IRectangleSize {
public:
    void UpdateOrientation();

    void OnStarted() override { UpdateOrientation(); }
    void OnRectangleSize() override { UpdateOrientation(); }
    DESCRIBE(OrientationSwitchDetector, (Component), UpdateOrientation)
};

/// Restricts the ways in which the screen turns with the device.
class OrientationLocker : public Component {
public:
    void LockOrientation();
    void OnStarted() override {
        if (lockInStart) LockOrientation();
    }

private:
    bool lockInStart = true;
    bool autorotateToPortrait = false, autorotateToPortraitUpsideDown = false;
    bool autorotateToLandscapeLeft = false, autorotateToLandscapeRight = false;
    DESCRIBE(OrientationLocker, (Component), lockInStart, autorotateToPortrait, autorotateToPortraitUpsideDown,
             autorotateToLandscapeLeft, autorotateToLandscapeRight, LockOrientation)
};

}
