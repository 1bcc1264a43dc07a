/*
 * Turns a subject into its display name and a name into its subject. Both directions fall back to
 * maths, so neither reports an unknown value.
 */
#include "online/records/SubjectHelpers.h"

#include "core/language/ScriptLocalization.h"

std::string SubjectHelpers::GetLocalisedSubjectString(Kelvex::GamesFramework::Manager::Subject subject) {
    using Kelvex::GamesFramework::Manager::Subject;
    switch (subject) {
        case Subject::SPELLING: return ScriptLocalization::Common::SubjectDisplayName_spelling();
        case Subject::ENGLISH: return ScriptLocalization::Common::SubjectDisplayName_english();
        default: return ScriptLocalization::Common::SubjectDisplayName_maths();
    }
}

Kelvex::GamesFramework::Manager::Subject SubjectHelpers::SubjectOf(const std::string& name) {
    using Kelvex::GamesFramework::Manager::Subject;
    // The names must match exactly, letter case included; "grammar" and "english" share one
    // subject, so the way back can't tell them apart.
    if (name == "english" || name == "grammar") return Subject::ENGLISH;
    return name == "spelling" ? Subject::SPELLING : Subject::MATHS;
}
