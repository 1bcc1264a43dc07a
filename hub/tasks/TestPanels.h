#pragma once
#include "engine/ui/Text.h"
#include "online/records/Activity.h"

/// What the hub shows of assessments and of the tables check.
namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

namespace ActivityPanelHelpers {
/// "Questions", in the form that goes with how many are left.
void SetQuestionsTexts(int questionsRemaining, const std::vector<Ref<Text>>& texts);
/// Until when, on its own sign: the label's parent. What never ends has none.
void ShowDeadline(Text& label, const Activities::Activity& activity, const std::string& verb);
}

/// Cards on the table, of which as many lie open as the learner has got through.
class QuestionCards : public Component {
public:
    void Show(int answered, int all);
    DESCRIBE(QuestionCards, (Component))
};

/// Shows different things before a test, half-way, and when all is answered.
class TestPanel : public Component {
protected:
    void ShowState(const Activities::AssessmentActivity& activity) const;

private:
    std::vector<Ref<SceneObject>> inProgressObjects, completedObjects, justStartedObjects;
    DESCRIBE(TestPanel, (Component), inProgressObjects, completedObjects, justStartedObjects)
};

class AssessmentPanel : public TestPanel {
public:
    void Show(const Activities::AssessmentActivity& activity);

private:
    Ref<Text> _title, _endDate;
    /// May be missing, as the cards. It lies askew where no clock stands beside it.
    Ref<SceneObject> _coinBonusPanel;
    Ref<QuestionCards> _cards;
    Ref<Text> _questionsLeftCount, _questionXofYCount;
    LocalisedText _questionsLeftCountPatternHasProgress{"Vovez/Test_QuestionXofYPattern"};
    LocalisedText _questionsLeftCountPatternNoProgress{"", "{0}"};
    std::vector<Ref<Text>> _questionHeaderTexts;
    Ref<SceneObject> _timerPanel;
    Ref<Text> _timeAllowed, _timeAllowedLabel;
    std::string _timeLeftPattern = "{0}";
    LocalisedText _timeLeftLabelPatternNoProgress{"", "{0}"};
    LocalisedText _timeLeftLabelPatternHasProgress{"Vovez/Test_LeftFormat"};
    DESCRIBE(AssessmentPanel, (TestPanel), _title, _endDate, _coinBonusPanel, _cards, _questionsLeftCount,
             _questionXofYCount, _questionsLeftCountPatternHasProgress, _questionsLeftCountPatternNoProgress,
             _questionHeaderTexts, _timerPanel, _timeAllowed, _timeAllowedLabel, _timeLeftPattern,
             _timeLeftLabelPatternNoProgress, _timeLeftLabelPatternHasProgress)
};

/// For the tests that find out what a learner can do.
class DiagnosticAssessmentPanel : public TestPanel {
public:
    virtual void Show(const Activities::AssessmentActivity& activity);

private:
    Ref<Text> _questionCountLabel;
    LocalisedText _questionCountLabelPattern{"", "{0}"};
    LocalisedText _questionXofYLabelPattern{"Vovez/PreTest_QuestionXofYPattern"};
    Ref<Text> _questionXofYLabel;
    std::vector<Ref<Text>> _questionHeaderTexts;
    Ref<Text> _coinRewardLabel;
    LocalisedText _coinRewardLabelPattern{"Vovez/Test_CoinsFormat"};
    DESCRIBE(DiagnosticAssessmentPanel, (TestPanel), _questionCountLabel, _questionCountLabelPattern,
             _questionXofYLabelPattern, _questionXofYLabel, _questionHeaderTexts, _coinRewardLabel, _coinRewardLabelPattern)
};

class MtcAssessmentPanel : public Component {
public:
    void Show(const Activities::MtcAssessmentActivity& activity);

private:
    Ref<Text> _title, _endDate, _totalQuestions;
    DESCRIBE(MtcAssessmentPanel, (Component), _title, _endDate, _totalQuestions)
};

}
