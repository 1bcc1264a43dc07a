/*
 * Fills the panels for tables practice and for tasks of unknown kinds, and sets the subject
 * picture from the current task.
 */
#include "hub/tasks/PracticePanels.h"

#include "engine/language/Culture.h"
#include "engine/ui/Image.h"
#include "online/records/SubjectHelpers.h"

namespace Kelvex::Vovez::LearningSummary {

void TablesPanel::Show(const Activities::TablesActivity& activity) {
    _title->SetText(activity.Title());
    _description->SetText(activity.Description());
    // "tables:division" gives "division". Without a colon, find returns npos, npos + 1 is 0, and
    // the whole type is kept.
    _table = activity.type.substr(activity.type.find(':') + 1);
    if (_table == "times") _table = "multiplication";
    // A table without a sum leaves the text as it was.
    if (auto sum = _sums.find(_table); _sum && sum != _sums.end()) _sum->SetText(sum->second);
}

void TablesPanel::TransitionToProgress() { _webTransitioner->TransitionToTablesProgress(_table); }

void FallbackActivityPanel::Show(const Activities::Activity& activity) {
    _title->SetText(Culture::Current().Upper(activity.Title()));
    _description->SetText(activity.Description());
}

void TaskSubject::OnEnabled() {
    // Read only on being enabled; without a current task the picture stays.
    if (auto task = Activities::Activity::Current())
        Object().Find<Image>()->SetSprite(icons->GetIconForSubject(SubjectHelpers::SubjectOf(task->subject)));
}

REGISTER_TYPE(TablesPanel)
REGISTER_TYPE(FallbackActivityPanel)
REGISTER_TYPE(TaskSubject)

}
