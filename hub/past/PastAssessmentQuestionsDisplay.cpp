/*
 * Turns the text of an assessment's corrections into a list of wrong answers and gives it to the
 * base class to load. Initialise reads the text and starts Load; OnCorrectionsLoaded then reveals
 * the message and scrolls to the list. OnEnabled puts back the state before loading, and
 * OnDisabled takes away what was listed.
 */
#include "hub/past/PastAssessmentQuestionsDisplay.h"

#include "core/helpers/UIExtensions.h"
#include "engine/animation/Animate.h"
#include "engine/json/JsonText.h"
#include "hub/past/PastActivityModels.h"

namespace Kelvex::Core::Achievements::Progress {

using Corrections::CorrectionsData;

std::optional<CorrectionsData> PastAssessmentQuestionsDisplay::GenerateCorrectionsData(const std::string& text) {
    auto sent = TolerantJson::Read<PastActivityModels::PastAssessmentQuestionsData>(text);
    // The empty optional makes Initialise return false before the spinner or the list is touched.
    if (!sent) return {};
    CorrectionsData data;
    for (auto& one : sent->corrections)
        data.HandleIncorrectAnswer({one.body, one.correct_answer, one.given_answer,
                                    GamesFramework::Comms::Question::ExtractPresentationType(one.presentation_type)});
    return data;
}

bool PastAssessmentQuestionsDisplay::Initialise(const std::string& text) {
    auto data = GenerateCorrectionsData(text);
    if (!data) return false;
    // This has to come after OnEnabled, which would switch the spinner off again.
    _spinner->SetActive(true);
    Load(*data);
    return true;
}

void PastAssessmentQuestionsDisplay::OnCorrectionsLoaded() {
    CorrectionsControllerBase::OnCorrectionsLoaded();
    // A message already in sight means this showing has had its scroll, so a second load doesn't
    // move the list.
    if (!kelvexMessageObj || kelvexMessageObj->IsActive()) return;
    kelvexMessageObj->SetActive(true);
    // They may lie below what is in sight. Their place is known once they have been laid out.
    Animate::Call(*this, 0.1f, {this, [this] {
                                    UIExtensions::ScrollToCenter(Object().FindInParents<ScrollView>(), *Rectangle::Of(_correctionContainer->Child(0)));
                                }});
}

void PastAssessmentQuestionsDisplay::OnEnabled() {
    loadCorrectionsButton->SetActive(true);
    _spinner->SetActive(false);
    if (kelvexMessageObj) kelvexMessageObj->SetActive(false);
}

void PastAssessmentQuestionsDisplay::OnDisabled() {
    for (int i = 0; i < _correctionContainer->ChildCount(); ++i)
        if (auto& child = _correctionContainer->Child(i); child.Tag() != PROTECTED_TAG) Destroy(child);
}

REGISTER_TYPE(PastAssessmentQuestionsDisplay)

}
