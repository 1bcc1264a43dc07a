/*
 * Draws the answer line from texts that others set. PrepareForQuestion opens it for typing, and
 * one of the two answer methods closes it and shows the mark. Each late frame derives the ghost
 * word, caret, alignment and submit button from the text as it then stands.
 */
#include "questions/keys/QuestionTextInput.h"

#include "engine/time/Time.h"

namespace Kelvex::Questions {

void QuestionTextInput::SetEditable(bool editable) {
    _caret->Object().SetActive(editable);
    if (_submitButton) _submitButton->Object().SetActive(editable);
}

void QuestionTextInput::PrepareForQuestion() {
    // Undoes all that a result has changed, since the same line serves one question after another.
    SetEditable(true);
    _inputText->SetColour(_normalText);
    _correctionContainer->SetActive(false);
    _resultInput->Object().SetActive(false);
}

void QuestionTextInput::ShowResult(Colour colour, const AssetRef<Sprite>& mark) {
    SetEditable(false);
    _resultInput->SetColour(colour);
    _resultInputIcon->SetSprite(mark);
    _resultInput->Object().SetActive(true);
}

void QuestionTextInput::AnswerCorrectly() { ShowResult(_correctColor, _check); }

void QuestionTextInput::AnsweredIncorrectly(const std::string& correctAnswer) {
    ShowResult(_incorrectColor, _cross);
    _inputText->SetColour(_incorrectText);
    _correctionText->SetText(correctAnswer);
    _correctionContainer->SetActive(true);
}

void QuestionTextInput::OnLateFrame() {
    _caretBlinkProgress += Time::Step();
    if (_caretBlinkProgress > _caretBlinkRate) {
        // Starts again from zero, so at a rate of 1 the caret changes about once a second.
        _caretBlinkProgress = 0;
        _caret->SetOpacity(_caret->Opacity() > 0 ? 0 : 1);
    }
    bool isEmpty = _inputText->GetText().empty();
    _ghostText->Object().SetActive(isEmpty);
    // The caret stands behind the text; what is too long moves to the left.
    float room = _inputText->Box().Size().x, width = isEmpty ? 0 : _inputText->PreferredWidth();
    _inputText->SetAlign(width > room ? TextAlign::Right : TextAlign::Left);
    auto& caret = _caret->Box();
    // The caret stops at the edge. With room for 200, a text of 150 puts it at 152, and one of 260
    // at 202.
    caret.SetAnchoredPosition({std::min(width, room) + 2, caret.AnchoredPosition().y});
    if (_submitButton) _submitButton->EnableButton(!isEmpty);
}

REGISTER_TYPE(QuestionTextInput)

}
