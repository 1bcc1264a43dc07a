/*
 * Fills one panel afresh from the entry it is given and brings it up, so the next trophy replaces
 * the last.
 */
#include "rewards/treasure/awards/TrophyInfoDisplay.h"

#include "core/text/SafeString.h"
#include "engine/language/Culture.h"
#include "rewards/treasure/awards/TrophyEntry.h"

namespace Kelvex::Core::Achievements {

void TrophyInfoDisplay::DisplayForTrophy(const TrophyEntry& entry) {
    auto& trophy = entry.Data();
    title->SetText(trophy.Title());
    description->SetText(trophy.Description() + "\n\n" + ::Utils::SafeString::Format(contestNameFormat, trophy.contest_name) + "\n\n" +
                         Culture::Current().Date(trophy.ReceivedDate(), "MMMM dd, yyyy"));
    for (int i = 0; i < visualsParent->ChildCount(); ++i) Destroy(visualsParent->Child(i));
    // The cup is copied from the entry, not from its template, so it arrives with the colours
    // painted for this trophy.
    Copy(entry.Visuals(), visualsParent.Get());
    Object().SetActive(true);
    Object().MoveToLast();
}

REGISTER_TYPE(TrophyInfoDisplay)

}
