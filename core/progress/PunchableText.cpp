/*
 * Passes words on to a text and makes it jump by a tween of its scale. The text is looked up on
 * first use and kept, and without one both calls do nothing.
 */
#include "core/progress/PunchableText.h"

namespace Kelvex::ProgressionBar {

Ref<Text> PunchableText::Element() {
    if (!_text) _text = Object().Find<Text>();
    return _text;
}

void PunchableText::SetText(const std::string& text) {
    if (auto element = Element()) element->SetText(text);
}

void PunchableText::Punch(Vec3 amount, float duration) {
    auto element = Element();
    // This comes before onPunch, so a dropped punch is not announced to listeners.
    if (!element || (killExistingPunches && _punchTextTween.IsActive())) return;
    _punchTextTween.Stop();
    onPunch();
    _punchTextTween = Animate::Punch(element->Object(), Animate::Of::Scale, amount, duration, defaultPunchVibrato);
}

REGISTER_TYPE(PunchableText)

}
