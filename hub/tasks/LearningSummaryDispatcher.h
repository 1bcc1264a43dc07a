#pragma once
#include "online/records/Activity.h"
#include "online/records/HubRecords.h"

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

/// Asks where the learner stands in a task: the curriculum, the phase of learning, and the skill that is being worked on.
/// One for each time that a task is shown; whoever lets go of it hears no more.
class LearningSummaryDispatcher : public Tracked {
public:
    static constexpr const char* CURRICULUM_REFERENCE_KEY = "curriculumRef";

    bool Done = false, Failed = false;
    std::string CurriculumRef;
    /// "diagnostic", "focus", "revise", "intervention" or "uniform"
    std::string Phase;

    /// Null asks for practice in general.
    void Start(const Activities::Activity* activity);
    std::string SkillDescription() const;
    /// Whether the phase is about no single skill.
    bool DoNotNeedSkillData() const;

private:
    void ReadUrl(const ::Synchronisation::ProgressionStatusUrl& answer);
    void ReadStatus(const ::Synchronisation::ProgressionStatus& status);
    void Fail() { Done = Failed = true; }
    std::string _skillDescription;
};

/// Where the learner stands, in words. It lasts as long as its dispatcher.
class ActivityProgressionStatus {
public:
    explicit ActivityProgressionStatus(const LearningSummaryDispatcher& dispatcher) : _dispatcher(dispatcher) {}

    const std::string& Phase() const { return _dispatcher->Phase; }
    std::string SkillDescription() const { return _dispatcher->SkillDescription(); }
    /// A sentence about what is being learnt.
    std::string Description() const;
    static std::string HeaderlessRevisePhaseMessage();

private:
    Ref<const LearningSummaryDispatcher> _dispatcher;
};

}
