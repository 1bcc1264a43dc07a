/*
 * Picks a random destroyer, copies it and lets it loose on the pile. DestroyThePile puts the copy
 * on the pile's drawing layer, passes its FocusRequired on as its own event, and then gives it the
 * last measured height.
 */
#include "games/junkpile/demolition/TowerDemolitionController.h"

#include "engine/camera/Camera.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "games/junkpile/PileController.h"
#include "games/junkpile/scenery/JunkpileSceneryController.h"

namespace Kelvex::Games::Junkpile {

float PileDestroyer::ViewSize() { return World::Now().Find<JunkpileSceneryController>()->View().HalfHeight(); }

void SortingLayerChanger::SetSortingLayer(DrawLayer layer) {
    // A renderer on the object itself is the only one changed; without one, those below it are,
    // inactive ones included.
    if (auto own = Object().Find<Renderer>()) {
        own->drawLayer = int(layer);
        return;
    }
    for (auto& renderer : Object().FindAllBelow<Renderer>(Also::Inactive)) renderer->drawLayer = int(layer);
}

void TowerDemolitionController::DestroyThePile() {
    auto& destroyer = Copy(_pileDemolitioners.at(std::size_t(Random::Int(0, int(_pileDemolitioners.size())))));
    destroyer.Object().Add<SortingLayerChanger>().SetSortingLayer(PileController::SORTING_LAYER_JUNK);
    // Added before DestroyPile, which raises the event while it runs.
    destroyer.FocusRequired.Add({this, [this](float height, float duration) { FocusRequired(height, duration); }});
    destroyer.DestroyPile(_pileHeight->Height());
}

REGISTER_TYPE(PileDestroyer)
REGISTER_TYPE(SortingLayerChanger)
REGISTER_TYPE(TowerDemolitionController)

}
