#pragma once
#include "games/junkpile/JunkpileItem.h"

namespace Kelvex::Games::Junkpile {

class PileController;

/// Knocks the pile down in its own way.
class PileDestroyer : public Component {
public:
    /// A height to look at, and for how many seconds.
    Event<float, float> FocusRequired;
    virtual void DestroyPile(float pileHeight) = 0;

protected:
    /// Half the height that the main view shows, whatever the screen.
    static float ViewSize();
    DESCRIBE(PileDestroyer, (Component))
};

/// Puts all that an object shows on one drawing layer.
class SortingLayerChanger : public Component {
public:
    void SetSortingLayer(DrawLayer layer);
    DESCRIBE(SortingLayerChanger, (Component))
};

/// Ends the pile with one of its destroyers; nobody knows which.
class TowerDemolitionController : public Component {
public:
    Event<float, float> FocusRequired;
    void DestroyThePile();

private:
    Ref<PileController> _pileHeight;
    std::vector<Ref<PileDestroyer>> _pileDemolitioners;
    DESCRIBE(TowerDemolitionController, (Component), _pileHeight, _pileDemolitioners, DestroyThePile)
};

}
