#pragma once
#include "core/ui/Popup.h"
#include "engine/ui/Text.h"
#include "online/records/Activity.h"

namespace Kelvex::Vovez::LearningSummary::Contest {
using namespace Engine;

/// Tells the rules of a contest.
class ContestExplainerPopup : public ::Common::Components::Popup {
public:
    bool CanSetBodyText() const { return bodyText && !bodyFormat.Text().empty(); }
    void SetBodyText(const Activities::ContestActivity& contest);
    void Initialise(const Activities::ContestActivity& contest);

private:
    Ref<Text> bodyText;
    /// {0} and {1} are the first and the last day, {2} the questions, {4} how many are answered, {7} how many were right;
    /// {3} and {6} are their noun, {5} is {2} again.
    LocalisedText bodyFormat;
    DESCRIBE(ContestExplainerPopup, (Popup), bodyText, bodyFormat)
};

}
