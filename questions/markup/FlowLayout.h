#pragma once
#include "engine/ui/Layout.h"
#include "questions/markup/Fragments.h"

/// How questions and answers are laid out. Sizes follow from the texts: fragments flow into rows, rows make an answer's
/// button or the question's sheet as high as they need, and what does not fit on the screen scrolls.
namespace Kelvex::Questions {

/// Lets the fragments of a text flow into centred rows, like words on a page.
class MultipleChoiceFlowLayout : public LayoutGroup {
public:
    /// Spaces between words and lines go with it.
    void SetLetterSize(float size);

    LayoutWish Measure(int axis) override;
    void Arrange(int axis) override;

private:
    struct QuestionRow {
        std::vector<Fragment*> fragments;
        float width = 0, height = 0;
    };
    /// Pictures keep their proportions when they are too large.
    Vec2 SizeOf(const Fragment& fragment) const;
    float UsableWidth() const { return Box().Size().x - PaddingAlong(0); }
    std::vector<QuestionRow> Rows() const;

    /// 0 for any.
    float mostPictureHeight = 0;
    float _rowSpacing = 8, _wordSpacing = 8;
    DESCRIBE(MultipleChoiceFlowLayout, (LayoutGroup), mostPictureHeight)
};

/// Makes a button as high as its answer needs.
class AnswerButtonLayout : public LayoutGroup {
public:
    LayoutWish Measure(int axis) override;
    void Arrange(int axis) override;

private:
    Ref<Rectangle> _content;
    DESCRIBE(AnswerButtonLayout, (LayoutGroup), _content)
};

/// Answers side by side, all equally large; upright in two columns.
class AnswerBarLayout : public LayoutGroup {
public:
    /// 0 for all in one row.
    int columns = 0;
    LayoutWish Measure(int axis) override;
    void Arrange(int axis) override;

private:
    int RowsFor(int count) const { return count == 0 ? 0 : columns > 0 ? (count + columns - 1) / columns : 1; }
    Vec2 _spacing{20, 24};
    float _minimumHeight = 100;
    DESCRIBE(AnswerBarLayout, (LayoutGroup), columns, _spacing, _minimumHeight)
};

/// Places a question's sheet, and below it what is needed to answer.
class QuestionAnswerLayout : public LayoutGroup {
public:
    LayoutWish Measure(int) override { return {}; }
    void Arrange(int axis) override;
    /// After the content has changed.
    void Refresh() { Layout::Rebuild(Box()); }
    void OnLateFrame() override;

private:
    struct Corners {
        float left = 0, right = 0, top = 0;
        bool operator==(const Corners&) const = default;
    };
    /// What the question leaves free for its voice and coins.
    Corners TakenCorners() const;
    void PlaceHeights();
    /// At the lower edge, for games that go on above it.
    bool _low = false;
    Ref<Rectangle> _sheet, _scrollContent, _questionBody;
    /// May be missing: then there is only the sheet.
    Ref<Rectangle> _answers;
    /// May be missing: a voice and coins that stand on the sheet, beside the question or above it, and what shows the question.
    Ref<Rectangle> _voice, _coins, _view;
    bool _cornersBeside = false;
    float _topMargin = 140, _bottomMargin = 40, _sideMargin = 24, _mostWidth = 860;
    float _questionAnswerSpacing = 44, _questionPadding = 40;
    float _minimumQuestionHeight = 322, _minimumAnswerHeight = 120;
    /// Of the screen, for a low one.
    float _mostPart = 0.5f;
    /// What sheet and answers get of the height that nobody needs, as on tablets.
    float _sheetShare = 0.5f, _answersShare = 0.3f;
    Vec2 _laidOutFor{0};
    Corners _corners;
    DESCRIBE(QuestionAnswerLayout, (LayoutGroup), _low, _sheet, _scrollContent, _questionBody, _answers, _voice, _coins, _view,
             _cornersBeside, _topMargin, _bottomMargin, _sideMargin, _mostWidth, _questionAnswerSpacing, _questionPadding,
             _minimumQuestionHeight, _minimumAnswerHeight, _mostPart, _sheetShare, _answersShare)
};

}
