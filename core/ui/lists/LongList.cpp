/*
 * Shows a long list with rows only for the lines near the view. Each late frame Update frees the
 * rows out of reach into _spare, takes and fills the missing ones, measures their lines and places
 * them. Line sizes begin as expectations in _sizes and are corrected by Measure, with _sum kept as
 * their total. When something before the view changes size, the content is shifted by as much, so
 * that what is in sight stays put. _isBusy keeps the size events caused by this work from starting
 * it again.
 */
#include "core/ui/lists/LongList.h"

#include "engine/object/Guard.h"
#include "engine/ui/Layout.h"

namespace Kelvex::ListViews {

namespace {

/// Rows are made this part of the view before they come into sight.
constexpr float ahead = 0.25f;
constexpr int mostTries = 4;

}

/// On a row's root: tells the list when something changes the row's size later.
class RowWatch : public Component, public IRectangleSize {
public:
    Ref<LongList> list;
    void OnRectangleSize() override {
        if (list) list->RowResized(*Rectangle::Of(Object()));
    }
};

void LongList::OnCreated() {
    _scroll = Object().Find<ScrollView>();
    if (!_scroll->Content()) {
        auto& made = SceneObject::Create("Content", &_scroll->Viewport().Object()).Add<Rectangle>();
        made.Fill();
        _scroll->SetContent(made);
    }
    // It hangs on the view's beginning and grows away from it.
    int axis = Axis();
    auto min = Content().AnchorMin(), max = Content().AnchorMax(), pivot = Content().Pivot(), at = Content().AnchoredPosition();
    // Anchors and pivot meet at one end, 0 for left and 1 for top, so the anchored position alone
    // gives the offset.
    min[axis] = max[axis] = pivot[axis] = float(axis);
    at[axis] = 0;
    Content().SetAnchors(min, max);
    Content().SetPivot(pivot);
    Content().SetAnchoredPosition(at);
    // A count set before creation has been stored without lines; they are made now.
    MakeLines();
}

// Where lines are. A list that goes down has its start above.

double LongList::Offset() const {
    // Scrolling 100 on puts the content at x = -100 when it goes across, and at y = 100 when it
    // goes down.
    auto at = Content().AnchoredPosition();
    return Axis() == 0 ? -at.x : at.y;
}

void LongList::SetOffset(double offset) {
    auto at = Content().AnchoredPosition();
    at[Axis()] = float(Axis() == 0 ? -offset : offset);
    Content().SetAnchoredPosition(at);
}

double LongList::Length() const {
    int axis = Axis();
    return padding[axis] + padding[axis + 2] + _sum + double(spacing) * std::max(LineCount() - 1, 0);
}

/// The next one asked for is mostly near.
double LongList::StartOf(int line) const {
    while (_known < line) _knownStart += _sizes[std::size_t(_known++)] + spacing;
    while (_known > line) _knownStart -= _sizes[std::size_t(--_known)] + spacing;
    return _knownStart + padding[Axis() == 0 ? 0 : 3];
}

int LongList::LineAt(double place) const {
    // Searching from the cached line keeps nearby lookups short. The clamp is needed because the
    // cache may stand one past the last line.
    int line = std::clamp(_known, 0, std::max(LineCount() - 1, 0));
    while (line > 0 && StartOf(line) > place) --line;
    while (line + 1 < LineCount() && StartOf(line + 1) <= place) ++line;
    // A place before the list gives the first line, one after it the last, and one in a gap the
    // line before the gap.
    return line;
}

int LongList::ItemAt(float place) const {
    if (!_scroll || _count == 0) return -1;
    return std::min(LineAt(Offset() + ViewLength() * place) * _perLine, _count - 1);
}

const SceneObject& LongList::TemplateFor(int) const { return *row; }
// Compares templates by address, so equal copies of a template don't share rows.
bool LongList::Suits(const RowHolder& holder, int index) const { return &holder.Template() == &TemplateFor(index); }
float LongList::ExpectedSize(int line) const { return Rectangle::Of(TemplateFor(line))->SizeDelta()[Axis()]; }

RowHolder* LongList::RowOf(int index) const {
    auto found = _rows.find(index);
    return found == _rows.end() ? nullptr : found->second.get();
}

// Items

void LongList::MakeLines() {
    _perLine = std::max(PerLine(), 1);
    _sizes.clear();
    _sum = _knownStart = _known = 0;
    // A last line that is partly filled counts too: 10 items at 4 a line make 3 lines.
    for (int line = 0; line * _perLine < _count; ++line) _sum += _sizes.emplace_back(ExpectedSize(line));
}

void LongList::SetCount(int count) {
    // Runs before the count changes, because the old count bounds the rows to free.
    Free(0, _count);
    _count = count;
    if (!_scroll) return;
    MakeLines();
    // Needs the new lines, since a shorter list may end before the present offset.
    SetOffset(Within(Offset()));
}

void LongList::Change(int at, int removed, int added) {
    // If as many come as go, later items keep their indices and their rows. Otherwise every row
    // from here on is stale: removing item 5 of 20 frees rows 5 to 19.
    Free(at, removed == added ? at + removed : _count);
    _count += added - removed;
    if (!_scroll || (removed == added && _perLine == 1)) return;
    // In a grid a change moves later items to other lines, so all sizes go back to expectations.
    if (_perLine > 1) return MakeLines();
    // What is in sight stays where it is, whatever comes or goes before it.
    bool isBefore = StartOf(std::min(at, LineCount())) < Offset();
    auto from = _sizes.begin() + at;
    double before = _sum;
    for (auto size = from; size != from + removed; ++size) _sum -= *size;
    from = _sizes.erase(from, from + removed);
    std::vector<float> news;
    for (int i = 0; i < added; ++i) _sum += news.emplace_back(ExpectedSize(at + i));
    _sizes.insert(from, news.begin(), news.end());
    _known = 0;
    _knownStart = 0;
    // Gaps count too: two rows of 50 inserted above the view with spacing 10 shift it by 120.
    if (isBefore) ShiftBy(_sum - before + double(spacing) * (added - removed));
}

// Rows

void LongList::Free(int from, int to) {
    // The range includes its start but not its end. Freed rows stay active until Update has had
    // the chance to reuse them.
    for (auto entry = _rows.lower_bound(from); entry != _rows.end() && entry->first < to; entry = _rows.erase(entry))
        _spare.push_back(std::move(entry->second));
}

/// A row for an item: one that is out of sight, or a new one.
RowHolder& LongList::Take(int index) {
    auto& taken = _rows[index];
    auto spare = std::find_if(_spare.begin(), _spare.end(), [&](auto& holder) { return Suits(*holder, index); });
    if (spare != _spare.end()) {
        taken = std::move(*spare);
        _spare.erase(spare);
    } else {
        taken = Make(TemplateFor(index));
    }
    taken->_index = index;
    taken->_filling = std::make_shared<int>(index);
    taken->Object().SetActive(true);
    // The extent across is set before filling and rebuilding, since a row's height may depend on
    // its width.
    PlaceAcross(*taken);
    Guard("filling a row", this, [&] { Fill(*taken); });
    Guard("sizing a row", this, [&] { taken->UpdateSize(); });
    Layout::Rebuild(taken->Root());
    return *taken;
}

std::unique_ptr<RowHolder> LongList::Make(const SceneObject& original) {
    auto holder = NewHolder();
    auto& object = Copy(original, &Content().Object());
    // The address is what Suits compares when the row is to be reused.
    holder->_template = &original;
    holder->_root = Rectangle::Of(object);
    object.Add<RowWatch>().list = this;
    holder->CollectViews();
    return holder;
}

void LongList::PlaceAcross(RowHolder& holder) {
    auto [from, size] = Across(holder.Index());
    Layout::Put(holder.Root(), 1 - Axis(), from, size);
}

std::pair<float, float> LongList::Across(int) const {
    int across = 1 - Axis();
    return {padding[across], Content().Size()[across] - padding[across] - padding[across + 2]};
}

void LongList::ShiftBy(double way) {
    Vec2 shift(0);
    shift[Axis()] = float(Axis() == 0 ? -way : way);
    _scroll->Shift(shift);
}

/// Takes over the size of a line's largest row. What is in sight after its start stays where it is.
void LongList::Measure(int line) {
    // A line without rows would measure 0, so this is called only for lines that have some.
    float size = 0;
    for (int i = line * _perLine; i < std::min((line + 1) * _perLine, _count); ++i)
        if (auto* shown = RowOf(i)) size = std::max(size, shown->Root().Size()[Axis()]);
    float& known = _sizes[std::size_t(line)];
    float more = size - known;
    if (more == 0) return;
    // Must come before the new size is stored. It leaves the cache at this line, whose start
    // depends only on earlier sizes, so the cache stays valid. The half unit keeps rounding from
    // counting a line at the view's edge as before it.
    bool isBefore = StartOf(line) < Offset() - 0.5;
    known = size;
    _sum += more;
    if (isBefore) ShiftBy(more);
}

void LongList::Update() {
    if (_isBusy || !_scroll || !IsLive()) return;
    _isBusy = true;
    // A view of 800 keeps rows for 200 more on either side.
    double more = ViewLength() * ahead;
    auto isInReach = [&](int line) { return line < LineCount() && StartOf(line) < Offset() + ViewLength() + more; };
    int first = LineAt(Offset() - more), end = first;
    while (isInReach(end)) ++end;
    // What has left the view serves for what comes.
    Free(0, first * _perLine);
    // Freeing comes before taking, so that the rows that have just left can be used again below.
    Free(end * _perLine, _count);
    // Reach is judged anew for each line, as measuring moves the starts: rows smaller than
    // expected let more lines in.
    for (int line = first; isInReach(line); ++line) {
        for (int i = line * _perLine; i < std::min((line + 1) * _perLine, _count); ++i)
            if (!RowOf(i)) Take(i);
        Measure(line);
    }
    // Only what is left over is switched off, which spares reused rows from going off and on.
    for (auto& holder : _spare) holder->Object().SetActive(false);
    PlaceRows();
    _isBusy = false;
}

void LongList::PlaceRows() {
    int axis = Axis();
    double length = Length();
    // Set only on a real change, compared as float because that is what the rectangle stores.
    if (Content().Size()[axis] != float(length)) Content().SetSizeAlong(axis, float(length));
    for (auto& [index, holder] : _rows) {
        double start = StartOf(index / _perLine);
        float size = holder->Root().Size()[axis];
        // Going down, places count from the bottom: in a length of 1000, a row of 50 that starts
        // at 100 is put at 850.
        Layout::Put(holder->Root(), axis, float(axis == 0 ? start : length - start - size), size);
    }
}

void LongList::RowResized(const Rectangle& root) {
    // Changes made during the list's own pass are measured there.
    if (_isBusy) return;
    for (auto& [index, holder] : _rows)
        if (&holder->Root() == &root) {
            Measure(index / _perLine);
            return PlaceRows();
        }
}

void LongList::OnLateFrame() { Update(); }

/// Another width may mean other heights, and in a grid other lines.
void LongList::OnRectangleSize() {
    if (!_scroll || _isBusy) return;
    if (std::max(PerLine(), 1) != _perLine) {
        // Read while the old lines still stand, so that the same item can be brought back to the
        // start. An empty list gives -1, and ScrollTo then returns at once.
        int seen = ItemAt(0);
        Free(0, _count);
        MakeLines();
        return ScrollTo(seen);
    }
    _isBusy = true;
    for (auto& [index, holder] : _rows) {
        PlaceAcross(*holder);
        Layout::Rebuild(holder->Root());
    }
    // A separate loop, because a line takes its largest cell and all of them must be rebuilt
    // first.
    for (auto& [index, holder] : _rows) Measure(index / _perLine);
    _isBusy = false;
    Update();
}

// Scrolling

double LongList::Within(double offset) const {
    // The room above a list that goes down is its upper one.
    auto room = _scroll->Room(Axis());
    if (Axis() == 1) std::swap(room.x, room.y);
    // The upper bound is raised to the lower one if needed, as std::clamp requires. Without extra
    // room, a list of 300 in a view of 800 stays at 0.
    return std::clamp<double>(offset, -room.x, std::max<double>(Length() - ViewLength() + room.y, -room.x));
}

double LongList::OffsetFor(int index, float place, float itemPoint) const {
    // An index out of range goes to the nearest end. The callers make sure that there are items.
    int line = std::clamp(index, 0, _count - 1) / _perLine;
    // Whoever sees the beginning sees the edge before it too.
    float edge = line == 0 && place == 0 && itemPoint == 0 ? padding[Axis() == 0 ? 0 : 3] : 0;
    // To centre a line of 100 that starts at 500 in a view of 800, the offset is 500 + 50 - 400 =
    // 150.
    return Within(StartOf(line) - edge + _sizes[std::size_t(line)] * itemPoint - ViewLength() * place);
}

void LongList::ScrollTo(int index, float place, float itemPoint, float seconds) {
    if (!_scroll || _count == 0) return;
    // The glide gets a function instead of a fixed position, so the target can follow sizes
    // measured on the way.
    if (seconds > 0)
        return _scroll->GlideTo(
            [self = Ref(this), index, place, itemPoint] {
                auto at = self->Content().AnchoredPosition();
                // The list may have been emptied since the glide began, and OffsetFor needs an
                // item.
                double offset = self->_count ? self->OffsetFor(index, place, itemPoint) : 0;
                at[self->Axis()] = float(self->Axis() == 0 ? -offset : offset);
                return at;
            },
            seconds);
    _scroll->Stop();
    Update();
    // On the way there its neighbours may turn out to have other sizes than expected.
    for (int tries = 0; tries < mostTries && std::abs(OffsetFor(index, place, itemPoint) - Offset()) > 0.1; ++tries) {
        // Each jump measures new lines, which may move the target again, so this repeats until it
        // is within 0.1 or the tries run out.
        SetOffset(OffsetFor(index, place, itemPoint));
        Update();
    }
}

void LongList::ScrollByAbstractDelta(float units) {
    if (!_scroll) return;
    _scroll->Stop();
    // The rows follow at the next OnLateFrame.
    SetOffset(Within(Offset() + units));
}

}
