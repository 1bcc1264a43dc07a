/*
 * Waits out a delay after play time or field building begins, then shows a hint box with an arrow
 * over each field or plot it applies to. FieldHarvested and FieldSelected mark their hint as done
 * for good, whereas Disable merely hides it, so that it can come back after the next Enable.
 */
#include "games/zezuradev/hints/ZezuradevHint.h"

#include "games/zezuradev/farm/FarmPlot.h"

namespace Kelvex::Games::Zezuradev {

void ZezuradevHint::OnCreated() {
    _harvestHintBox->SetActive(false);
    _buildFieldHintBox->SetActive(false);
}

void ZezuradevHint::Enable() {
    _hintStartTime = Time::Seconds();
    SetOn(true);
}

void ZezuradevHint::Disable() {
    HideArrows();
    _harvestHintBox->SetActive(false);
    _buildFieldHintBox->SetActive(false);
    SetOn(false);
}

void ZezuradevHint::EnableFieldBuilding() {
    _hintStartTime = Time::Seconds();
    _awaitingNewField = true;
}

void ZezuradevHint::OnFrame() {
    if (Time::Seconds() <= _hintStartTime + _hintDelay) return;
    // The box being active keeps the arrows from being copied again each frame.
    if (!_shownHarvestHint && !_harvestHintBox->IsActive()) {
        _harvestHintBox->SetActive(true);
        for (auto& field : World::Now().FindAll<FarmField>())
            if (field->IsHarvestable()) ShowArrow(field->Object());
    }
    if (!_shownNewFieldHint && _awaitingNewField && !_buildFieldHintBox->IsActive()) {
        _buildFieldHintBox->SetActive(true);
        for (auto& plot : World::Now().FindAll<FarmPlot>())
            if (plot->IsBuildable()) ShowArrow(plot->Object());
    }
}

void ZezuradevHint::FieldHarvested() {
    _shownHarvestHint = true;
    _harvestHintBox->SetActive(false);
    // Both hints share one list of arrows, so once a field is awaited they are left for
    // FieldSelected or Disable to clear.
    if (!_awaitingNewField) HideArrows();
}

void ZezuradevHint::FieldSelected() {
    _shownNewFieldHint = true;
    _buildFieldHintBox->SetActive(false);
    HideArrows();
}

void ZezuradevHint::ShowArrow(const SceneObject& target) {
    auto& place = _hintArrowTemplate->Object();
    auto& arrow = Copy(_hintArrowTemplate, target.Position() + place.LocalPosition(), place.LocalRotation());
    arrow.Appear();
    _hintArrows.push_back(arrow);
}

void ZezuradevHint::HideArrows() {
    for (auto& arrow : _hintArrows) arrow->Disappear();
    _hintArrows.clear();
}

REGISTER_TYPE(ZezuradevHint)

}
