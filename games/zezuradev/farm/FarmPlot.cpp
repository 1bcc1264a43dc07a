/*
 * Sends a tap to the plot's field for harvesting or, on fallow ground, opens the build menu. Both
 * need the plot to be clickable, and building has a switch of its own.
 */
#include "games/zezuradev/farm/FarmPlot.h"

#include "games/zezuradev/farm/FarmManager.h"
#include "games/zezuradev/hints/ZezuradevHint.h"

namespace Kelvex::Games::Zezuradev {

void FarmPlot::Click() {
    if (!_clickable) return;
    if (Field) {
        _hint->FieldHarvested();
        Field->HarvestResource();
    } else if (_buildable) {
        _farm->OpenFieldSelector(*this);
    }
}

void FarmPlot::SetField(FarmField& field) {
    Field = field;
    _fallowGround->SetActive(false);
    _buildableHighlight->SetActive(false);
    _fieldBuiltSound->Play();
}

void FarmPlot::Allow(bool click, bool build) {
    _clickable = click;
    _buildable = build;
    // Building may stay allowed while farming is off, but the highlight shows only when a tap
    // would be taken.
    _buildableHighlight->SetActive(_clickable && IsBuildable());
}

REGISTER_TYPE(FarmPlot)

}
