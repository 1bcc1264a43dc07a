#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Loading {
using namespace Engine;

/// A bar that fills from 0 to 1: loading screens, timers, power gauges.
///
///     _bar->SetProgress(answered / float(total));
///     _bar->DepleteOverDuration(10).OnComplete({this, &Game::TimeIsUp});
class ProgressBar : public Component {
public:
    /// Shows a progress. The value is kept as given, though the bar is never more than full.
    void SetProgress(float progress);
    void SetLabel(const std::string& text);
    /// Runs down from full to empty, in game time.
    Animation DepleteOverDuration(float duration);

    /// The last value given; writing it does not redraw.
    float Progress = 0;

private:
    /// Stretched by its upper right anchor.
    Ref<Graphic> _fillElement;
    float _fillMinimumAnchor = 0, _fillMaximumAnchor = 1;
    /// What the fill turns to when it is full.
    Colour _completeColour;
    bool _fillVertical = false;
    Ref<Text> _label;
    Animation _depletionTween;
    DESCRIBE(ProgressBar, (Component), _fillElement, _fillMinimumAnchor, _fillMaximumAnchor, _completeColour,
             _fillVertical, _label, SetProgress, SetLabel)
};

}
