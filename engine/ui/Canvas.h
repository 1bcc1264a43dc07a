#pragma once
#include "engine/ui/Rectangle.h"

namespace Engine {

class Camera;
class Painter;

enum class CanvasPlace {
    Overlay,  // over everything
    Camera,   // hangs in front of a camera, which it fills
    World     // stands in the scene like a board, as large as its rectangle and scale make it
};
DESCRIBE_ENUM(CanvasPlace, Overlay, Camera, World)

/// What elements of the interface are painted on. The one at the top of a tree covers the screen; one below it gives
/// its part of the interface an order of its own.
///
/// A canvas is 720 units along the screen's short side, whatever its pixels: buttons are as large on every device. A
/// screen that is less than 1280 units long, as a tablet's, has smaller ones instead, so that everything finds room.
class Canvas : public Component {
public:
    using Needs = Companions<Rectangle>;
    static constexpr int order = -999;
    static constexpr float shortSide = 720, leastLongSide = 1280;
    /// Pixels a unit of whatever covers the screen.
    static float PixelsAUnit();

    CanvasPlace place = CanvasPlace::Overlay;
    /// Through which it is seen, and how far it hangs in front of it; the main camera unless set.
    Ref<Camera> camera;
    float distance = 5;

    /// Canvases are painted from low to high, those in the world before all others.
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int value);
    /// Whether a canvas below another one has an order of its own.
    bool overridesSorting = false;
    /// Pixels a unit.
    float ScaleFactor() const;
    bool IsRoot() const;

    /// The one that decides where this one is painted: itself, or the one at the top of its tree.
    const Canvas& Root() const;
    /// From the world to the view, which goes from -1 to 1 each way.
    Mat4 View() const;
    /// Where a pixel lies in an element's coordinates.
    std::optional<Vec2> PointFromScreen(const SceneObject& element, Vec2 pixel) const;

    void OnEnabled() override;
    void OnDisabled() override;
    /// Takes over the screen's size.
    void FitScreen();

private:
    void HangBeforeCamera();
    void Fit(float scale, Vec2 size);
    Ref<Camera> SeenBy() const;
    int sortingOrder = 0;
    DESCRIBE(Canvas, (Component), place, camera, distance, sortingOrder, overridesSorting, SetSortingOrder)
};

/// Fades a part of the interface, or shuts it to pointers.
class CanvasGroup : public Component {
public:
    using Needs = Companions<Rectangle>;
    float opacity = 1;
    /// Whether its elements answer to pointers, and whether they keep pointers from what lies behind.
    bool interactable = true, blocksPointers = true;

    void SetOpacity(float value) { opacity = value; }
    void OnEnabled() override { Rectangle::Of(Object())->group = this; }
    void OnDisabled() override { Rectangle::Of(Object())->group = nullptr; }
    DESCRIBE(CanvasGroup, (Component), opacity, interactable, blocksPointers, SetOpacity)
};

/// The whole interface.
namespace Ui {

/// Brings sizes and layouts up to date; called once a frame, and by whoever needs them at once.
void LayoutAll();
void Paint(Painter& painter);
/// The elements that take pointers under a pixel, topmost first.
std::vector<SceneObject*> ElementsAt(Vec2 pixel);
/// The live canvases, in the order of painting.
std::vector<Canvas*> Canvases();

}

}
