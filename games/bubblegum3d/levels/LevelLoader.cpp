/*
 * Replaces one tower with the next, in an order shuffled once at creation. LoadLevel clears the
 * old sweets, makes the new ones and then announces them to the camera, the collector and the
 * splitter. The list of sweets is one vector shared with the splitter; when a stick is cut,
 * OnCandySplit swaps it there for its halves.
 */
#include "games/bubblegum3d/levels/LevelLoader.h"

#include "core/collections/RandomExtension.h"
#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "games/bubblegum3d/guide/Kelvex.h"
#include "games/bubblegum3d/levels/CandyCollector.h"
#include "games/bubblegum3d/sweets/CandyObjectCreator.h"
#include "games/bubblegum3d/sweets/CandyObjectSplitter.h"
#include "games/bubblegum3d/sweets/DestroyerBounds.h"
#include "games/bubblegum3d/view/BubblegumCamera.h"

namespace Kelvex::Games::Bubblegum3D {

void LevelLoader::OnCreated() {
    // A copy, so the shuffle leaves the order in the asset alone.
    if (_levelData) _levels = _levelData->levels;
    GamesFramework::Utils::RandomExtension::Shuffle(_levels);
    _candyObjectSplitter->SplitCandy.Add({this, &LevelLoader::OnCandySplit});
}

void LevelLoader::GoToNextLevel() {
    GoToLevel(_currentLevelIndex);
    // Three levels run 0, 1, 2, 0. The check avoids a remainder by zero.
    if (!_levels.empty()) _currentLevelIndex = (_currentLevelIndex + 1) % int(_levels.size());
}

void LevelLoader::GoToLevel(int index) {
    if (index >= 0 && index < int(_levels.size())) return LoadLevel(_levels[std::size_t(index)]);
    Log::Warning(::Utils::SafeString::Format("You attempted to load a level with index outside the level list scope. Level list count: {0}. You asked for {1}",
                                             int(_levels.size()), index));
}

void LevelLoader::LoadLevel(const Level& level, bool fromFlash, bool makeDestructible) {
    // The edge goes off first and comes back after the new tower stands, so that no sweet counts
    // as knocked off by leaving the picture in between. StartNewLevel also reads the view again,
    // after CalculateZoom was called.
    _destroyerBounds->EndLevel();
    _kelvex->DisableCollision();
    CleanUpPreviousLevel();
    InstantiateCandies(level, fromFlash, makeDestructible);
    ParForLevel(level.par);
    DispatchNewLevelEvent();
    _destroyerBounds->StartNewLevel();
    _kelvex->EnableCollision();
}

void LevelLoader::CleanUpPreviousLevel() {
    // DestroyCandy reports these leftovers to the collector as knocked off. TrackCandiesInLevel
    // empties that record later in the load, so it must stay after this step.
    for (auto& candy : *_currentLevelCandies)
        if (candy) _candyObjectDestroyer->DestroyCandy(candy->Object());
    _currentLevelCandies->clear();
}

void LevelLoader::InstantiateCandies(const Level& level, bool fromFlash, bool makeDestructible) {
    for (auto& candy : level.quickBodyObjects)
        _currentLevelCandies->push_back(fromFlash ? _candyObjectCreator->InstantiateCandyObjectFromFlash(candy)
                                                  : _candyObjectCreator->InstantiateCandyObjectFromWorldUnits(candy, makeDestructible));
}

void LevelLoader::DispatchNewLevelEvent() {
    NewLevel(*_currentLevelCandies);
    _cameraZoomController->CalculateZoom(*_currentLevelCandies);
    _candyCollector->TrackCandiesInLevel(*_currentLevelCandies);
    _candyObjectSplitter->OnNewLevel(_currentLevelCandies);
}

void LevelLoader::OnCandySplit(CandyGameObject& whole, const Ref<CandyGameObject>& left, const Ref<CandyGameObject>& right) {
    // Runs while the whole stick still exists, since SplitObject destroys it after raising
    // SplitCandy.
    std::erase(*_currentLevelCandies, &whole);
    for (auto& half : {left, right})
        if (half) _currentLevelCandies->push_back(half);
}

REGISTER_TYPE(LevelLoader)

}
