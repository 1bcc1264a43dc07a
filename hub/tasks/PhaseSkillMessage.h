#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Vovez::LearningSummary {
using namespace Engine;

/// One line on what a task's questions are about: "Now learning" "Find a quarter of an amount". Several panels have it.
class PhaseSkillMessage : public Component {
public:
    /// Hidden when there is nothing to say.
    void SetInfo(const std::string& phase, const std::string& skill, const std::string& subject);
    void Show() { Object().SetActive(true); }
    void Hide() { Object().SetActive(false); }

private:
    Ref<Text> _phase, _skill;
    DESCRIBE(PhaseSkillMessage, (Component), _phase, _skill, Show, Hide)
};

}
