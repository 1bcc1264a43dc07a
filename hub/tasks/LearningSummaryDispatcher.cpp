/*
 * Finds a learner's standing through a chain of requests and turns it into sentences. Start asks
 * for an address, ReadUrl takes the curriculum from it and asks for the status, and ReadStatus
 * asks for the skill if the phase needs one. Each step starts only from the answer to the one
 * before. Done marks the end of the chain, and Failed is set with it when a step goes wrong.
 */
#include "hub/tasks/LearningSummaryDispatcher.h"

#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/metrics/Metrics.h"
#include "online/records/GameRecords.h"

namespace Kelvex::Vovez::LearningSummary {

using ::Synchronisation::WebAPI;
namespace Texts = ScriptLocalization::Vovez;
namespace SafeString = ::Utils::SafeString;

namespace {

/// What follows "curriculumRef=" in an address.
std::string CurriculumIn(const std::string& address) {
    auto key = address.find(LearningSummaryDispatcher::CURRICULUM_REFERENCE_KEY);
    if (key == address.npos) return "";
    // The 1 skips the equals sign. In "p?curriculumRef=ab&c=1" the key is at 2 and 13 long, so the
    // value starts at 16 and ends before the ampersand at 18. The minimum keeps substr in range
    // when the address ends with the bare key; without an ampersand the rest is taken.
    auto from = std::min(key + std::strlen(LearningSummaryDispatcher::CURRICULUM_REFERENCE_KEY) + 1, address.size());
    return address.substr(from, address.find('&', from) - from);
}

std::string FallbackDescription() {
    auto current = Activities::Activity::Current();
    auto subject = current ? ::Synchronisation::Requests::Subject::GetLocalisedDisplayName(current->subject) : "";
    return SafeString::Format(Texts::FallbackTraining_DescriptionFormat(), Culture::Current().Lower(subject));
}

}

void LearningSummaryDispatcher::Start(const Activities::Activity* activity) {
    // Clears the last answer, so that a second start does not show it as done.
    Done = Failed = false;
    CurriculumRef = Phase = _skillDescription = "";
    WebAPI::On<::Synchronisation::ProgressionStatusUrl> found(this, &LearningSummaryDispatcher::ReadUrl);
    WebAPI::OnError failed(this, &LearningSummaryDispatcher::Fail);
    if (activity) WebAPI::GetProgressionStatusUrl(activity->id, found, failed);
    else WebAPI::GetProgressionStatusUrl(found, failed);
}

void LearningSummaryDispatcher::ReadUrl(const ::Synchronisation::ProgressionStatusUrl& answer) {
    CurriculumRef = CurriculumIn(answer.progression_url);
    ::Common::Metrics::Context().curriculum_ref = CurriculumRef;
    // The request for the skill needs the curriculum, so without one the chain ends here.
    if (CurriculumRef.empty()) return Fail();
    WebAPI::GetProgressionStatus(answer.progression_url, {this, &LearningSummaryDispatcher::ReadStatus},
                                 {this, &LearningSummaryDispatcher::Fail});
}

void LearningSummaryDispatcher::ReadStatus(const ::Synchronisation::ProgressionStatus& status) {
    Phase = status.progress.phaseName;
    ::Common::Metrics::Context().phase = Phase;
    // Phase must be set by now, since DoNotNeedSkillData reads it. A missing target skill is no
    // failure: the skill's description stays empty and Description falls back.
    if (DoNotNeedSkillData() || status.progress.targetSkillRef.empty()) {
        Done = true;
        return;
    }
    auto take = [this](const ::Synchronisation::SkillInformation& skill) {
        _skillDescription = skill.description;
        Done = true;
    };
    WebAPI::GetSkillInformation(CurriculumRef, status.progress.targetSkillRef, {this, take},
                                {this, &LearningSummaryDispatcher::Fail});
}

std::string LearningSummaryDispatcher::SkillDescription() const {
    // No skill is fetched for this phase, so the text is a fixed one.
    return Phase == "revise" ? ActivityProgressionStatus::HeaderlessRevisePhaseMessage() : _skillDescription;
}

bool LearningSummaryDispatcher::DoNotNeedSkillData() const {
    return Phase == "diagnostic" || Phase == "revise" || Phase == "uniform";
}

std::string ActivityProgressionStatus::HeaderlessRevisePhaseMessage() {
    return Texts::ActivityProgressionStatus_SkillDescription_Revise();
}

std::string ActivityProgressionStatus::Description() const {
    auto& phase = Phase();
    if (phase == "diagnostic") return Texts::ActivityProgressionStatus_SkillDescription_Diagnostic();
    if (phase == "revise")
        return Texts::ActivityProgressionStatus_SkillPretext_Revise() + " " + HeaderlessRevisePhaseMessage();
    if (phase != "focus" && phase != "intervention") {
        Log::Error("[ActivityProgressionStatus] Unrecognised phase: " + phase);
        return FallbackDescription();
    }
    auto skill = SkillDescription();
    // Empty when the request for the skill failed or the status named none.
    if (skill.empty()) return FallbackDescription();
    return SafeString::Format(phase == "focus" ? Texts::ActivityProgressionStatus_SkillDescriptionFormat_Focus()
                                               : Texts::ActivityProgressionStatus_SkillDescriptionFormat_Intervention(),
                              skill);
}

}
