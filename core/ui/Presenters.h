#pragma once
#include "engine/animation/Animate.h"
#include "engine/camera/Camera.h"
#include "engine/ui/Text.h"

namespace Common::Components {
using namespace Engine;

/// Pops its rectangle open each time it is shown.
class ExpandRectTransformOnEnable : public Component {
public:
    void OnEnabled() override;

private:
    float expandDuration = 0.2f;
    Easing expandEase = Easing::OutBack;
    /// The full scale: the one that it had at first.
    std::optional<Vec3> _desiredSize;
    Animation _expandTween;
    DESCRIBE(ExpandRectTransformOnEnable, (Component), expandDuration, expandEase)
};

/// Keeps an object of the world at a distance from the screen's left or right edge, whenever its owner asks.
class MaintainDistanceFromScreenEdge : public Component {
public:
    enum class Edge { Left, Right };
    Ref<Camera> MainCamera() const { return mainCamera; }
    void UpdatePosition();

private:
    Ref<Camera> mainCamera;
    Edge screenEdge = Edge::Left;
    float distanceFromEdgePixels = 15;
    DESCRIBE(MaintainDistanceFromScreenEdge, (Component), mainCamera, screenEdge, distanceFromEdgePixels, UpdatePosition)
};
DESCRIBE_ENUM(MaintainDistanceFromScreenEdge::Edge, Left, Right)

}

namespace Kelvex::Common::Utilities {
using namespace Engine;

/// Gives several texts one size: the one at which the widest of them fits.
class TextAutoSizeController : public Component {
public:
    /// After the texts below it.
    static constexpr int order = 100;
    void Resize();
    /// After so many game seconds.
    void Resize(float delay);
    void SetTexts(const std::vector<Ref<Text>>& texts) { textObjects = texts; }
    void OnEnabled() override;

private:
    bool resizeInOnEnable = false;
    std::vector<Ref<Text>> textObjects;
    /// Between these the size is chosen.
    float least = 14, most = 72;
    DESCRIBE(TextAutoSizeController, (Component), resizeInOnEnable, textObjects, least, most)
};

}
