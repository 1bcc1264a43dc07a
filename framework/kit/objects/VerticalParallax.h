#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// A part of a background that sinks as the camera climbs.
class BackgroundElement : public Component {
public:
    /// Its height at the top of the climb; at the foot it is where the scene puts it.
    float minYPos = 0;
    void OnCreated() override { _maxYPos = Object().LocalPosition().y; }
    void ResetPosition() { SetProgress(0); }
    /// From 0, the foot, to 1, the top.
    void SetProgress(float progress);

private:
    float _maxYPos = 0;
    DESCRIBE(BackgroundElement, (Component), minYPos)
};

}

namespace Kelvex::Games {
using namespace Engine;

/// Makes a climb look high: what is far away sinks slowly.
class VerticalParallaxBackgroundManager : public Component {
public:
    void Setup(float maxCameraHeight);
    void OnFrame() override;

protected:
    /// For backgrounds with more to set up.
    virtual void OnInitialise() {}
    /// How much of the climb is done, from 0 to 1.
    float Progress() const;
    void OnCreated() override { OnInitialise(); }

    Ref<SceneObject> cameraTf;
    std::vector<Ref<DaveZuro::BackgroundElement>> backgroundElements;
    DESCRIBE(VerticalParallaxBackgroundManager, (Component), cameraTf, backgroundElements)

private:
    float _maxCameraHeight = 0;
};

}
