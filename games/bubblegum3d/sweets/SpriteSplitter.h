#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

/// Cuts the picture beside it in two. A little is lost at the cut.
class SpriteSplitter : public KelvexGameObject {
public:
    /// Left and right part; none for one that would be too short.
    Event<const AssetRef<Sprite>&, const AssetRef<Sprite>&> Split;

    /// 0 is the left end and 1 the right one.
    void CutAtNormalizedLength(float at);

private:
    /// In hundredths of a unit, however fine the picture is.
    static constexpr int PIXELS_TO_DESTROY = 32;
    static constexpr float MINIMUM_VISIBLE_PERCENTAGE = 0.1f;

    /// From and to are parts of the whole.
    AssetRef<Sprite> CreateSprite(const Sprite& whole, float from, float to, Vec2 pivot) const;

    Vec2 _centerLeftPivot{0, 0.5f}, _centerRightPivot{1, 0.5f};
    DESCRIBE(SpriteSplitter, (KelvexGameObject), _centerLeftPivot, _centerRightPivot, CutAtNormalizedLength)
};

}
