#pragma once
#include "core/ui/GraphicsTinter.h"
#include "core/ui/MouseHover.h"
#include "hub/contests/RectTransformShaker.h"
#include "online/records/Activity.h"
#include "questions/coins/CoinBonuses.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

using Activities::ContestMilestone;

/// How far somebody is in a contest.
struct ContestProgressBarData {
    int correctQuestions = 0, totalAnsweredQuestions = 0, totalContestQuestions = 0;
    std::vector<ContestMilestone> milestones;

    /// Of the way to the end of the contest; nothing in one without questions.
    float Part(int questions) const;
    bool IsFinished() const { return totalContestQuestions > 0 && totalAnsweredQuestions == totalContestQuestions; }
    DESCRIBE(ContestProgressBarData, (), correctQuestions, totalAnsweredQuestions, totalContestQuestions, milestones)
};

/// A prize or a bonus on the bar. A prize that was reached can be opened, and shakes until it has been.
class ContestProgressBarMilestone : public Component {
public:
    using Clicked = Callback<const ContestMilestone&>;
    void Initialise(const ContestMilestone& milestone, bool reached, Clicked onClicked);

private:
    void ShowBonus(const ContestMilestone& milestone);
    void ShowGraphic(CoinBonuses::CoinBonusType type);
    void Fade();

    Ref<Text> text;
    float fadedTextAlpha = 0.5f;
    /// Whose pictures turn grey as long as it has not been reached.
    Ref<SceneObject> fadableContentsParent;
    Ref<SceneObject> presentParent, coinMultiplierParent;
    std::vector<Ref<SceneObject>> unfadedObjs, fadedObjs;
    Ref<Text> multiplierAmountText, bonusTypeText;
    AssetRef<CoinBonuses::CoinBonusModelContainer> coinBonusModelContainer;
    Ref<SceneObject> coinBonusElementParent;
    Ref<::Common::Components::GraphicsGrayscaler> grayscalerToCopy;
    /// These three may be missing.
    Ref<Button> button;
    Ref<Kelvex::Common::UI::MouseHover> mouseHover;
    Ref<RectTransformShaker> rectTransformShaker;
    Ref<SceneObject> emptyBackground, filledBackground;
    DESCRIBE(ContestProgressBarMilestone, (Component), text, fadedTextAlpha, fadableContentsParent, presentParent, unfadedObjs,
             fadedObjs, coinMultiplierParent, multiplierAmountText, bonusTypeText, coinBonusModelContainer, coinBonusElementParent,
             grayscalerToCopy, button, mouseHover, rectTransformShaker, emptyBackground, filledBackground)
};

/// How many of the answers were right, in per cent.
class ContestProgressBarPlayerAccuracyDisplay : public Component {
public:
    static constexpr const char* TEXT_FORMAT = "{0}%";
    void Initialise(int correct, int total);

private:
    Ref<Text> text;
    DESCRIBE(ContestProgressBarPlayerAccuracyDisplay, (Component), text)
};

/// Shows where the learner is.
class ContestProgressBarPlayerMarker : public Component {
public:
    void Initialise(const ContestProgressBarData& data);

private:
    Ref<Text> justStartedText, inProgressText, finalScoreText;
    Ref<ContestProgressBarPlayerAccuracyDisplay> accuracyDisplay;
    std::string messageFormat = "{0} / {1}";
    /// It lies where there is room; each place is its anchored position and its size.
    Ref<Rectangle> infoBoxTf;
    Rect justStartedRect, lessThanHalfwayRect, greaterThanHalfwayRect, finishedRect;
    DESCRIBE(ContestProgressBarPlayerMarker, (Component), justStartedText, inProgressText, finalScoreText, accuracyDisplay,
             messageFormat, infoBoxTf, justStartedRect, lessThanHalfwayRect, greaterThanHalfwayRect, finishedRect)
};

/// Right and wrong answers side by side, with all that lies on the way. Everything on it is tied to parts of its length, so
/// that it may change its size.
class ContestProgressBar : public Component {
public:
    void LoadBar(const ContestProgressBarData& data, ContestProgressBarMilestone::Clicked onMilestoneClicked, bool hasExpired);
    float Progress() const { return _progress; }

private:
    SceneObject& Place(SceneObject& marker, float part) const;

    Ref<Rectangle> questionsRightBarElement, questionsWrongBarElement;
    Ref<ContestProgressBarPlayerMarker> _playerMarkerTemplate;
    Ref<ContestProgressBarMilestone> _milestoneMarkerTemplate;
    /// Reaches from one end of the bar to the other.
    Ref<SceneObject> _detailsParentTf;
    float _progress = 0;
    DESCRIBE(ContestProgressBar, (Component), questionsRightBarElement, questionsWrongBarElement, _playerMarkerTemplate,
             _milestoneMarkerTemplate, _detailsParentTf)
};

}
