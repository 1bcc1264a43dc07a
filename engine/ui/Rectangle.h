#pragma once
#include <array>
#include <optional>

#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Engine {

class Canvas;
class CanvasGroup;
class DropShadow;
class Graphic;
class IClip;
class ILayoutGroup;
class ILayoutSelf;

/// For components that mind the size of their own rectangle.
class IRectangleSize {
public:
    virtual ~IRectangleSize() = default;
    virtual void OnRectangleSize() = 0;
};

/// Gives an object of the interface its place: a rectangle tied to its parent's by anchors. Lengths are in the canvas'
/// units (720 along the screen's short side), x right and y up.
///
///     auto& rect = object.Add<Rectangle>();
///     rect.SetAnchors({1, 0}, {1, 0});            // hangs on the lower right corner
///     rect.SetPivot({1, 0});
///     rect.SetAnchoredPosition({-40, 40});
///     rect.SetSize({200, 88});
class Rectangle : public Component, private Placement {
public:
    static constexpr int order = -1000;

    /// That of an object, or null.
    static Rectangle* Of(const SceneObject& object);

    /// Parts of the parent's rectangle, from its lower left corner.
    Vec2 AnchorMin() const { return anchorMin; }
    Vec2 AnchorMax() const { return anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    /// The point that is placed, in parts of its own size.
    Vec2 Pivot() const { return pivot; }
    void SetPivot(Vec2 value);
    /// From the anchors to the pivot.
    Vec2 AnchoredPosition() const { return anchoredPosition; }
    void SetAnchoredPosition(Vec2 value);
    /// Its size beyond the distance of the anchors.
    Vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(Vec2 value);
    /// From the anchors to its lower left and upper right corners.
    Vec2 OffsetMin() const { return anchoredPosition - sizeDelta * pivot; }
    Vec2 OffsetMax() const { return OffsetMin() + sizeDelta; }
    void SetOffsets(Vec2 min, Vec2 max);
    /// Fills its parent, up to these margins (left, bottom, right, top).
    void Fill(Vec4 margins = Vec4(0));

    Vec2 Size() const;
    void SetSize(Vec2 size);
    void SetSizeAlong(int axis, float size);
    /// In its own coordinates: the pivot is at (0, 0).
    Rect Area() const;
    /// From the lower left one clockwise. On an overlay canvas the world's units are pixels.
    std::array<Vec3, 4> WorldCorners() const;

    /// The canvas that it is painted on, or none.
    Ref<Canvas> OnCanvas() const;
    /// Where a pixel of the screen lies on it; none when it can't be reached from there.
    std::optional<Vec2> PointFromScreen(Vec2 pixel) const;
    bool ContainsScreenPoint(Vec2 pixel) const;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    // What is painted with it; its components sign on while they are live.
    Graphic* graphic = nullptr;
    DropShadow* shadow = nullptr;
    IClip* clip = nullptr;
    CanvasGroup* group = nullptr;
    Canvas* canvas = nullptr;
    ILayoutGroup* layoutGroup = nullptr;
    ILayoutSelf* layoutSelf = nullptr;
    /// What the layout measured along each axis: minimum, preferred and flexible size.
    Vec3 wishes[2] = {Vec3(-1), Vec3(-1)};
    /// Whether that is out of date, here or somewhere below; for the layout alone.
    bool isStale = false, isMarked = false;
    /// The width for which the height was measured.
    float measuredWidth = -1;
    /// How far what stands on it is painted lower, as on a pressed button.
    float sunken = 0;

private:
    void OnMovedByCode() override;
    void OnTreeChanged() override;
    Rectangle* Parent() const;
    /// Where the anchors' pivot point lies in the parent's coordinates.
    Vec2 AnchorPoint() const;
    void Update();

    Vec2 anchorMin{0.5f}, anchorMax{0.5f}, pivot{0.5f}, anchoredPosition{0}, sizeDelta{100};
    Vec2 _size{-1};
    /// Whose layout counted with it last.
    Ref<SceneObject> _among;
    DESCRIBE(Rectangle, (Component), anchorMin, anchorMax, pivot, anchoredPosition, sizeDelta)
};

}
