#pragma once
#include "core/progress/ProgressBar.h"
#include "core/text/SafeString.h"
#include "online/records/Activity.h"
#include "online/records/AssessmentRecords.h"

namespace Assessments {
using namespace Engine;

/// How many of the questions are answered.
class AssessmentProgressBarManager : public Component {
public:
    Ref<Kelvex::Games::Loading::ProgressBar> progressBar;

    void SetProgress(int answered, int total);
    void ShowProgress();
    void HideProgress() { progressBar->Object().SetActive(false); }
    /// Takes the clock's room where there is none.
    void SetProgressBarSize(bool timerDisabled);
    void OnCreated() override { HideProgress(); }

private:
    void Fill();
    Ref<Rectangle> progressBarRTf;
    bool expandToFillSpace = true;
    /// Where its right edge lies.
    float progressBarRight_NoTimer = -123.1f, progressBarRight_Timer = 0;
    /// A hidden bar is filled when it is shown.
    int _answered = 0, _total = 0;
    DESCRIBE(AssessmentProgressBarManager, (Component), progressBar, progressBarRTf, expandToFillSpace, progressBarRight_NoTimer,
             progressBarRight_Timer)
};

/// Tells before an assessment how long it is.
class AssessmentInfoPanel : public Component {
public:
    void Initialise(const Activities::AssessmentActivity& activity);

private:
    Ref<Text> _header, _questionCountLabel, _timeLimitLabel;
    LocalisedText _timeLimitPatternNoProgressLocalised{"Assessment/InfoPanel_TimeLimit_NoProgress_Format"};
    LocalisedText _timeLimitPatternHasProgressLocalised{"Assessment/InfoPanel_TimeLimit_HasProgress_Format"};
    /// May be missing.
    Ref<SceneObject> _timeLimitLabelParent;
    /// Words to spell have to be heard.
    Ref<SceneObject> _audioReminder;
    DESCRIBE(AssessmentInfoPanel, (Component), _header, _questionCountLabel, _timeLimitLabel, _timeLimitPatternNoProgressLocalised,
             _timeLimitPatternHasProgressLocalised, _timeLimitLabelParent, _audioReminder)
};

/// Stands after the last question: a chance to go back to those left out.
class AssessmentSummary : public Component {
public:
    void Show(int questionCount, int answerCount);
    void Hide() { Object().SetActive(false); }

private:
    Ref<Text> _questionsAnsweredLabel;
    LocalisedText _questionsAnsweredPattern{"Assessment/QuestionsAnswered_Format"};
    DESCRIBE(AssessmentSummary, (Component), _questionsAnsweredLabel, _questionsAnsweredPattern)
};

/// How many answers were right, and the coins for them.
class AssessmentResultsPanel : public Component {
public:
    void DisplayResults(const AssessmentResults& results);

private:
    Ref<Text> _resultLabel;
    /// Gets the right answers, all questions, the coins and their noun.
    LocalisedText _resultPatternLocalised;
    DESCRIBE(AssessmentResultsPanel, (Component), _resultLabel, _resultPatternLocalised)
};

/// Stands in for the results where these are no business of the learner's.
class DiagnosticAssessmentBonusMotivationPanel : public Component {
public:
    void DisplayBonus(const Activities::AssessmentActivity& activity);

private:
    Ref<Text> _coinTitleLabel;
    LocalisedText headerFormat{"Assessment/PostDiagnosticScreen_Header"};
    DESCRIBE(DiagnosticAssessmentBonusMotivationPanel, (Component), _coinTitleLabel, headerFormat)
};

}
