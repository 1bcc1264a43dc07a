/*
 * Small components that act on a text. The colour wave copies the message when it is enabled,
 * writes it again each frame of a wave with a colour tag around every letter, and puts the plain
 * copy back when it is disabled. The width adjuster works just before the text renders, and the
 * alignment changer only when it is called.
 */
#include "core/richtext/TextEffects.h"

#include "engine/maths/Colours.h"
#include "engine/text/Utf16.h"
#include "engine/time/Time.h"

namespace Common::Components::RichText {

void TextColorWaveAnimator::OnEnabled() {
    if (!_animatedText) _animatedText = Object().Find<Text>();
    if (!_animatedText) return;
    _message = _animatedText->GetText();
    if (!_message.empty()) _waves = StartRoutine(*this, Waves());
}

void TextColorWaveAnimator::OnDisabled() {
    _waves.Stop();
    if (_animatedText && !_message.empty()) _animatedText->SetText(_message);
}

Routine TextColorWaveAnimator::Waves() {
    for (;;) {
        co_await Seconds(animationDelay);
        _timeElapsed = 0;
        // Elapsed time is divided by the wave's length: with 2 seconds, t is 0.5 after one second.
        // The frame that would pass 1 is not shown.
        for (float t = 0; t <= 1; t = _timeElapsed / stringAnimationDuration) {
            Show(t);
            _timeElapsed += Time::Step();
            co_await NextFrame();
        }
    }
}

void TextColorWaveAnimator::Show(float t) {
    auto letters = ToCodePoints(_message);
    // Starts are spread so that the last letter also finishes by t = 1. With 4 units and a part of
    // 0.2 they are 0.2 apart, so the last one runs from 0.6 to 0.8.
    float length = float(ToUtf16(_message).size()), apart = (1 - charAnimatorDuration) / std::max(length, 1.0f), start = 0;
    std::string text;
    for (char32_t letter : letters) {
        auto colour = colourGradient.At(std::clamp((t - start) / charAnimatorDuration, 0.0f, 1.0f));
        // The last two digits of the grey are those of the alpha.
        auto alpha = ToHex({colour.a, colour.a, colour.a}).substr(4);
        text += "<color=#" + ToHex(colour) + alpha + ">" + ToUtf8(std::u32string_view(&letter, 1)) + "</color>";
        // The length counts UTF-16 units, so a letter that takes two of them moves the start on by
        // two steps.
        start += letter > 0xFFFF ? 2 * apart : apart;
    }
    _animatedText->SetText(text);
}

void TextLayoutWidthAdjuster::OnCreated() {
    _text = Object().Find<Text>();
    _layoutElement = Object().Find<LayoutElement>();
    if (_text) _text->beforeRendering.Add({this, &TextLayoutWidthAdjuster::Adjust});
}

void TextLayoutWidthAdjuster::Adjust() {
    // An unchanged width ends here, so that rendering does not ask for a new layout every time.
    if (!_layoutElement || _layoutElement->minWidth == _text->PreferredWidth()) return;
    _layoutElement->minWidth = _text->PreferredWidth();
    Layout::Mark(Object());
}

void TextAlignmentChanger::ChangeAlignment() {
    if (text) text->SetAlign(newAlignment);
}

REGISTER_TYPE(TextColorWaveAnimator)
REGISTER_TYPE(TextLayoutWidthAdjuster)
REGISTER_TYPE(TextAlignmentChanger)

}
