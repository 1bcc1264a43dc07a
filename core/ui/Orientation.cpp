/*
 * Passes the orientation of a rectangle on to listeners, and restricts how the screen may turn.
 * The detector compares its rectangle's width with its height and calls SetOrientation on the
 * listeners found in memory; a rectangle listener then moves below its target for that orientation
 * or copies its shape. The locker works apart from these, on the device's turning settings.
 */
#include "core/ui/Orientation.h"

#include "engine/device/Turning.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"

namespace Kelvex::Common {

void RectTransformOrientationListener::SetOrientation(bool isPortrait) {
    auto* own = Rectangle::Of(Object());
    if (!own) return;
    auto& target = isPortrait ? portrait : landscape;
    switch (howToSwitch) {
        case OrientationSwitchingStyle::ParentAndStretch:
            // The parent comes first, since the local rotation and scale and the filling all count
            // against the new one.
            Object().SetParent(&target->Object());
            Object().SetLocalRotation(Quat(1, 0, 0, 0));
            Object().SetLocalScale(1);
            own->Fill();
            break;
        case OrientationSwitchingStyle::CopyTransform:
            own->SetAnchors(target->AnchorMin(), target->AnchorMax());
            own->SetSizeDelta(target->SizeDelta());
            own->SetAnchoredPosition(target->AnchoredPosition());
            Object().SetRotation(target->Object().Rotation());
            Object().SetLocalScale(target->Object().LocalScale());
            break;
        case OrientationSwitchingStyle::ParentWithoutStretching: Object().SetParent(&target->Object()); break;
        case OrientationSwitchingStyle::Ignore: break;
        default: Log::Warning("Default case in SetOrientation()");
    }
}

void OrientationSwitchDetector::UpdateOrientation() {
    auto* rect = Rectangle::Of(Object());
    if (!rect) return;
    auto size = rect->Size();
    // A square counts as landscape: 500 < 500 is false.
    for (auto& listener : World::Now().FindInMemory<OrientationListener>())
        if (listener) Guard("orientation", listener.Get(), [&] { listener->SetOrientation(size.x < size.y); });
}

void OrientationLocker::LockOrientation() {
    Turning::Allow({autorotateToPortrait, autorotateToPortraitUpsideDown, autorotateToLandscapeLeft,
                    autorotateToLandscapeRight});
    bool landscape = autorotateToLandscapeLeft || autorotateToLandscapeRight;
    // Goes on only when landscape is the sole way allowed; if a portrait way is allowed too, an
    // upright screen may stay.
    if (!landscape || autorotateToPortrait || autorotateToPortraitUpsideDown) return;
    auto size = Screen::Now().Size();
    // Still upright, so it is turned now; a device held in landscape right keeps that side, and
    // any other goes to landscape left.
    if (size.y > size.x)
        Turning::Set(Turning::Held() == WayUp::LandscapeRight ? WayUp::LandscapeRight : WayUp::LandscapeLeft);
    Turning::SetAutomatic();
}

REGISTER_TYPE(EventsOrientationListener)
REGISTER_TYPE(RectTransformOrientationListener)
REGISTER_TYPE(OrientationSwitchDetector)
REGISTER_TYPE(OrientationLocker)

}
