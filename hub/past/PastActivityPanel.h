#pragma once
#include "engine/ui/Image.h"
#include "hub/contests/ContestPanel.h"
#include "hub/past/PastActivityModels.h"
#include "hub/past/PastAssessmentQuestionsDisplay.h"
#include "online/records/SubjectIconContainer.h"

namespace Kelvex::Core::Achievements::Progress {

/// Tells how something went that a teacher had set; there is a panel for each kind. Whatever the scene leaves out is not
/// shown.
class PastActivityPanel : public Component {
public:
    static constexpr const char* HEADER_CONTEXT_FORMAT = "{0}{1}";

protected:
    /// Without a date nothing is said of the time; an accuracy below 0 is none.
    void Show(const std::string& taskName, const std::string& taskSetter, Subject subject, int questionsAnswered,
              int questionsCorrect, int accuracy, const std::string& date);
    void Show(const PastActivityModels::Details& activity, Subject subject, int questionsAnswered);
    virtual std::string GetProgressText() const { return ""; }
    virtual std::string GetActivityText() const { return ""; }
    void OnDisabled() override { Object().SetActive(false); }
    void ShowStatus(const std::string& text) const;

private:
    void RenderStats(int answered, int correct, int accuracy) const;
    void RenderSubjectImage(Subject subject) const;

    Ref<Text> headerText;
    /// {0} tells when and what it was, {1} is its name, {2} how it went.
    LocalisedText headerTextFormat;
    Ref<Text> questionsAnsweredText, questionsCorrectText, accuracyText, statusText, subjectText;
    Ref<Image> subjectImage;
    AssetRef<SubjectIconContainer> subjectIconContainer;
    Ref<Text> activityText, setterText;
    LocalisedText setterTextFormat;
    DESCRIBE(PastActivityPanel, (Component), headerText, headerTextFormat, questionsAnsweredText, questionsCorrectText,
             accuracyText, statusText, subjectText, subjectImage, subjectIconContainer, activityText, setterText,
             setterTextFormat)
};

/// One that had a target: was it reached, or how far did the learner get?
class PastTargetPanel : public PastActivityPanel {
protected:
    void ShowStatus(int score, int target) const;
    std::string GetStatusMessage(int score, int target, const LocalisedText& nounForOne, const LocalisedText& nounForMore) const;

    LocalisedText questionsAnsweredMessage, questionAnsweredMessage;

private:
    Ref<Image> kelvexImage;
    AssetRef<Sprite> activityFinishedIcon, activityIncompleteIcon;
    LocalisedText finishedMessage;
    /// {0} of {1} {2}
    LocalisedText incompleteFormat;
    DESCRIBE(PastTargetPanel, (PastActivityPanel), kelvexImage, activityFinishedIcon, activityIncompleteIcon, finishedMessage,
             incompleteFormat, questionsAnsweredMessage, questionAnsweredMessage)
};

class PastAssessmentPanel : public PastTargetPanel {
public:
    void Show(const PastActivityModels::Assessment& activity, std::int64_t id, Subject subject);
    /// Lists what went wrong.
    void ShowQuestions();
    static bool ShouldHideCorrections(int accuracy, bool isActive) { return accuracy < 0 || accuracy >= 100 || isActive; }

private:
    std::string GetProgressText() const override;
    std::string GetActivityText() const override;

    /// May be missing.
    Ref<PastAssessmentQuestionsDisplay> questionsDisplay;
    Ref<SceneObject> showCorrectionsButtonObj, correctionsParentObj;
    std::int64_t _id = 0;
    PastActivityModels::Assessment _activity;
    DESCRIBE(PastAssessmentPanel, (PastTargetPanel), questionsDisplay, showCorrectionsButtonObj, correctionsParentObj, ShowQuestions)
};

class PastChallengePanel : public PastTargetPanel {
public:
    void Show(const PastActivityModels::Challenge& activity, Subject subject);

private:
    std::string GetProgressText() const override;
    std::string GetActivityText() const override;

    LocalisedText correctAnswersMessage, correctAnswerMessage;
    PastActivityModels::Challenge _activity;
    DESCRIBE(PastChallengePanel, (PastTargetPanel), correctAnswersMessage, correctAnswerMessage)
};

class PastCompetitionPanel : public PastActivityPanel {
public:
    void Show(const PastActivityModels::Competition& activity, Subject subject);

private:
    std::string GetProgressText() const override;
    std::string GetActivityText() const override;

    /// Only the first three places have a picture.
    Ref<Image> placeImage;
    AssetRef<Sprite> firstPlaceIcon, secondPlaceIcon, thirdPlaceIcon;
    LocalisedText individualCompetitionResultFormat, teamCompetitionResultFormat;
    PastActivityModels::Competition _activity;
    DESCRIBE(PastCompetitionPanel, (PastActivityPanel), placeImage, firstPlaceIcon, secondPlaceIcon, thirdPlaceIcon,
             individualCompetitionResultFormat, teamCompetitionResultFormat)
};

/// Shows a contest as the hub did while it was on.
class PastContestPanel : public PastActivityPanel {
public:
    void Show(const PastActivityModels::Contest& activity, Subject subject, const std::shared_ptr<Activities::ContestActivity>& contest);
    void OnDisabled() override;

private:
    std::string GetActivityText() const override;

    Ref<Vovez::LearningSummary::Contest::ContestPanel> contestPanel;
    DESCRIBE(PastContestPanel, (PastActivityPanel), contestPanel)
};

}
