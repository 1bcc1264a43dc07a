/*
 * Fits canvases to the screen, paints the interface and finds what lies under a pixel. Enabled
 * canvases stand in one list; Ui::Canvases sorts those with an order of their own, and Walk goes
 * through the elements of each, for painting and for pointers alike, so that both agree on what is
 * on top. Ui::Paint paints the canvases that cover the screen, and Board::Show those that cameras
 * see. Sizes are only up to date after Ui::LayoutAll.
 */
#include "engine/ui/Canvas.h"

#include "engine/base/ProcessWide.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/SceneView.h"
#include "engine/drawing/Screen.h"
#include "engine/object/Guard.h"
#include "engine/ui/Board.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Overlay.h"
#include "engine/ui/ScreenTurn.h"
#include "engine/ui/Text.h"

namespace Engine {

namespace {

ProcessWide<std::vector<Canvas*>> canvases;

bool HasOwnOrder(const Canvas& canvas) { return canvas.IsRoot() || canvas.overridesSorting; }

/// Walks what belongs to a canvas in the order of painting, up to the canvases that have an order of their own.
/// `visit` sees an element before its children and returns whether to go on into them; `leave` comes after them.
template <class Visit, class Leave>
void Walk(const SceneObject& object, const Visit& visit, const Leave& leave) {
    if (!object.IsActiveInScene() || object.IsDoomed()) return;
    auto* rect = Rectangle::Of(object);
    // `leave` is not called for an element that `visit` refuses, so `visit` must not push anything
    // before it returns false.
    if (rect && !visit(*rect)) return;
    for (int i = 0; i < object.ChildCount(); ++i) {
        auto& child = object.Child(i);
        auto* below = Rectangle::Of(child);
        // Ui::Canvases lists this one by itself, so going into it here would paint it twice. A
        // disabled canvas is not set in its rectangle, and its elements go with the canvas above.
        if (below && below->canvas && HasOwnOrder(*below->canvas)) continue;
        Walk(child, visit, leave);
    }
    if (rect) leave(*rect);
}

/// The opacity of the groups above a canvas with an order of its own.
float OpacityAbove(const SceneObject& object) {
    // The canvas's own group is left out, as PaintCanvas multiplies it in when it visits the
    // canvas. Two groups above at 0.5 give 0.25.
    float opacity = 1;
    for (auto parent = object.Parent(); parent; parent = parent->Parent())
        if (auto* rect = Rectangle::Of(*parent); rect && rect->group) opacity *= rect->group->opacity;
    return opacity;
}

void PaintCanvas(Painter& painter, const Canvas& canvas, const Mat4& view) {
    /// What an element's children get from it: its group's opacity, and how far it has sunk.
    struct Handed {
        float opacity;
        Vec3 sunken;
    };
    // The last entry belongs to the parent of the element being visited. Each visited element
    // pushes one for its children and pops it when they are done.
    std::vector<Handed> handed{{OpacityAbove(canvas.Object()), Vec3(0)}};
    Walk(
        canvas.Object(),
        [&](Rectangle& rect) {
            auto now = handed.back();
            if (rect.group) now.opacity *= rect.group->opacity;
            if (now.opacity <= 0) return false;
            Mat4 units = rect.Object().WorldMatrix();
            units[3] -= Vec4(now.sunken, 0);
            // Taken before the view is applied, and with the element's scale in it, so that
            // `sunken` counts in the element's units: 4 units at scale 1.5 move the children by 6
            // in the world.
            Vec3 up(units[1]);
            units = view * units;
            painter.SetUnitsInView(units);
            if (rect.graphic) {
                painter.SetOpacity(now.opacity);
                if (rect.shadow) {
                    rect.shadow->Begin(painter, units, now.opacity);
                    Guard("painting", rect.graphic, [&] { rect.graphic->Paint(painter); });
                    // The first painting was for the shadow; units and opacity are set again so
                    // that the second one starts from the element's own.
                    painter.SetUnitsInView(units);
                    painter.SetOpacity(now.opacity);
                }
                painter.SetMaterial(rect.graphic->GetMaterial());
                Guard("painting", rect.graphic, [&] { rect.graphic->Paint(painter); });
            }
            // Pushed after the element's own graphic, so it cuts off only what is below it in the
            // tree.
            if (rect.clip) painter.PushClip(rect.clip->ClipArea());
            now.sunken += up * rect.sunken;
            handed.push_back(now);
            return true;
        },
        [&](Rectangle& rect) {
            if (rect.clip) painter.PopClip();
            handed.pop_back();
        });
}

}

bool Canvas::IsRoot() const {
    auto parent = Object().Parent();
    return !parent || !parent->FindInParents<Canvas>(Also::Inactive);
}

void Canvas::SetSortingOrder(int value) { sortingOrder = value; }

const Canvas& Canvas::Root() const {
    // Does not stop at the first canvas above: the topmost one decides on place and camera for the
    // whole tree.
    const Canvas* root = this;
    for (auto parent = Object().Parent(); parent; parent = parent->Parent())
        if (auto above = parent->Find<Canvas>()) root = above.Get();
    return *root;
}

Ref<Camera> Canvas::SeenBy() const { return camera ? camera : Camera::Main(); }

float Canvas::ScaleFactor() const {
    return Root().place == CanvasPlace::World ? 1 : PixelsAUnit();
}

float Canvas::PixelsAUnit() {
    auto size = Vec2(Screen::Now().Size());
    // 1920 by 1080 gives 1.5 both ways. 2048 by 1536 gives 2.13 by the short side but 1.6 by the
    // long one; the smaller counts, which leaves 1280 by 960 units.
    return std::min(std::min(size.x, size.y) / shortSide, std::max(size.x, size.y) / leastLongSide);
}

void Canvas::OnEnabled() {
    Rectangle::Of(Object())->canvas = this;
    canvases->push_back(this);
    FitScreen();
}

void Canvas::OnDisabled() {
    Rectangle::Of(Object())->canvas = nullptr;
    std::erase(*canvases, this);
}

/// The object's own scale turns units into pixels, so that the world below an overlay canvas is measured in pixels.
void Canvas::FitScreen() {
    if (!IsRoot()) return;
    if (Board::Shows(*this) && !Object().Find<Board>()) Object().Add<Board>();
    if (place == CanvasPlace::World) return;
    if (place == CanvasPlace::Camera) return HangBeforeCamera();
    // At 1920 by 1080 the canvas stands at (960, 540) with scale 1.5 and a size of 1280 by 720
    // units.
    auto size = Vec2(Screen::Now().Size());
    float scale = ScaleFactor();
    Object().Place(Vec3(size * 0.5f, 0));
    Fit(scale, size / scale);
}

void Canvas::HangBeforeCamera() {
    auto seenBy = SeenBy();
    if (!seenBy) return;
    auto view = seenBy->PixelRect();
    Vec3 centre = seenBy->ViewToWorld({0.5f, 0.5f, distance}), top = seenBy->ViewToWorld({0.5f, 1, distance});
    Object().SetPosition(centre);
    Object().SetRotation(seenBy->Object().Rotation());
    Vec2 size = view.Size() / ScaleFactor();
    // Twice the way from centre to top is the height of the view at that distance; divided by the
    // height in units it is the scale. A view 5.76 high for 720 units gives 0.008. The lower bound
    // of 1 avoids dividing by zero.
    Fit(2 * glm::distance(centre, top) / std::max(size.y, 1.0f), size);
}

void Canvas::Fit(float scale, Vec2 size) {
    if (Object().LocalScale() != Vec3(scale)) Object().SetLocalScale(scale);
    auto* rect = Rectangle::Of(Object());
    // FitScreen comes here again and again, so a rectangle that fits already is left untouched.
    if (rect->Size() == size && rect->Pivot() == Vec2(0.5f)) return;
    rect->SetPivot({0.5f, 0.5f});
    rect->SetSize(size);
}

Mat4 Canvas::View() const {
    auto& root = Root();
    if (root.place == CanvasPlace::Overlay) {
        Vec2 size = Screen::Now().Size();
        // Pixels from 0 to 1920 go to -1 to 1, and depth is flattened to 0.
        return glm::scale(glm::translate(Mat4(1), {-1, -1, 0}), {2 / size.x, 2 / size.y, 0});
    }
    auto seenBy = root.SeenBy();
    return seenBy ? seenBy->ProjectionMatrix() * seenBy->ViewMatrix() : Mat4(0);
}

bool Board::Shows(const Canvas& canvas) {
    auto& root = canvas.Root();
    // A canvas in front of a camera counts only if its own `camera` is set and has a target; with
    // the main camera as stand-by it is painted over the screen.
    return root.place == CanvasPlace::World ||
           (root.place == CanvasPlace::Camera && root.camera && root.camera->target);
}

Bounds Board::WorldBounds() const {
    auto* rect = Rectangle::Of(Object());
    if (!rect) return {Object().Position(), Vec3(0)};
    Rect area = rect->Area();
    std::vector<Vec3> corners;
    for (Vec2 corner : {Vec2(area.x, area.y), Vec2(area.Right(), area.y), Vec2(area.x, area.Top()),
                        Vec2(area.Right(), area.Top())})
        corners.push_back(Object().PointToWorld({corner, 0}));
    return Bounds::Around(corners);
}

void Board::Show(SceneView& view, const Bounds& box) const {
    auto board = Object().Find<Canvas>();
    if (!board || !Shows(*board)) return;
    view.AddBoard(*this, view.Away(box.centre), [&](Painter& painter) {
        // Canvases further down this tree with an order of their own are painted here too, since
        // Ui::Paint passes over them.
        for (auto* canvas : Ui::Canvases())
            if (&canvas->Root() == board.Get()) PaintCanvas(painter, *canvas, view.toView);
        painter.SetOpacity(1);
        painter.SetMaterial(nullptr);
    });
}

std::optional<Vec2> Canvas::PointFromScreen(const SceneObject& element, Vec2 pixel) const {
    auto& root = Root();
    // The world of an overlay canvas is measured in pixels, so the pixel is a point in it already.
    if (root.place == CanvasPlace::Overlay) return Vec2(element.PointToLocal({pixel, 0}));
    auto seenBy = root.SeenBy();
    if (!seenBy) return {};
    // Where the line of sight meets the element's plane.
    Ray ray = seenBy->RayThrough(pixel);
    Vec3 from = element.PointToLocal(ray.from), along = element.PointToLocal(ray.At(1)) - from;
    // In the element's coordinates its plane is z = 0. From z = -10 with a step of 2 the line
    // meets it after 5 steps; a line along the plane, or one that would meet it behind the start,
    // gives nothing.
    if (along.z == 0 || -from.z / along.z < 0) return {};
    return Vec2(from - along * (from.z / along.z));
}

std::vector<Canvas*> Ui::Canvases() {
    auto sorted = *canvases;
    std::erase_if(sorted, [](Canvas* canvas) { return !HasOwnOrder(*canvas); });
    // False sorts before true, so a camera canvas of order 10 still comes before an overlay of
    // order 0. The stable sort keeps equals in the order in which they were enabled.
    auto order = [](Canvas* canvas) {
        return std::pair(canvas->Root().place == CanvasPlace::Overlay, canvas->SortingOrder());
    };
    std::stable_sort(sorted.begin(), sorted.end(), [&](Canvas* a, Canvas* b) { return order(a) < order(b); });
    return sorted;
}

void Ui::LayoutAll() {
    ScreenTurn::Follow();
    // Walks a copy, because FitScreen can add a component and change sizes, and enabling or
    // disabling a canvas changes the list itself.
    for (auto* canvas : std::vector(*canvases)) canvas->FitScreen();
    Layout::Run();
    if (Text::TellRenderings()) Layout::Run();
}

void Ui::Paint(Painter& painter) {
    for (auto* canvas : Canvases())
        if (!Board::Shows(*canvas)) PaintCanvas(painter, *canvas, canvas->View());
    IOverlayPainter::PaintAll(painter);
    painter.SetOpacity(1);
    painter.SetMaterial(nullptr);
}

std::vector<SceneObject*> Ui::ElementsAt(Vec2 pixel) {
    std::vector<SceneObject*> hit;
    for (auto* canvas : Canvases())
        Walk(
            canvas->Object(),
            [&](Rectangle& rect) {
                // Returning false drops the element with all below it, whatever the groups further
                // down say.
                if (rect.group && !rect.group->blocksPointers) return false;
                auto point = canvas->PointFromScreen(rect.Object(), pixel);
                if (!point) return false;
                if (rect.graphic && rect.graphic->takesPointers && rect.Area().Contains(*point) &&
                    rect.graphic->IsHit(*point))
                    hit.push_back(&rect.Object());
                // Outside the clip area the children are not painted, so they cannot be hit there
                // either. The element itself has been tested already.
                return !rect.clip || rect.clip->ClipArea().Contains(*point);
            },
            [](Rectangle&) {});
    // Found in the order of painting, where the last is on top.
    std::reverse(hit.begin(), hit.end());
    return hit;
}

REGISTER_TYPE(Canvas)
REGISTER_TYPE(Board)
REGISTER_TYPE(CanvasGroup)

}
