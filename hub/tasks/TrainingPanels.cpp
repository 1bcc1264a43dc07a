/*
 * Fills the practice panels with the title, the skill to be practised and, where it applies, the
 * objects for fluency adaptivity. Each override of Show calls its base class first, then adds to
 * what that wrote or replaces it. A missing title or description is passed over.
 */
#include "hub/tasks/TrainingPanels.h"

#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/language/Culture.h"
#include "online/records/GameRecords.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::LearningSummary {

void TrainingPanelBase::Show(const Activities::Activity& activity, const LearningSummaryDispatcher*) {
    if (title) title->SetText(activity.Title());
}

void FluencyAdaptivityActivityDisplay::Initialise(const Activities::Activity& activity) {
    for (auto& text : _titles) text->SetText(activity.Title());
    auto user = ::Common::User::Current();
    // Needs maths, a current user and the feature switched on; if one of these is lacking, the
    // other list of objects shows instead.
    bool adapts = activity.subject == "maths" && user && user->Features && user->Features->fluency_adaptivity;
    for (auto& object : _fluencyAdaptivityObjs) object->SetActive(adapts);
    for (auto& object : _nonFluencyAdaptivityObjs) object->SetActive(!adapts);
}

void TrainingPanel::Show(const Activities::Activity& activity, const LearningSummaryDispatcher* dispatcher) {
    TrainingPanelBase::Show(activity, dispatcher);
    if (fluencyAdaptivityDisplay) fluencyAdaptivityDisplay->Initialise(activity);
    // Without a dispatcher the description is neither written nor switched on or off.
    if (!dispatcher || !skillDescription) return;
    // Switched on as well as off, because an earlier failure may have hidden it.
    skillDescription->Object().SetActive(!dispatcher->Failed);
    if (!dispatcher->Failed) skillDescription->SetText(ActivityProgressionStatus(*dispatcher).Description());
}

void FallbackTrainingPanel::Show(const Activities::Activity& activity, const LearningSummaryDispatcher* dispatcher) {
    namespace Texts = ScriptLocalization::Vovez;
    namespace SafeString = ::Utils::SafeString;
    TrainingPanel::Show(activity, dispatcher);
    auto subject = ::Synchronisation::Requests::Subject::GetLocalisedDisplayName(activity.subject);
    // Replaces the title that the base class took from the task: the subject "maths" gives "Maths
    // Training". The description uses the same name in lower case.
    if (title)
        title->SetText(SafeString::Format(Texts::FallbackTraining_TitleFormat(),
                                          GamesFramework::Utils::StringExtension::ToPascalCase(subject)));
    if (label) label->SetText(Texts::FallbackTraining_Label());
    if (skillDescription)
        skillDescription->SetText(
            SafeString::Format(Texts::FallbackTraining_DescriptionFormat(), Culture::Current().Lower(subject)));
}

REGISTER_TYPE(TrainingPanelBase)
REGISTER_TYPE(FluencyAdaptivityActivityDisplay)
REGISTER_TYPE(TrainingPanel)
REGISTER_TYPE(DiagnosticPanel)
REGISTER_TYPE(FocusPanel)
REGISTER_TYPE(RevisePanel)
REGISTER_TYPE(InterventionPanel)
REGISTER_TYPE(FallbackTrainingPanel)

}
