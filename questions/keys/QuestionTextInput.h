#pragma once
#include "core/ui/KelvexButton.h"

namespace Kelvex::Questions {
using namespace Engine;

/// The line that shows a typed answer: a caret, a word to copy while it is empty, and afterwards whether it was right.
class QuestionTextInput : public Component {
public:
    void SetGhostWord(const std::string& word) { _ghostText->SetText(word); }
    void SetTyped(const std::string& text) { _inputText->SetText(text); }
    void PrepareForQuestion();
    void AnswerCorrectly();
    void AnsweredIncorrectly(const std::string& correctAnswer);
    void OnLateFrame() override;

private:
    void ShowResult(Colour colour, const AssetRef<Sprite>& mark);
    void SetEditable(bool editable);

    Ref<Text> _inputText, _ghostText, _correctionText;
    Ref<Graphic> _resultInput, _caret;
    Ref<Image> _resultInputIcon;
    Ref<SceneObject> _correctionContainer;
    /// May be missing.
    Ref<::Common::Components::KelvexButton> _submitButton;
    float _caretBlinkRate = 1;
    Colour _normalText, _incorrectText, _correctColor, _incorrectColor;
    AssetRef<Sprite> _check, _cross;
    float _caretBlinkProgress = 0;
    DESCRIBE(QuestionTextInput, (Component), _inputText, _ghostText, _correctionText, _resultInput, _caret, _resultInputIcon,
             _correctionContainer, _submitButton, _caretBlinkRate, _normalText, _incorrectText, _correctColor, _incorrectColor, _check, _cross)
};

}
