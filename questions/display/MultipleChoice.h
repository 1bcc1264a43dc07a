#pragma once
#include "questions/display/ImageFragmentViewer.h"
#include "questions/display/JudgingDisplay.h"
#include "questions/display/ReadAloud.h"
#include "questions/markup/FlowLayout.h"

namespace Kelvex::Questions {
using GamesFramework::Comms::OrderedAnswer;

/// One of the answers to tap.
class MultipleChoiceAnswerButton : public Component {
public:
    /// Hears the answer's text when the child chooses it.
    void RegisterForQuestionAnswered(Callback<const std::string&> callback) { _onAnswer.Add(std::move(callback)); }
    void SetContent(const OrderedAnswer& answer, float letterSize);
    float LetterSizeFor(const OrderedAnswer& answer) const { return _content->SizeFor(answer.body); }
    void ResetButton();
    void SelectAnswer();
    /// Looks chosen, and tells nobody.
    void PreSelectAnswer();
    void LockAnswer();
    void SetBlank();
    /// Says whether it was the right one.
    void DisplayCorrectState();

    bool IsLocked() const { return _isLocked; }
    bool IsValidAnswer() const { return _isValid; }
    const std::string& AnswerBody() const { return _answer.body; }
    const OrderedAnswer& Answer() const { return _answer; }

    void OnCreated() override;

private:
    void Colour(PlateLook look);

    Ref<MultipleChoiceContent> _content;
    Ref<Button> _button;
    Ref<SceneObject> _tick, _cross;
    PlateLook _normalLook = PlateLook::Blue, _correctLook = PlateLook::Green, _incorrectLook = PlateLook::Red;
    Engine::Colour _defaultTextColour;

    Event<const std::string&> _onAnswer;
    OrderedAnswer _answer;
    bool _isLocked = false, _isValid = false;
    DESCRIBE(MultipleChoiceAnswerButton, (Component), _content, _button, _tick, _cross, _normalLook, _correctLook, _incorrectLook,
             _defaultTextColour)
};

/// Asks a question with answers to choose from, by a tap or a number key.
class MultipleChoiceQuestionDisplay : public JudgingDisplay, public IImageFragmentDisplay {
public:
    std::string CurrentAnswer() const override { return _selectedAnswer; }
    void PrepareQuestionForDisplay(const Question& question) override;
    void PreselectAnswer(const std::string& answer) override;
    void Show() override;
    void Hide() override;
    void Submit() override;
    void DisplayResult(bool answeredCorrectly) override;
    bool CanBeAnswered(const Question& question) const override;
    void ShowImageFragmentViewer(AssetRef<Sprite> picture) override { _imageFragmentViewer->Show(std::move(picture)); }

    const Ref<ReadAloud>& CurrentReadAloud() const { return readAloud; }
    void OnCreated() override;
    void OnFrame() override;

private:
    void SelectAnswer(const std::string& answer);
    /// Who types a number that can be chosen means that number; other number keys choose by place.
    void TakeKey(char key);
    std::vector<OrderedAnswer> AnswersToShow(const Question& question) const;

    Ref<MultipleChoiceContent> _content;
    Ref<QuestionAnswerLayout> _layout;
    /// May be missing.
    Ref<SceneObject> _tryAgain;
    Ref<ReadAloud> readAloud;
    std::vector<Ref<MultipleChoiceAnswerButton>> _answerButtons;
    Ref<ImageFragmentViewer> _imageFragmentViewer;

    std::string _selectedAnswer, _typed;
    /// When what was typed counts no more.
    double _forgetAt = 0;
    DESCRIBE(MultipleChoiceQuestionDisplay, (JudgingDisplay), _content, _layout, _tryAgain, readAloud, _answerButtons, _imageFragmentViewer)
};

/// What staff's tool answers by itself: the right answer if it is known, or any.
std::string AnswerToSkipWith(const Question& question);

}
