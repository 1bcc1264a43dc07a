#pragma once
#include "engine/ui/Text.h"
#include "hub/tasks/LearningSummaryDispatcher.h"

/// What the hub shows of practice, a panel for each phase of learning.
namespace Kelvex::Vovez::LearningSummary {

class TrainingPanelBase : public Component {
public:
    /// Null when it does not matter where the learner stands.
    virtual void Show(const Activities::Activity& activity, const LearningSummaryDispatcher* dispatcher);

protected:
    Ref<Text> title;

private:
    DESCRIBE(TrainingPanelBase, (Component), title)
};

/// Tells learners whose sums come faster and faster from the others.
class FluencyAdaptivityActivityDisplay : public Component {
public:
    void Initialise(const Activities::Activity& activity);

private:
    std::vector<Ref<Text>> _titles;
    std::vector<Ref<SceneObject>> _fluencyAdaptivityObjs, _nonFluencyAdaptivityObjs;
    DESCRIBE(FluencyAdaptivityActivityDisplay, (Component), _titles, _fluencyAdaptivityObjs, _nonFluencyAdaptivityObjs)
};

class TrainingPanel : public TrainingPanelBase {
public:
    void Show(const Activities::Activity& activity, const LearningSummaryDispatcher* dispatcher) override;

protected:
    Ref<Text> skillDescription;
    /// May be missing, as the description.
    Ref<FluencyAdaptivityActivityDisplay> fluencyAdaptivityDisplay;

private:
    DESCRIBE(TrainingPanel, (TrainingPanelBase), skillDescription, fluencyAdaptivityDisplay)
};

class DiagnosticPanel : public TrainingPanelBase {
    DESCRIBE(DiagnosticPanel, (TrainingPanelBase))
};
class FocusPanel : public TrainingPanel {
    DESCRIBE(FocusPanel, (TrainingPanel))
};
class RevisePanel : public TrainingPanel {
    DESCRIBE(RevisePanel, (TrainingPanel))
};
class InterventionPanel : public TrainingPanel {
    DESCRIBE(InterventionPanel, (TrainingPanel))
};

/// For phases that the app does not know.
class FallbackTrainingPanel : public TrainingPanel {
public:
    void Show(const Activities::Activity& activity, const LearningSummaryDispatcher* dispatcher) override;

private:
    /// May be missing.
    Ref<Text> label;
    DESCRIBE(FallbackTrainingPanel, (TrainingPanel), label)
};

}
