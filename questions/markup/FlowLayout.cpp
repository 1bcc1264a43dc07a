/*
 * Turns the wishes of texts, pictures and buttons into places on the screen, one axis at a time,
 * with axis 0 for widths and 1 for heights. Widths have to be placed first: how fragments break
 * into rows, and so how high a text is, depends on the width its box was given. Heights count
 * upwards from the lower edge, so rows are placed from the top by going down in y. The question's
 * layout stands above the others and rebuilds itself when its size or the corners taken by voice
 * and coins change.
 */
#include "questions/markup/FlowLayout.h"

namespace Kelvex::Questions {

// Letters of size 32 get 8.32 between words and 3.84 between rows. Both change the wished size, so
// the box is marked for a new layout.
void MultipleChoiceFlowLayout::SetLetterSize(float size) {
    _wordSpacing = size * 0.26f;
    _rowSpacing = size * 0.12f;
    Layout::Mark(Box());
}

// Pictures only ever shrink, by the stricter of two limits: one of 1000 by 600 in a usable width
// of 500 and with a height limit of 200 is scaled by 1/3, not 1/2. The last max keeps the size
// from turning negative when the padding is wider than the box.
Vec2 MultipleChoiceFlowLayout::SizeOf(const Fragment& fragment) const {
    auto& box = fragment.Box();
    Vec2 size{std::max(Layout::WishOf(box, 0).preferred, 0.0f), std::max(Layout::WishOf(box, 1).preferred, 0.0f)};
    auto* picture = dynamic_cast<const ImageFragment*>(&fragment);
    if (!picture) return size;
    size = picture->NaturalSize();
    float scale = std::min(1.0f, UsableWidth() / size.x);
    if (mostPictureHeight > 0) scale = std::min(scale, mostPictureHeight / size.y);
    return size * std::max(scale, 0.0f);
}

// Fills rows greedily: with 300 usable and a spacing of 8, words of 120, 120 and 60 give a row of
// 248, and the third starts a new one because 316 is too wide. A fragment wider than the whole row
// still goes into an empty one and counts as the usable width. There is at least one row, even
// without fragments.
std::vector<MultipleChoiceFlowLayout::QuestionRow> MultipleChoiceFlowLayout::Rows() const {
    std::vector<QuestionRow> rows(1);
    float usable = UsableWidth();
    for (auto* child : Layout::ChildrenOf(Box())) {
        auto fragment = child->Object().Find<Fragment>();
        if (!fragment) continue;
        auto size = SizeOf(*fragment);
        auto* row = &rows.back();
        bool isFull = !row->fragments.empty() && usable < row->width + _wordSpacing + size.x;
        if (fragment->ShouldBreak() || isFull) row = &rows.emplace_back();
        if (fragment->ShouldBreak()) continue;
        row->width += std::min(size.x, usable) + (row->fragments.empty() ? 0 : _wordSpacing);
        row->height = std::max(row->height, size.y);
        row->fragments.push_back(fragment.Get());
    }
    return rows;
}

LayoutWish MultipleChoiceFlowLayout::Measure(int axis) {
    if (axis == 0) {
        float width = 0;
        // Wishes for the whole text in a single line.
        for (auto* child : Layout::ChildrenOf(Box())) width += std::max(Layout::WishOf(*child, 0).preferred, 0.0f) + _wordSpacing;
        return {0, width + PaddingAlong(0), -1};
    }
    // Starts one spacing below zero because the loop adds a spacing for every row, including the
    // last.
    float height = PaddingAlong(1) - _rowSpacing;
    for (auto& row : Rows()) height += row.height + _rowSpacing;
    return {height, height, -1};
}

void MultipleChoiceFlowLayout::Arrange(int axis) {
    auto rows = Rows();
    if (axis == 0) {
        float middle = padding[0] + UsableWidth() / 2;
        for (auto& row : rows) {
            float x = middle - row.width / 2;
            for (auto* fragment : row.fragments) {
                // Read before Narrow shrinks the letters, so that it agrees with the sizes from
                // which the row's width was summed.
                float width = std::min(SizeOf(*fragment).x, UsableWidth());
                fragment->Narrow(UsableWidth());
                Layout::Put(fragment->Box(), 0, x, width);
                x += width + _wordSpacing;
            }
        }
        return;
    }
    float total = -_rowSpacing;
    for (auto& row : rows) total += row.height + _rowSpacing;
    float room = Box().Size().y - PaddingAlong(1);
    // The upper edge of the first row. An alignment of 1 puts the rows at the top and 0 at the
    // bottom; with a room of 200, a total of 120 and 0.5, it lies 160 above the lower padding.
    float y = padding[1] + room - (room - total) * (1 - alignment.y);
    for (auto& row : rows) {
        for (auto* fragment : row.fragments) {
            float height = SizeOf(*fragment).y;
            Layout::Put(fragment->Box(), 1, y - row.height / 2 - height / 2, height);
        }
        y -= row.height + _rowSpacing;
    }
}

LayoutWish AnswerButtonLayout::Measure(int axis) {
    float size = std::max(Layout::WishOf(*_content, axis).preferred, 0.0f) + PaddingAlong(axis);
    return {0, size, -1};
}

void AnswerButtonLayout::Arrange(int axis) { Layout::Put(*_content, axis, padding[axis], Box().Size()[axis] - PaddingAlong(axis)); }

LayoutWish AnswerBarLayout::Measure(int axis) {
    // Accepts whatever width it has been given; only the height follows from the buttons.
    if (axis == 0) return {0, Box().Size().x, -1};
    float highest = _minimumHeight;
    auto buttons = Layout::ChildrenOf(Box());
    for (auto* button : buttons) highest = std::max(highest, Layout::WishOf(*button, 1).preferred);
    int rows = RowsFor(int(buttons.size()));
    // Five buttons of height 100 in two columns make three rows: 3 * 124 - 24 = 348 with a spacing
    // of 24.
    float height = float(rows) * (highest + _spacing.y) - (rows ? _spacing.y : 0);
    return {height, height, -1};
}

void AnswerBarLayout::Arrange(int axis) {
    auto buttons = Layout::ChildrenOf(Box());
    int count = int(buttons.size()), rows = RowsFor(count), across = columns > 0 ? std::min(columns, count) : count;
    // Must come before the divisions below, as across and cells would be 0.
    if (count == 0) return;
    int cells = axis == 0 ? across : rows;
    float size = (Box().Size()[axis] - _spacing[axis] * float(cells - 1)) / float(cells);
    for (int i = 0; i < count; ++i) {
        int row = i / across, inRow = std::min(across, count - row * across);
        // A row that is not full stands in the middle.
        float cell = axis == 0 ? float(i % across) + float(across - inRow) / 2 : float(rows - 1 - row);
        Layout::Put(*buttons[std::size_t(i)], axis, cell * (size + _spacing[axis]), size);
    }
}

// Missing or inactive corners take no room. A voice of 80 by 80 and coins of 120 by 60 take 80 at
// the left and 120 at the right, or 80 at the top when they stand above.
QuestionAnswerLayout::Corners QuestionAnswerLayout::TakenCorners() const {
    auto size = [](const Ref<Rectangle>& corner) {
        return corner && corner->Object().IsActive() ? corner->Size() * Vec2(corner->Object().LocalScale()) : Vec2(0);
    };
    if (!_view) return {};
    Vec2 voice = size(_voice), coins = size(_coins);
    return _cornersBeside ? Corners{voice.x, coins.x, 0} : Corners{0, 0, std::max(voice.y, coins.y)};
}

void QuestionAnswerLayout::OnLateFrame() {
    bool isResized = std::exchange(_laidOutFor, Box().Size()) != Box().Size();
    // Arrange stores the corners it used, so after a rebuild the two agree again and the next
    // frame stays quiet.
    if (isResized || _corners != TakenCorners()) Refresh();
}

void QuestionAnswerLayout::Arrange(int axis) {
    if (axis == 1) return PlaceHeights();
    float width = std::min(_mostWidth, Box().Size().x - 2 * _sideMargin), from = (Box().Size().x - width) / 2;
    Layout::Put(*_sheet, 0, from, width);
    if (_answers) Layout::Put(*_answers, 0, from, width);
    // PlaceHeights reads these for the upper edge, so they must be set while widths are arranged.
    _corners = TakenCorners();
    float side = _questionPadding;
    if (_view) _view->SetOffsets({side + _corners.left, _questionPadding}, {-side - _corners.right, -_questionPadding - _corners.top});
}

void QuestionAnswerLayout::PlaceHeights() {
    float height = Box().Size().y, gap = _answers ? _questionAnswerSpacing : 0;
    float question = std::max(Layout::WishOf(*_questionBody, 1).preferred, 0.0f);
    float answers = _answers ? std::max(Layout::WishOf(*_answers, 1).preferred, _minimumAnswerHeight) : 0;
    // Answers are never cut; the question scrolls when there is too little room for it.
    float room = (_low ? height * _mostPart : height - _topMargin) - _bottomMargin - answers - gap;
    float around = 2 * _questionPadding + _corners.top;
    // The bounds stay in order, as clamp demands, even when nothing is left: a room of -50 gives
    // bounds of -50 and 1, and a sheet of 1.
    float sheet = std::clamp(question + around, std::min(_minimumQuestionHeight, room), std::max(room, 1.0f));
    if (!_low) {
        // At a spare height of 796 the sheet grows by 398 and the answers by 238.8; the remaining
        // 159.2 stays empty below them.
        float spare = std::max(room - sheet, 0.0f);
        sheet += spare * _sheetShare;
        answers += spare * _answersShare;
    }
    float bottom = _low ? _bottomMargin + answers + gap : height - _topMargin - sheet;
    Layout::Put(*_sheet, 1, bottom, sheet);
    if (_answers) Layout::Put(*_answers, 1, bottom - gap - answers, answers);
    float inside = sheet - around;
    // Never less than the visible part; a question of 900 in 700 leaves 200 to scroll.
    _scrollContent->SetSizeAlong(1, std::max(question, inside));
}

REGISTER_TYPE(MultipleChoiceFlowLayout)
REGISTER_TYPE(AnswerButtonLayout)
REGISTER_TYPE(AnswerBarLayout)
REGISTER_TYPE(QuestionAnswerLayout)

}
