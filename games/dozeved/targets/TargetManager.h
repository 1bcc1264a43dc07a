#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Lets one placard at a time pop up out of the ground.
class TargetManager : public Component {
public:
    enum class State { Base, Display, Tease, Hide, Hit };
    int TargetsHit = 0;

    /// Puts a placard on each spot below the scene's "PlacardHolder".
    void GameStart();
    /// The next placard comes, at once or when the present one has gone.
    void Show();
    void OnSeedHit(const std::string& colliderName, Vec3 position);
    void OnFrame() override;

private:
    void Display();

    /// The copies are called as it is.
    Ref<SceneObject> _placardTemplate;

    State _currentState = State::Base;
    std::vector<Ref<SceneObject>> _scenePlacards;
    Ref<SceneObject> _currentPlacard;
    bool _isDisplayed = false, _displayAsSoonAsPossible = false;
    /// In seconds: how long the present one stays, and has stayed.
    float _hidingTime = 0, _timeElapsed = 0;
    DESCRIBE(TargetManager, (Component), _placardTemplate)
};

}
