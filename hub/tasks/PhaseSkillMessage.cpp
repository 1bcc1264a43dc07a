/*
 * Chooses the two texts of the message from the phase, the skill and the subject, or hides it when
 * they give nothing to say.
 */
#include "hub/tasks/PhaseSkillMessage.h"

#include "core/language/ScriptLocalization.h"

namespace Kelvex::Vovez::LearningSummary {

void PhaseSkillMessage::SetInfo(const std::string& phase, const std::string& skill, const std::string& subject) {
    namespace Texts = ScriptLocalization::Vovez;
    bool uniform = phase == "uniform";
    // The diagnostic phase hides the message even if there is a skill. "uniform" needs no skill,
    // because it has a description of its own; the subject matters only there, where "spelling"
    // gets different words. When hidden, the old texts stay in place.
    if (phase == "diagnostic" || (!uniform && skill.empty())) return Hide();
    _phase->SetText(uniform                  ? Texts::PhaseSkillMessage_Uniform_Phase()
                    : phase == "revise"       ? Texts::PhaseSkillMessage_Revise_Phase()
                    : phase == "focus"        ? Texts::PhaseSkillMessage_Focus_Phase()
                    : phase == "intervention" ? Texts::PhaseSkillMessage_Intervention_Phase()
                                              : Texts::FallbackTraining_Label());
    _skill->SetText(!uniform                ? skill
                    : subject == "spelling" ? Texts::PhaseSkillMessage_Uniform_Spelling_SkillDescription()
                                            : Texts::PhaseSkillMessage_Uniform_Default_SkillDescription());
    Show();
}

REGISTER_TYPE(PhaseSkillMessage)

}
