#pragma once
#include "engine/ui/Text.h"
#include "online/records/AchievementRecords.h"

namespace Kelvex::Core::Achievements {
using namespace Engine;
using Kelvex::Achievements::TrophyData;

/// A trophy on the awards page. A tap tells more about it.
class TrophyEntry : public Component {
public:
    struct TrophyColors {
        Colour trophyColor{1, 1, 1, 1}, shadowColor{0.5f, 0.5f, 0.5f, 0.3f};
        DESCRIBE(TrophyColors, (), trophyColor, shadowColor)
    };

    /// A cup called "default" gets its colours here: by the place, and its star by the contest.
    void SetUp(std::shared_ptr<TrophyData> trophy, const SceneObject& cup);
    void ButtonHandler();
    const TrophyData& Data() const { return *_data; }
    const SceneObject& Visuals() const { return *_visuals; }

private:
    void Colour(SceneObject& cup) const;

    Ref<SceneObject> visualsParent, redDot;
    Ref<Text> title, date, place;
    /// For the first place and those after it.
    std::vector<TrophyColors> trophyColors;
    std::vector<Engine::Colour> starColors;
    std::shared_ptr<TrophyData> _data;
    Ref<SceneObject> _visuals;
    DESCRIBE(TrophyEntry, (Component), visualsParent, title, date, place, redDot, trophyColors, starColors, ButtonHandler)
};

}
