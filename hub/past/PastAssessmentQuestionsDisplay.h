#pragma once
#include "questions/corrections/CorrectionsController.h"

namespace Kelvex::Core::Achievements::Progress {
using namespace Engine;

/// What went wrong in an assessment, and how it is right. It stays empty until it is asked for.
class PastAssessmentQuestionsDisplay : public Corrections::CorrectionsControllerBase {
public:
    /// False when the text can't be read.
    bool Initialise(const std::string& text);
    static std::optional<Corrections::CorrectionsData> GenerateCorrectionsData(const std::string& text);

    /// The game that was played last is no business of this one.
    void OnAwake() override {}
    void OnEnabled() override;
    void OnDisabled() override;

protected:
    void OnCorrectionsLoaded() override;

private:
    /// What stays when the list is emptied.
    static constexpr const char* PROTECTED_TAG = "Internal";
    Ref<SceneObject> loadCorrectionsButton, kelvexMessageObj;
    DESCRIBE(PastAssessmentQuestionsDisplay, (CorrectionsControllerBase), loadCorrectionsButton, kelvexMessageObj)
};

}
