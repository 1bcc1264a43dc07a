/*
 * Lets a press through only if the question takes answers when the finger goes down. On release
 * the button notes whether this pointer held it, and a click needs that note and uses it up. Typed
 * text goes through the question's Meant.
 */
#include "questions/display/AnswerButton.h"

#include "core/input/TypedText.h"
#include "questions/display/QuestionDisplay.h"

namespace Kelvex::Questions {

void AnswerButton::OnPointerDown(PointerEvent& event) {
    auto game = Object().FindInParents<QuestionDisplay>();
    if (!game || game->TakesAnswers()) Button::OnPointerDown(event);
}

void AnswerButton::OnPointerUp(PointerEvent& event) {
    _isMeant = IsHeldBy(event);
    Button::OnPointerUp(event);
}

void AnswerButton::OnPointerClick(PointerEvent& event) {
    if (std::exchange(_isMeant, false)) Button::OnPointerClick(event);
}

std::string TypedAnswerFor(const SceneObject& part) {
    auto typed = Core::Input::TypedTextFor(part);
    auto game = typed.empty() ? nullptr : part.FindInParents<QuestionDisplay>();
    return game ? game->Meant(typed) : typed;
}

REGISTER_TYPE(AnswerButton)

}
