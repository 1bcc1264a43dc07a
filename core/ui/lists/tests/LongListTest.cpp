/*
 * Drives long lists, grids, wheels and paged lists by touches and passing frames, and checks where
 * their rows end up on the screen. List builds a view, Data fills it and TopOf measures it. What
 * the rows do is written to the shared `filling`, which List resets, so its counts belong to the
 * list built last. The paged list is set up on its own and read back as a text of row names.
 */
#include "core/ui/lists/ItemList.h"
#include "core/ui/lists/LongGrid.h"
#include "core/ui/lists/PagedList.h"
#include "core/ui/lists/PickerWheel.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Kelvex::ListViews;

/// An item of such a height; below 0 it is a separator.
using Heights = ItemList<float>;

// Counts rows made and fillings done. `late` gets one callback with each filling, so a callback's
// place in it is the number of that filling, from 0; `pictures` holds the last number that reached
// each object.
struct Filling {
    int made = 0, filled = 0;
    std::vector<Callback<int>> late;
    std::map<const SceneObject*, int> pictures;
};
Filling filling;

class TestRow : public RowHolder {
public:
    void CollectViews() override { ++filling.made; }
    void UpdateSize() override {
        // Items of 0 and separators below 0 keep the size of their template, 50 or 20.
        if (height > 0) Root().SetSizeAlong(1, height);
    }
    float height = 0;
};

template <class Base>
class TestList : public Base {
public:
    Heights Data{*this};
    Ref<SceneObject> separator;
    std::unique_ptr<RowHolder> NewHolder() const override { return std::make_unique<TestRow>(); }
    const SceneObject& TemplateFor(int index) const override {
        return separator && index < Data.Count() && Data[index] < 0 ? *separator : *this->row;
    }
    void Fill(RowHolder& row) override {
        ++filling.filled;
        static_cast<TestRow&>(row).height = Data[row.Index()];
        auto* object = &row.Object();
        filling.late.push_back(row.WhileShown<int>([object](int picture) { filling.pictures[object] = picture; }));
    }
};

struct LongListTest : UiTest {
    /// In a view of 300 x 400, in the middle of the screen. Rows are expected to be 50 high.
    template <class Base = LongList>
    TestList<Base>& List(bool across = false) {
        filling = {};
        auto& row = Element("row", *canvas, {50, 50}).Object();
        row.SetActive(false);
        auto& separator = Element("separator", *canvas, {50, 20}).Object();
        separator.SetActive(false);
        auto& view = Element("view", *canvas, {300, 400}).Object();
        view.SetActive(false);
        Add<ScrollView>(view, {{across ? "vertical" : "horizontal", false}});
        view.SetActive(false);
        auto& list = view.Add<TestList<Base>>();
        list.row = row;
        list.separator = separator;
        view.SetActive(true);
        return list;
    }
    static std::vector<float> Rows(int count) { return std::vector<float>(std::size_t(count), 0); }
    /// From the upper end of the view to a row's upper edge.
    float TopOf(const LongList& list, int index) {
        auto* row = list.RowOf(index);
        // The view is 400 high around the screen's middle at y 360, so its upper edge is at 560.
        // NAN for a row that is not there fails the equality and nearness checks.
        return row ? 560 - row->Root().WorldCorners()[1].y : NAN;
    }
    void Drag(Vec2 from, Vec2 way, int frames) {
        Touch(from, TouchPhase::Began);
        for (int i = 1; i <= frames; ++i) Touch(from + way * (float(i) / float(frames)), TouchPhase::Moved);
        Touch(from + way, TouchPhase::Ended);
    }
};

TEST_F(LongListTest, ReusesItsRowsAndDropsWhatComesTooLate) {
    auto& list = List();
    list.Data.Reset(Rows(5000));
    Frame();
    EXPECT_EQ(TopOf(list, 0), 0);
    for (int round = 0; round < 200; ++round) {
        Drag({640, 250}, {0, 250}, 2);
        // Pictures come long after they were asked for, in any order.
        auto& late = filling.late;
        // The newest goes first. Were an older callback of the same row still alive, it would run
        // afterwards and put its lower number over the right one.
        if (round % 7 == 0)
            for (int i = int(late.size()); i-- > 0;) late[std::size_t(i)](i);
    }
    int seen = list.ItemAt(0);
    EXPECT_GT(seen, 500);
    // The view shows 8 rows of 50, or 9 with cut ones, so fewer than 16 made for 5000 items means
    // that rows are used again.
    EXPECT_LT(filling.made, 16);
    Pass(3);
    for (int i = int(filling.late.size()); i-- > 0;) filling.late[std::size_t(i)](i);
    // For 1000 fillings and 12 rows made the bound is 988: a row in sight may hold one of the last
    // 12 numbers, not an older one.
    for (int i = list.ItemAt(0); i <= list.ItemAt(1); ++i) {
        ASSERT_TRUE(list.RowOf(i)) << i;
        // The last one asked for was this row's present one.
        EXPECT_GE(filling.pictures[&list.RowOf(i)->Object()], filling.filled - filling.made) << i;
    }
}

TEST_F(LongListTest, NothingInSightJumpsWhenHeightsTurnOutOtherwise) {
    auto& list = List();
    std::vector<float> heights;
    for (int i = 0; i < 1000; ++i) heights.push_back(float(30 + i * 37 % 90));
    list.Data.Reset(heights);
    Frame();
    for (int index : {500, 499, 998, 3, 0}) {
        list.ScrollTo(index);
        // Items 998 and 999 together are shorter than the view, so 998 cannot come to its upper
        // edge.
        if (index < 990) {
            EXPECT_NEAR(TopOf(list, index), 0, 0.2f) << index;
        }
    }
    list.ScrollTo(700, 0.5f, 0.5f);
    // Item 700 is 30 + 25900 % 90 = 100 high. Its middle at 200 puts its upper edge at 150.
    EXPECT_NEAR(TopOf(list, 700) + heights[700] / 2, 200, 0.2f);
    // Upwards into rows never seen, at the finger's pace.
    Touch({640, 500}, TouchPhase::Began);
    Touch({640, 480}, TouchPhase::Moved);
    for (int i = 1; i < 20; ++i) {
        int seen = list.ItemAt(0.5f);
        float before = TopOf(list, seen);
        // The finger goes 15 down with each step, and the row in the middle must go down by the
        // same 15.
        Touch({640, 480.0f - float(i) * 15}, TouchPhase::Moved);
        EXPECT_NEAR(TopOf(list, seen), before + 15, 0.3f) << i;
    }
    Touch({640, 195}, TouchPhase::Ended);
    Pass(2);
    // A row that grows later pushes on what follows; what comes or goes before does not show.
    int seen = list.ItemAt(0.5f);
    float top = TopOf(list, seen), next = TopOf(list, seen + 1);
    list.RowOf(seen)->Root().SetSizeAlong(1, heights[std::size_t(seen)] + 40);
    EXPECT_NEAR(TopOf(list, seen), top, 0.2f);
    EXPECT_NEAR(TopOf(list, seen + 1), next + 40, 0.2f);
    // Ten come and five go, all before `seen`, so the same row is now found 5 further on.
    list.Data.Insert(2, Rows(10));
    list.Data.Remove(0, 5);
    Frame();
    EXPECT_NEAR(TopOf(list, seen + 5), top, 0.2f);
}

TEST_F(LongListTest, KindsOfRowsAreNotMixedUp) {
    auto& list = List();
    std::vector<float> items = Rows(300);
    for (std::size_t i = 0; i < items.size(); i += 10) items[i] = -1;
    list.Data.Reset(items);
    for (int i = 0; i < 300; i += 7) {
        list.ScrollTo(i);
        for (int shown = list.ItemAt(0); shown < list.ItemAt(1); ++shown)
            EXPECT_EQ(list.RowOf(shown)->Object().Name(), shown % 10 ? "row" : "separator");
    }
    list.Data.Reset({});
    Frame();
    EXPECT_FALSE(list.RowOf(0));
    EXPECT_EQ(list.ItemAt(0), -1);
    // Scrolling an empty list must leave nothing behind: the items added next start at the top.
    list.ScrollTo(4);
    list.ScrollByAbstractDelta(100);
    list.Data.Append(Rows(3));
    Frame();
    EXPECT_EQ(TopOf(list, 0), 0);
    EXPECT_FALSE(list.RowOf(3));
}

TEST_F(LongListTest, AGridBringsAnItemToTheStart) {
    auto& grid = List<LongGrid>();
    grid.spacing = 10;
    grid.Data.Reset(Rows(2000));
    Frame();
    // Five cells of 50 fit, and 5 * 60 - 10 is 290: the rest is shared by both sides.
    EXPECT_EQ(grid.RowOf(4)->Root().WorldCorners()[0].x, 490 + 5 + 240);
    // With five to a line, 1003 is in the line of 1000 to 1004, and 1005 begins the next one, 50 +
    // 10 lower.
    grid.ScrollTo(1003);
    EXPECT_NEAR(TopOf(grid, 1003), 0, 0.1f);
    EXPECT_NEAR(TopOf(grid, 1005), 60, 0.1f);
    // Narrower, it has other lines and still starts with that item.
    Rectangle::Of(grid.Object())->SetSize({130, 400});
    Frame();
    // In 130 only two fit, as 50 + 10 + 50 is 110, so 1002 begins the second line.
    EXPECT_NEAR(TopOf(grid, 1000), 0, 0.1f);
    EXPECT_NEAR(TopOf(grid, 1002), 60, 0.1f);
    // The line of 1002 was at 60, and 90 further it is at -30.
    grid.ScrollByAbstractDelta(90);
    Frame();
    EXPECT_NEAR(TopOf(grid, 1002), -30, 0.1f);
    grid.ScrollByAbstractDelta(1e9f);
    Frame();
    EXPECT_NEAR(TopOf(grid, 1999), 350, 0.1f);
}

TEST_F(LongListTest, AWheelComesToRestInItsMiddleAndTellsWhatIsThere) {
    for (bool isLong : {false, true}) {
        Ref<ScrollView> view;
        if (isLong) {
            auto& list = List(true);
            list.Data.Reset(Rows(40));
            view = list.Object().Find<ScrollView>();
        } else {
            view = With<ScrollView>("view", *canvas, {300, 400}, {{"vertical", false}});
            auto& content = Element("content", view->Object(), {2000, 50});
            view->SetContent(content);
            for (int i = 0; i < 40; ++i) {
                auto& child = Element("child", content.Object(), {50, 50});
                child.SetAnchors({0, 0.5f}, {0, 0.5f});
                child.SetAnchoredPosition({25 + float(i) * 50, 0});
            }
        }
        auto& wheel = view->Object().Add<PickerWheel>();
        std::vector<int> told;
        wheel.onMiddle.Add([&](Ref<SceneObject> element) {
            EXPECT_NEAR(element->Position().x, 640, 1);
            told.push_back(wheel.Index());
        });
        wheel.ScrollTo(0);
        Pass(0.5f);
        EXPECT_EQ(told, std::vector{0}) << isLong;
        // A way of 130 is a little more than two and a half things of 50. What passes the middle
        // on the way is not told, so just one more call is expected.
        Drag({700, 360}, {-130, 0}, 4);
        Pass(4);
        ASSERT_EQ(told.size(), 2u) << isLong;
        EXPECT_GE(told.back(), 2);
        wheel.ScrollTo(39);
        wheel.ScrollTo(40);
        Pass(0.5f);
        EXPECT_EQ(told.back(), 39) << isLong;
        Destroy(view->Object());
        Frame();
    }
}

struct Payment {
    std::int64_t id;
};
class Ledger : public PagedListOf<Payment> {
    void FillItem(RowHolder& row, const Payment& payment) override { row.Object().SetName(std::to_string(payment.id)); }
};

TEST_F(LongListTest, PagesComeOneAtATimeUntilAllIsTold) {
    auto& last = Element("last", *canvas, {50, 50}).Object();
    With<Button>("more", last, {50, 50});
    Element("all", last, {50, 50});
    last.SetActive(false);
    SetFields(last.Add<LastRow>(), {{"seeMoreDisplay", "more"}, {"noMoreEntriesDisplay", "all"}, {"loadMoreButton", "more"}});
    // High enough for six rows and the last one, 350 in all, so RowOf finds each of them.
    auto& view = Element("view", *canvas, {300, 700}).Object();
    view.SetActive(false);
    Add<ScrollView>(view, {{"horizontal", false}});
    auto& list = view.Add<Ledger>();
    list.row = Element("row", *canvas, {50, 50}).Object();
    list.lastRow = last;
    view.SetActive(true);
    int asked = 0;
    // BeginPage adds 1 only when it may fetch, so a press during the wait does not count.
    list.onSeeMore.Add([&] { asked += list.BeginPage(); });
    auto shown = [&] {
        Frame();
        std::string all;
        for (int i = 0; i < list.Count(); ++i) {
            auto& row = list.RowOf(i)->Object();
            all += row.Name() != "last" ? row.Name() + " " : row.Child("more")->IsActive() ? "more" : "all";
        }
        return all;
    };
    auto press = [&] {
        // Goes past the button itself, which is not interactable during the wait, so that
        // BeginPage alone has to refuse the second press.
        list.RowOf(list.Count() - 1)->Object().Find<LastRow>()->OnLoadMoreButtonPressed();
        Frame();
    };

    EXPECT_TRUE(list.BeginPage());
    EXPECT_FALSE(list.BeginPage());
    list.DropPage();
    EXPECT_TRUE(list.BeginPage() && list.IsFirstPage()) << "one that did not come is asked for again";
    list.AddPage({{1}, {2}, {3}}, 3);
    EXPECT_EQ(shown(), "1 2 3 more");
    press();
    press();
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(list.NextPage(), 2);
    // 3 is there already; the other three still make a full page, so more is offered and the
    // counter goes to 3.
    list.AddPage({{3}, {4}, {5}, {6}}, 3);
    EXPECT_EQ(shown(), "1 2 3 4 5 6 more") << "what has moved on to the next page meanwhile comes once";
    press();
    // Nothing new: the list ends, and the page number stays at 3.
    list.AddPage({{6}}, 3);
    EXPECT_EQ(shown(), "1 2 3 4 5 6 all");
    EXPECT_EQ(list.NextPage(), 3);
}

}
