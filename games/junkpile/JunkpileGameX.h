#pragma once
#include "core/timer/Timer.h"
#include "framework/game/Game.h"

namespace Kelvex::Games::Junkpile {
using namespace Engine;

class DraggedItemsController;
class HookedRopeController;
class JunkpileItemsCounterController;
class PileController;
class TowerDemolitionController;

/// Stacking things: a right answer is worth so many of them. In the end something sends it all flying.
class JunkpileGameX : public Common::Game {
public:
    void OnCreated() override;
    void OnFrame() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Common::Answer& answer) override;
    /// All things of an answer were let go.
    void TurnsOver();
    /// Counts what lies on the pile; only the first call does anything.
    void GameOver();
    bool IsOver() const { return _gameEnded; }

private:
    Ref<DraggedItemsController> _draggedItemsController;
    Ref<PileController> _pileController;
    Ref<TowerDemolitionController> _demolisher;
    Ref<HookedRopeController> _rope;
    Ref<JunkpileItemsCounterController> _itemCounter;
    /// In seconds; the delays count from the end of the game.
    float _gameTimeout = 300, _demolitionDelay = 1.5f, _endScreenDelay = 6;
    Common::Timer _timer;
    bool _gameEnded = false;
    DESCRIBE(JunkpileGameX, (Game), _draggedItemsController, _pileController, _demolisher, _rope, _itemCounter, _gameTimeout,
             _demolitionDelay, _endScreenDelay)
};

}
