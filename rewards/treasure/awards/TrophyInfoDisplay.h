#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Core::Achievements {
using namespace Engine;
class TrophyEntry;

/// Tells what a trophy was won for.
class TrophyInfoDisplay : public Component {
public:
    void DisplayForTrophy(const TrophyEntry& trophy);

private:
    Ref<SceneObject> visualsParent;
    Ref<Text> title, description;
    /// With a place for the contest's name.
    LocalisedText contestNameFormat;
    DESCRIBE(TrophyInfoDisplay, (Component), visualsParent, title, description, contestNameFormat)
};

}
