#pragma once
#include "engine/ui/Layout.h"

/// Components that adjust how rectangles are sized.
/// Fits its rectangle to the content, within limits.
class ContentSizeFitterClamped : public Engine::ContentFitter {
public:
    void ArrangeSelf(int axis) override;

private:
    float minHeight = 20, maxWidth = 200, maxHeight = 200, minWidth = 20;
    DESCRIBE(ContentSizeFitterClamped, (Engine::ContentFitter), minHeight, maxWidth, maxHeight, minWidth)
};

/// A grid whose cells grow evenly so that the columns fill its width exactly.
class MaximisedGridLayoutGroup : public Engine::GridGroup {
public:
    Engine::LayoutWish Measure(int axis) override;
    void Arrange(int axis) override;

private:
    void FillWidth();
    Engine::Vec2 referenceCellSize{240, 200};
    int _columnCount = 0;
    DESCRIBE(MaximisedGridLayoutGroup, (Engine::GridGroup), referenceCellSize)
};

/// Sizes a grid's cells so that its fixed number of rows (`expand`) or columns fills a rectangle.
class AdjustGridLayoutCellSize : public Engine::Component, public Engine::IRectangleSize {
public:
    void Adjust();

    void OnStarted() override { Adjust(); }
    void OnRectangleSize() override { Adjust(); }
    void OnLateFrame() override;

private:
    bool expand = false;
    /// Whether the other side follows by `cellRatio`.
    bool ratioMode = false;
    float cellRatio = 1;
    Engine::Ref<Engine::GridGroup> grid;
    /// What is filled.
    Engine::Ref<Engine::Rectangle> rt;
    Engine::Vec2 _filled{-1};
    DESCRIBE(AdjustGridLayoutCellSize, (Engine::Component), expand, ratioMode, cellRatio, grid, rt)
};

namespace Common::Components {
using namespace Engine;

/// Gives its rectangle the height that its content wants, up to a limit.
class MaxHeightClamp : public LayoutSelf {
public:
    void ArrangeSelf(int axis) override;

private:
    float maxHeight = 300;
    DESCRIBE(MaxHeightClamp, (LayoutSelf), maxHeight)
};

/// Covers its parent when it is turned by 90 degrees.
class RotatedNodeFillParent : public Component, public IRectangleSize {
public:
    void OnCreated() override { Fill(); }
    void OnRectangleSize() override { Fill(); }

private:
    void Fill();
    DESCRIBE(RotatedNodeFillParent, (Component))
};

/// Scales its rectangle up until it covers its parent.
class ScaleRectToFillParent : public Component, public IRectangleSize {
public:
    void ScaleToFillParent();
    /// Once this frame is over; then calls back.
    void ScaleOnEndOfFrame(Callback<> completed = nullptr);

    void OnCreated() override { ScaleToFillParent(); }
    void OnRectangleSize() override { ScaleToFillParent(); }
    DESCRIBE(ScaleRectToFillParent, (Component), ScaleToFillParent)
};

}
