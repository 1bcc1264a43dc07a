#pragma once
#include "engine/ui/Button.h"

namespace Kelvex::Questions {
using namespace Engine;

/// A button that answers a question, or types into its answer. A finger that was still playing when a game asked does
/// nothing, however long it stays.
class AnswerButton : public Button {
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    bool _isMeant = false;
    DESCRIBE(AnswerButton, (Button))
};

/// What was typed on the device's keyboard in this frame to answer the question that this is a part of.
std::string TypedAnswerFor(const SceneObject& part);

}
