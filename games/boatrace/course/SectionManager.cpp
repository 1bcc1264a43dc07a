/*
 * Keeps one section of the course in the world at a time. A SectionEnd has the manager open
 * question time, destroy the old copy and lay out one of the next section's templates by chance.
 * FindFault checks that this chain holds up to the last section.
 */
#include "games/boatrace/course/SectionManager.h"

#include "games/boatrace/BoatRaceGame.h"

namespace Kelvex::Games::BoatRace {

Ref<SectionManager> SectionManager::Instance() { return World::Now().Find<SectionManager>(); }

void SectionManager::CompleteCurrentSection() {
    BoatRaceGame::Instance()->StartQuestionTime();
    SpawnSection(++currentSectionIndex);
}

void SectionManager::SpawnSection(int index) {
    if (currentSection) Destroy(*currentSection);
    // Past the last section at() would throw, which is why FindFault allows no SectionEnd there.
    currentSection = Copy(*RandomItem(sections.at(std::size_t(index)).PossibleSections));
}

std::string SectionManager::FindFault() const {
    if (sections.empty()) return "a course needs sections";
    for (auto& section : sections) {
        // Told by address, so the loop must go by reference.
        bool isLast = &section == &sections.back();
        if (section.PossibleSections.empty()) return "each section needs PossibleSections";
        for (auto& one : section.PossibleSections) {
            // One that isn't there has been told of.
            if (!one) continue;
            bool hasEnd = bool(one->FindBelow<SectionEnd>(Also::Inactive));
            if (isLast && hasEnd) return one->Name() + " ends with a SectionEnd, but no section follows";
            if (!isLast && !hasEnd) return one->Name() + " needs a SectionEnd, or nobody gets on";
        }
    }
    return "";
}

void SectionEnd::OnPlayerEntered() {
    auto sections = SectionManager::Instance();
    EditorDebug::Log("SectionEnd: " + sections->Object().Name());
    sections->CompleteCurrentSection();
    // Off at once, so that the boat sets off no second change from here.
    SwitchOff();
}

REGISTER_TYPE(Section)
REGISTER_TYPE(SectionManager)
REGISTER_TYPE(SectionEnd)

}
