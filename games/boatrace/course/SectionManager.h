#pragma once
#include "engine/describe/IChecked.h"
#include "games/boatrace/course/PlayerTrigger.h"

namespace Kelvex::Games::BoatRace {

/// A part of the course, in one of several ways.
struct Section {
    std::vector<Ref<SceneObject>> PossibleSections;
    DESCRIBE(Section, (), PossibleSections)
};

/// Lays out the course, one section at a time: what lies in one is gone when the boat reaches its end. Each is copied to where
/// its template stands.
class SectionManager : public Component, public IChecked {
public:
    /// The scene's.
    static Ref<SectionManager> Instance();
    void CompleteCurrentSection();
    void SpawnSection(int index);
    int CurrentSectionIndex() const { return currentSectionIndex; }
    Ref<SceneObject> CurrentSection() const { return currentSection; }

    void OnCreated() override { SpawnSection(currentSectionIndex); }
    std::string FindFault() const override;

private:
    std::vector<Section> sections;
    int currentSectionIndex = 0;
    Ref<SceneObject> currentSection;
    DESCRIBE(SectionManager, (Component), sections)
};

/// Where the next section begins.
class SectionEnd : public PlayerTrigger {
    void OnPlayerEntered() override;
    DESCRIBE(SectionEnd, (PlayerTrigger))
};

}
