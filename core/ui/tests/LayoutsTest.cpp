#include "core/ui/DynamicCanvasManager.h"
#include "core/ui/Orientation.h"
#include "core/ui/Presenters.h"
#include "core/ui/ScrollComponents.h"
#include "core/ui/SizeFitters.h"
#include "engine/device/Turning.h"
#include "engine/log/Errors.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Common::Components;

struct LayoutsTest : UiTest {};

TEST_F(LayoutsTest, MaximisedCellsFillTheWidth) {
    auto& grid = With<MaximisedGridLayoutGroup>("grid", *canvas, {100, 400}, {{"spacing", {10, 10}}});
    auto& rect = *Rectangle::Of(grid.Object());
    for (auto [width, cell] : std::map<float, Vec2>{
             {240, {100, 100}}, {250, {250, 208.333f}}, {1000, {242.5f, 202.083f}}, {5000, {491, 409.167f}}}) {
        rect.SetSize({width, 400});
        Frame();
        EXPECT_NEAR(grid.CellSize().x, cell.x, 0.01f) << width;
        EXPECT_NEAR(grid.CellSize().y, cell.y, 0.01f) << width;
    }
}

TEST_F(LayoutsTest, AdjustedCellsShareTheRoomOfTheirRowsOrColumns) {
    for (bool expand : {false, true}) {
        auto& grid = With<GridGroup>("grid", *canvas, {440, 220},
                                     {{"cellSize", {50, 60}}, {"spacing", {20, 20}}, {expand ? "rows" : "columns", 2}});
        Add<AdjustGridLayoutCellSize>(grid.Object(),
                                      {{"grid", "grid"}, {"rt", "grid"}, {"expand", expand}, {"ratioMode", expand}, {"cellRatio", 2}});
        Frame();
        EXPECT_EQ(grid.CellSize(), expand ? Vec2(200, 100) : Vec2(210, 60));
        Rectangle::Of(grid.Object())->SetSize({240, 320});
        Frame();
        EXPECT_EQ(grid.CellSize(), expand ? Vec2(300, 150) : Vec2(110, 60));
        Destroy(grid.Object());
        Frame();
    }
}

TEST_F(LayoutsTest, FittedSizesKeepTheirLimits) {
    for (auto [wanted, width] : std::map<float, float>{{350, 200}, {150, 150}, {0, 20}}) {
        auto& fitter = With<ContentSizeFitterClamped>("text", *canvas, {90, 90}, {{"horizontal", "Preferred"}});
        fitter.Object().Add<LayoutElement>().preferredWidth = wanted;
        Frame();
        EXPECT_EQ(Rectangle::Of(fitter.Object())->Size(), Vec2(width, 90));
        Destroy(fitter.Object());
    }
    auto& clamp = With<MaxHeightClamp>("list", *canvas, {90, 90}, {{"maxHeight", 120}});
    auto& element = clamp.Object().Add<LayoutElement>();
    for (float wanted : {80.0f, 500.0f}) {
        element.preferredHeight = wanted;
        Layout::Mark(clamp.Object());
        Frame();
        EXPECT_EQ(Rectangle::Of(clamp.Object())->Size().y, std::min(wanted, 120.0f));
    }
}

TEST_F(LayoutsTest, ChildrenCoverTheirParents) {
    auto& parent = Element("parent", *canvas, {800, 400});
    auto& turned = With<RotatedNodeFillParent>("turned", parent.Object(), {10, 10});
    EXPECT_EQ(Rectangle::Of(turned.Object())->Size(), Vec2(400, 800));
    for (auto [size, scale] : std::vector<std::pair<Vec2, float>>{{{800, 400}, 1}, {{400, 300}, 2}, {{960, 400}, 1 + 160 / 960.0f}}) {
        auto& child = With<ScaleRectToFillParent>("child", parent.Object(), size);
        EXPECT_FLOAT_EQ(child.Object().LocalScale().x, scale);
        child.ScaleToFillParent();
        EXPECT_FLOAT_EQ(child.Object().LocalScale().x, scale);
    }
}

TEST_F(LayoutsTest, AnItemIsScrolledJustIntoView) {
    auto& view = With<ScrollView>("view", *canvas, {300, 400}, {{"horizontal", false}});
    auto& content = Element("content", view.Object(), {300, 1400});
    content.SetAnchors({0.5f, 1}, {0.5f, 1});
    content.SetPivot({0.5f, 1});
    content.SetAnchoredPosition({0, 0});
    view.SetContent(content);
    auto& item = Element("item", content.Object(), {300, 100});
    item.SetAnchors({0.5f, 1}, {0.5f, 1});
    item.SetPivot({0.5f, 1});
    auto& snap = view.Object().Add<SnapIntoScrollRectViewport>();
    // From the content's top to the item's, and where the content then stands.
    for (auto [top, place] : std::vector<std::pair<float, float>>{{299, 0}, {300, 1}, {600, 301}, {400, 301}, {0, -1}}) {
        item.SetAnchoredPosition({0, -top});
        snap.SnapIntoViewport(item, 0, Easing::Linear, false);
        EXPECT_NEAR(content.AnchoredPosition().y, place, 0.01f) << top;
    }
    item.SetAnchoredPosition({0, -900});
    snap.SnapIntoViewport(item, 0.5f, Easing::Linear, false);
    EXPECT_FALSE(view.IsOn());
    Pass(0.6f);
    EXPECT_TRUE(view.IsOn());
    EXPECT_NEAR(content.AnchoredPosition().y, 601, 0.01f);
}

TEST_F(LayoutsTest, AnElementComesBackToItsFirstPlace) {
    auto& top = SceneObject::Create("Top");
    top.Add<Canvas>();
    auto& manager = Add<DynamicCanvasManager>(SceneObject::Create("manager"), {{"dynamicCanvas", "Top"}});
    auto& list = Element("list", *canvas, {100, 100}).Object();
    Element("first", list, {10, 10});
    auto& card = Element("card", list, {10, 10});
    Element("last", list, {10, 10});
    manager.Unparent(card);
    auto place = card.WorldCorners();
    for (int round = 0; round < 2; ++round) {
        DynamicCanvasManager::Instance()->Parent(card);
        EXPECT_EQ(card.Object().Parent(), &top);
        EXPECT_EQ(card.WorldCorners(), place);
        manager.Unparent(card);
        EXPECT_EQ(card.Object().Parent(), &list);
        EXPECT_EQ(card.Object().Index(), 1);
    }
}

using namespace Kelvex::Common;

TEST_F(LayoutsTest, ListenersHearHowTheScreenStandsWhereverTheyAre) {
    Engine::Log::ExpectError("Rectangle here");
    auto& tall = Element("tall", *canvas, {300, 900});
    auto& wide = Element("wide", *canvas, {900, 300});
    With<RectTransformOrientationListener>("without a place to go", *canvas, {50, 50});
    auto& panel = With<RectTransformOrientationListener>("panel", wide.Object(), {50, 50},
                                                         {{"portrait", "tall"}, {"landscape", "wide"}});
    panel.Object().SetLocalScale(3);
    panel.Object().SetActive(false);
    auto& whole = Element("whole", *canvas, {0, 0});
    whole.Fill();
    whole.Object().Add<OrientationSwitchDetector>();
    Frame();
    for (auto [size, under] : std::vector<std::pair<Int2, Rectangle*>>{{{720, 1280}, &tall}, {{1000, 1000}, &wide}}) {
        Screen::Now().Resize(size);
        Frame();
        EXPECT_EQ(panel.Object().Parent(), &under->Object());
        EXPECT_EQ(Rectangle::Of(panel.Object())->Size(), under->Size());
        EXPECT_EQ(panel.Object().LocalScale(), Vec3(1));
    }
}

TEST_F(LayoutsTest, ALockTurnsTheScreenAndKeepsItThere) {
    Screen::Now().Resize({720, 1280});
    Turning::Hold(WayUp::Portrait);
    Add<OrientationLocker>(SceneObject::Create("lock"),
                           {{"autorotateToLandscapeLeft", true}, {"autorotateToLandscapeRight", true}});
    Frame();
    EXPECT_EQ(Screen::Now().Size(), Int2(1280, 720));
    Turning::Hold(WayUp::PortraitUpsideDown);
    EXPECT_EQ(Screen::Now().Size(), Int2(1280, 720));
    Add<OrientationLocker>(SceneObject::Create("free"), {{"autorotateToPortrait", true}});
    Frame();
    EXPECT_EQ(Screen::Now().Size(), Int2(1280, 720));
    Turning::Hold(WayUp::Portrait);
    EXPECT_EQ(Screen::Now().Size(), Int2(720, 1280));
}

}
