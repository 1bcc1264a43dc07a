#pragma once
#include "core/language/KelvexLocalizationHelpers.h"
#include "hub/contests/ContestProgressBar.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

/// The learner's way through a contest, with somebody who cheers, and the time that is left.
class ContestProgressArea : public Component {
public:
    /// The bar at which the figure changes sides.
    static constexpr float KELVEX_POSITION_FRACTION = 0.63f;

    /// The end is in universal time; without one, nothing is said of the time.
    void Show(const ContestProgressBarData& data, ContestProgressBarMilestone::Clicked onMilestoneClicked,
              std::optional<DateTime> end);

private:
    void ShowTimeLeft(DateTime end, bool hasEnded);

    /// May be missing.
    Ref<ContestProgressBar> _progressBar;
    /// The parts of the figure. It keeps out of the marker's way.
    std::vector<Ref<Rectangle>> _kelvexTfs;
    float _kelvexLessThanHalfwayX = 136, _kelvexGreaterThanHalfwayX = -239;
    /// May be missing.
    Ref<SceneObject> _speechBubbleParentObj;
    Ref<Text> _speechBubbleText;
    Localization::LocalizedMessage _speechBubbleFormat;
    Ref<Text> _timeLeftText;
    DESCRIBE(ContestProgressArea, (Component), _progressBar, _kelvexTfs, _kelvexLessThanHalfwayX, _kelvexGreaterThanHalfwayX,
             _speechBubbleParentObj, _speechBubbleText, _speechBubbleFormat, _timeLeftText)
};

}
