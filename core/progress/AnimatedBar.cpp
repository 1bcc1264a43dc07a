/*
 * Builds a row of elements, one for each possible point, and plays a result on it. Initialise must
 * come before Play, as it makes the elements and stores the clamped values that all later steps
 * read. Play starts a routine that lights the elements one by one with timed gaps, punches the
 * count text, and ends with confetti and the percentage.
 */
#include "core/progress/AnimatedBar.h"

#include "core/log/EditorDebug.h"
#include "core/text/SafeString.h"
#include "engine/time/Time.h"

namespace Kelvex::ProgressionBar {

namespace {
const char *const Appear = "Appear", *const Reset = "Reset";
}

void AnimatedBarElement::Initialise() { particlesParent->SetActive(false); }
void AnimatedBarElement::Play() {
    particlesParent->SetActive(true);
    animator->SetTrigger(Appear);
}

void AnimatedBar::Initialise(int actualValue, int maxValue) {
    // Gone at the end of the frame: until then the old ones must not be seen beside the new ones.
    for (int i = 0; i < barElementsParent->ChildCount(); ++i) {
        barElementsParent->Child(i).SetActive(false);
        Destroy(barElementsParent->Child(i));
    }
    _barElements.clear();
    barPercentageAnimator->SetTrigger(Reset);
    for (auto& burst : {smallConfettiBurst, mediumConfettiBurst, largeConfettiBurst}) burst->SetActive(false);
    for (int i = 0; i < maxValue; ++i) {
        _barElements.push_back(Copy(barElementTemplate, barElementsParent.Get()));
        _barElements.back()->Initialise();
    }
    _maxValue = std::max(0, maxValue);
    // Keeps the score within the elements that exist, since the routine uses it to index them: 12
    // of 10 plays as 10 of 10.
    _actualValue = std::clamp(actualValue, 0, _maxValue);
    ShowCount(0);
}

void AnimatedBar::Play() {
    // After the clamp a maximum of 0 means a score of 0 too, so an empty bar stops here and isn't
    // divided by.
    if (_actualValue == 0 && _maxValue == 0) return;
    // A second call starts over instead of letting two runs light the same elements.
    _playRoutine.Stop();
    _playRoutine = StartRoutine(*this, PlayElements());
}

void AnimatedBar::PlayTest() {
    InitialiseTest();
    Play();
}

Routine AnimatedBar::PlayElements() {
    ShowCount(0);
    if (_actualValue > 0) {
        // The first element lights at once, so 10 right answers need only 9 gaps.
        auto gaps = Gaps(_actualValue - 1);
        // Counted from the start, so that the frames' lengths don't add to the gaps.
        double next = Time::Seconds();
        float totalDelay = 0;
        for (int i = 0; i < _actualValue; ++i) {
            // Must be set before the punch, whose sound takes its pitch from it.
            _currentValue = i;
            _barElements[i]->Play();
            ShowCount(i + 1);
            barFillText->Punch();
            if (i == _actualValue - 1) break;
            totalDelay += gaps[i];
            // If the next moment has already passed, the loop goes on without waiting, so short
            // gaps can light several elements in one frame.
            next += gaps[i];
            while (Time::Seconds() < next - 1e-6) co_await NextFrame();
        }
        ::Common::EditorDebug::Log("totalDelay = " + std::to_string(totalDelay));
        ShowConfetti();
    }
    // Also reached with a score of 0, which shows 0% without confetti.
    ShowPercentage();
}

std::vector<float> AnimatedBar::Gaps(int count) const {
    std::vector<float> gaps;
    float sum = 0;
    for (int i = 0; i < count; ++i) {
        // A single gap takes the curve's end, as count - 1 would be 0 in the division.
        gaps.push_back(barFillCurve.At(count == 1 ? 1 : float(i) / float(count - 1)));
        sum += gaps.back();
    }
    // Places the count between 10 and 40: 25 gaps give 0.5 and so, with the default 1 and 3, 2
    // seconds in all. Fewer than 10 come out negative and are clamped below.
    float t = float(std::min(count, TOTAL_BAR_MAX_CLAMP) - TOTAL_BAR_MIN_CLAMP) / (TOTAL_BAR_MAX_CLAMP - TOTAL_BAR_MIN_CLAMP);
    float total = totalBarDurMin + std::clamp(t, 0.0f, 1.0f) * (totalBarDurMax - totalBarDurMin);
    ::Common::EditorDebug::Log("totalBarDur = " + std::to_string(total));
    // Scales the curve's values to fill the total: 0, 0.5 and 1 with a total of 1 become 0, 0.33
    // and 0.67. A curve that sums to 0 gives equal gaps.
    for (float& gap : gaps) gap = sum > 0 ? gap * total / sum : total / float(count);
    return gaps;
}

void AnimatedBar::ShowCount(int lit) { barFillText->SetText(::Utils::SafeString::Format(barFillTextFormat, lit, _maxValue)); }

// Shows one burst at most, testing the highest score first: of 10, all give the large one, 9 the
// medium, 8 the small and 6 none.
void AnimatedBar::ShowConfetti() {
    auto value = float(_actualValue), most = float(_maxValue);
    if (_actualValue == _maxValue) largeConfettiBurst->SetActive(true);
    else if (value >= 0.85f * most) mediumConfettiBurst->SetActive(true);
    else if (value >= 0.7f * most) smallConfettiBurst->SetActive(true);
}

void AnimatedBar::ShowPercentage() {
    // Cuts the fraction off instead of rounding: 2 of 3 shows 66%.
    barPercentageText->SetText(std::to_string(int(float(_actualValue) / float(_maxValue) * 100)) + "%");
    barPercentageAnimator->SetTrigger(Appear);
}

void AnimatedBar::OnTextPunchAnim() {
    if (!audioSource || !audioClip) return;
    // The index starts at 0, so the tenth of 10 gives 0.9 and, with the default range, a pitch of
    // 1.08.
    float part = std::clamp(float(_currentValue) / float(_maxValue), 0.0f, 1.0f);
    audioSource->pitch = minPitch + (maxPitch - minPitch) * part;
    audioSource->PlayOneShot(audioClip);
}

REGISTER_TYPE(AnimatedBarElement)
REGISTER_TYPE(AnimatedBar)

}
