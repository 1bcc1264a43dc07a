/*
 * Takes typed answers to questions, as letters from an on-screen keyboard or as the answer to a
 * sum from number keys. Both ways rest on a KeyboardInputHandler, which gathers the text and
 * reports a submission to the listener it was initialised with. The text display stores no answer
 * and reads the keyboard's input, while the maths display returns a stored answer of its own. The
 * handler has to be initialised before it can report, so the keyboard does that in OnCreated.
 */
#pragma once
#include "questions/display/ImageFragmentViewer.h"
#include "questions/display/JudgingDisplay.h"
#include "questions/display/ReadAloud.h"
#include "questions/keys/Handedness.h"
#include "questions/keys/KeyboardInputHandler.h"
#include "questions/keys/QuestionTextInput.h"
#include "questions/markup/FlowLayout.h"

namespace Kelvex::Questions {

// Keyboard and display hold references to each other, so one of them must be declared ahead.
class TextInputQuestionDisplay;

/// Letters on the screen, with shift and caps lock.
class Keyboard : public Component, public IKeyboardInputHandlerCallbacks {
public:
    void Activate();
    void Deactivate();
    void ClearInput() { _inputSystem->Clear(); }
    void ProcessString(const std::string& text);
    void Submit() { _inputSystem->Submit(); }
    void Backspace() { _inputSystem->Backspace(); }
    void ToggleShift() { SetShift(!_onScreenShiftEnabled); }
    void ToggleCapsLock();
    // Refers to text that changes with the next key; the display's CurrentAnswer returns a copy of
    // it.
    const std::string& CurrentInput() const { return _inputSystem->CurrentInput(); }

    void InputSubmitted(const std::string& text) override;
    // Makes this keyboard the listener, so that a submission in the handler comes back through
    // InputSubmitted.
    void OnCreated() override { _inputSystem->Initialise(*this); }

private:
    void SetShift(bool on);

    Ref<TextInputQuestionDisplay> _targetQuestionDisplay;
    Ref<SceneObject> _onScreenKeyboardContainer;
    Ref<KeyboardInputHandler> _inputSystem;
    // Neither is listed in DESCRIBE: they hold the state of the moment, not a setting.
    bool _onScreenShiftEnabled = false, _onScreenCapsLock = false;
    DESCRIBE(Keyboard, (Component), _targetQuestionDisplay, _onScreenKeyboardContainer, _inputSystem, Submit, Backspace, ToggleShift,
             ToggleCapsLock, ProcessString)
};

/// Asks for a word that is heard, or read and then covered.
class TextInputQuestionDisplay : public JudgingDisplay {
public:
    std::string CurrentAnswer() const override { return _keyboard->CurrentInput(); }
    void PrepareQuestionForDisplay(const Question& question) override;
    // Goes in through the keyboard, because CurrentAnswer reads the answer from there.
    void PreselectAnswer(const std::string& answer) override { _keyboard->ProcessString(answer); }
    void Show() override;
    void Hide() override;
    void Submit() override { _keyboard->Submit(); }
    void DisplayResult(bool answeredCorrectly) override;
    bool CanBeAnswered(const Question& question) const override;
    void AnswerTextQuestion(const std::string& text);
    // The type is written with its namespace because this method has the same name and hides it
    // inside the class.
    const Ref<Questions::QuestionTextInput>& QuestionTextInput() const { return textInput; }
    const Ref<QuestionAudio>& CurrentQuestionAudio() const { return questionAudio; }
    void OnLateFrame() override;

private:
    Ref<Keyboard> _keyboard;
    Ref<Questions::QuestionTextInput> textInput;
    Ref<QuestionAudio> questionAudio;
    /// Until it is answered.
    bool _isOpen = false;
    DESCRIBE(TextInputQuestionDisplay, (JudgingDisplay), _keyboard, textInput, questionAudio)
};

/// Asks a sum whose answer is typed on number keys.
class MathsFTEQuestionDisplay : public JudgingDisplay, public IKeyboardInputHandlerCallbacks, public IImageFragmentDisplay {
public:
    std::string CurrentAnswer() const override { return _selectedAnswer; }
    void PrepareQuestionForDisplay(const Question& question) override;
    void PreselectAnswer(const std::string& answer) override;
    void Show() override;
    void Hide() override;
    // InputSubmitted gets a copy, so its text stays whole even if the handler's input is cleared
    // or replaced while it runs.
    void Submit() override { InputSubmitted(std::string(_inputSystem->CurrentInput())); }
    void DisplayResult(bool answeredCorrectly) override;
    // Needs _inputSystem to be set, as the handler judges whether the expected answer can be
    // typed.
    bool CanBeAnswered(const Question& question) const override { return _inputSystem->CanType(question.answer); }
    void InputSubmitted(const std::string& text) override;
    void ShowImageFragmentViewer(AssetRef<Sprite> picture) override;
    // Null when the display has no voice, so callers have to check it.
    const Ref<ReadAloud>& CurrentReadAloud() const { return readAloud; }

    void OnCreated() override;
    void OnLateFrame() override;

private:
    bool HasExtraChars() const;
    void AllowViewer(bool allowed);
    void FitViewport() const;

    Ref<MultipleChoiceContent> _content;
    Ref<QuestionAnswerLayout> _layout;
    Ref<KeyboardInputHandler> _inputSystem;
    Ref<QuestionTextInput> _questionTextInput;
    /// Any of these may be missing.
    Ref<HandednessHandler> handednessFteHandler;
    Ref<ReadAloud> readAloud;
    Ref<ImageFragmentViewer> _imageFragmentViewer;
    bool readAloudEnabled = true;
    /// Gives the question the room at its left when neither coins nor a voice need it.
    bool _expandViewportIfAbleTo = false;
    Ref<Rectangle> _viewportRectTf;
    float _expandedViewportLeft = 0, _contractedViewportLeft = 0;

    std::string _selectedAnswer;
    bool _listeningToInput = false;
    DESCRIBE(MathsFTEQuestionDisplay, (JudgingDisplay), _content, _layout, _inputSystem, _questionTextInput, handednessFteHandler,
             readAloud, _imageFragmentViewer, readAloudEnabled, _expandViewportIfAbleTo, _viewportRectTf, _expandedViewportLeft,
             _contractedViewportLeft)
};

}
