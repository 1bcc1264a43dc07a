#pragma once
#include "games/bubblegum3d/levels/LevelList.h"
#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

class BubblegumCameraZoomController;
class CandyCollector;
class CandyObjectCreator;
class CandyObjectDestroyer;
class CandyObjectSplitter;
class DestroyerBounds;
class KelvexObject;

/// Puts one tower after the other in place, in another order each game.
class LevelLoader : public Component {
public:
    /// The sweets of a new level stand.
    Event<const Candies&> NewLevel;
    Event<int> ParForLevel;

    /// After the last one it begins anew.
    void GoToNextLevel();
    void GoToLevel(int index);
    /// `fromFlash`: its numbers are pixels, counted downwards. `makeDestructible`: a press takes a sweet away, for those
    /// who make levels.
    void LoadLevel(const Level& level, bool fromFlash = false, bool makeDestructible = false);
    const Candies& CurrentLevelCandies() const { return *_currentLevelCandies; }

    void OnCreated() override;

private:
    void CleanUpPreviousLevel();
    void InstantiateCandies(const Level& level, bool fromFlash, bool makeDestructible);
    void DispatchNewLevelEvent();
    void OnCandySplit(CandyGameObject& whole, const Ref<CandyGameObject>& left, const Ref<CandyGameObject>& right);

    Ref<BubblegumCameraZoomController> _cameraZoomController;
    Ref<CandyObjectCreator> _candyObjectCreator;
    Ref<CandyObjectDestroyer> _candyObjectDestroyer;
    Ref<CandyObjectSplitter> _candyObjectSplitter;
    Ref<DestroyerBounds> _destroyerBounds;
    Ref<KelvexObject> _kelvex;
    Ref<CandyCollector> _candyCollector;
    AssetRef<LevelList> _levelData;

    std::vector<Level> _levels;
    /// Shared with the splitter.
    std::shared_ptr<Candies> _currentLevelCandies = std::make_shared<Candies>();
    int _currentLevelIndex = 0;
    DESCRIBE(LevelLoader, (Component), _cameraZoomController, _candyObjectCreator, _candyObjectDestroyer, _candyObjectSplitter,
             _destroyerBounds, _kelvex, _candyCollector, _levelData)
};

}
