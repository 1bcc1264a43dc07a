/*
 * Turns taps into harvests and harvests into new fields, and ends play time early when the farm
 * has nothing left to do. A tap goes by ray to a plot, whose field hands its crop to
 * StoreHarvest(); a full silo then allows building. The plot opens the menu, the menu calls
 * BuildField(), and CountField() moves the farmhouse and the rank along. Harvest is counted twice,
 * once for the final score and once for the present level.
 */
#include "games/zezuradev/farm/FarmManager.h"

#include "core/text/StringExtension.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/scenes/Scenes.h"
#include "games/zezuradev/ZezuradevGame.h"
#include "games/zezuradev/buildings/FarmSilo.h"
#include "games/zezuradev/buildings/Farmhouse.h"
#include "games/zezuradev/farm/FarmPlot.h"
#include "games/zezuradev/hints/ZezuradevHint.h"
#include "games/zezuradev/menu/BuildMenu.h"

namespace Kelvex::Games::Zezuradev {

std::string FarmRank::DisplayName() const {
    // An empty translation falls back to the fixed name.
    auto name = localizedRankName.Text();
    return name.empty() ? fallbackRankName : name;
}

std::string FarmManager::FindFault() const {
    if (_plots.empty() || _fieldTemplates.empty() || _levelTargets.empty()) return "a farm needs plots, fields and level targets";
    if (_rankIncrement < 1) return "a rank needs at least one field";
    // Ranks are looked up by built fields divided by _rankIncrement, and index 0 is for those who
    // have not reached a full step. With 9 plots and steps of 3 the highest index is 3, so 4 ranks
    // are needed. The check above keeps this from dividing by zero.
    int needed = int(_plots.size()) / _rankIncrement + 1;
    if (int(_ranks.size()) < needed) return "with all its plots built, this farm needs " + std::to_string(needed) + " ranks";
    return "";
}

// Taps

void FarmManager::OnFrame() {
    // Presses are forgotten while taps do not count, so a finger put down before the menu opened
    // cannot harvest when it is lifted later.
    if (_farmingEnabled && _buildMenu->Hidden() && MayPlay()) TakeClicks();
    else _acceptedPresses.clear();
}

/// Whoever is in a hurry taps with both hands.
void FarmManager::TakeClicks() {
    constexpr int mouse = -1;
    if (Input::HasMouse()) TakeClick(mouse, Input::ButtonWentDown(0), Input::ButtonWentUp(0), Input::PointerPosition());
    for (auto& touch : Input::Touches())
        TakeClick(touch.finger, touch.phase == TouchPhase::Began, touch.phase == TouchPhase::Ended, touch.position);
}

void FarmManager::TakeClick(int pointer, bool wentDown, bool wentUp, Vec2 place) {
    if (wentDown && Pointers::BeganInScene(pointer)) _acceptedPresses.insert(pointer);
    // A release counts only if the same pointer also came down on the scene. Because the press is
    // handled first, a tap that begins and ends within one frame still works.
    if (wentUp && _acceptedPresses.erase(pointer) > 0) ClickOnTargetObjects(place);
}

void FarmManager::ClickOnTargetObjects(Vec2 place) {
    auto ray = _camera->RayThrough(place);
    // The result array limits this to eight hits. The first one listed that belongs to a plot gets
    // the click, and the rest are left alone.
    int count = Solid::RayAll(ray.from, ray.along, _camera->farthest, _mouseCastResults, {.triggers = true});
    for (int i = 0; i < count; ++i)
        // What grows on a plot is a part of it.
        if (auto plot = _mouseCastResults[std::size_t(i)].Object().FindInParents<FarmPlot>()) return plot->Click();
}

void FarmManager::EnableFarming() {
    _farmingEnabled = true;
    _hint->Enable();
    for (auto& plot : _plots) plot->MakeClickable();
}

void FarmManager::DisableFarming() {
    _farmingEnabled = false;
    // Also stops the other fingers of the same frame, when the harvest of one of them has just
    // ended the play time.
    _acceptedPresses.clear();
    _hint->Disable();
    CancelFieldSelector();
    for (auto& plot : _plots) plot->MakeUnclickable();
}

bool FarmManager::NoFurtherActionIsPossible() const {
    return std::ranges::none_of(_plots, [](auto& plot) { return plot->IsHarvestable() || plot->IsBuildable(); });
}

// The harvest

void FarmManager::StoreHarvest(int value) {
    _totalHarvest += value;
    _currentHarvest += value;
    _totalText->SetText(std::to_string(_totalHarvest));
    _totalText->Punch();
    // With targets of 5 and 8, a harvest that reaches 6 moves on to the second level and starts
    // again from 0; the 1 too many counts in the total only. At the last level the index stays
    // where it is, so its target repeats.
    if (_currentHarvest >= _levelTargets[std::size_t(_currentLevel)]) {
        _currentLevel = std::min(_currentLevel + 1, int(_levelTargets.size()) - 1);
        _currentHarvest = 0;
        ++_fieldsToBuild;
        _hint->EnableFieldBuilding();
        EnableBuilding();
    }
    // Uses the target of the new level if it has just changed. The value is then 0, less than
    // before, which the silo shows as having been full.
    _harvestSilo->SetProgress(float(_currentHarvest) / float(_levelTargets[std::size_t(_currentLevel)]));
    // Has to follow EnableBuilding(), so that a field just earned counts as something left to do.
    if (NoFurtherActionIsPossible()) _game->ExitPlayTimePrematurely();
}

void FarmManager::ShowHarvest(const FarmResourceType& type, Vec3 from) const {
    auto& thing = Copy(_flyingHarvest, from, Quat(1, 0, 0, 0));
    thing.sprite = type._icon;
    // The copy lives only for this jump and is destroyed by its own callback.
    Animate::Jump(thing.Object(), _hatch->Position(), 1.5f, 1, 0.6f, {.onComplete = {&thing, [&thing] { Destroy(thing.Object()); }}});
}

// New fields

void FarmManager::EnableBuilding() {
    for (auto& plot : _plots) plot->MakeBuildable();
}
void FarmManager::DisableBuilding() {
    for (auto& plot : _plots) plot->MakeUnbuildable();
}

void FarmManager::OpenFieldSelector(FarmPlot& plot) {
    _hint->FieldSelected();
    _buildTargetPlot = plot;
    // The share of plots that would be built one rank further on: with 9 plots, steps of 3 and 1
    // field built it is 4/9. From 6 fields on it is 1, and the cap holds it there.
    _buildMenu->Show(std::min(float(_rankIncrement + _fieldsBuilt) / float(_plots.size()), 1.0f), _farmhouse->CurrentTier());
}

void FarmManager::CancelFieldSelector() { _buildMenu->Hide(); }

void FarmManager::BuildField(Ref<FarmField> fieldTemplate) {
    // Two fingers may press two buttons.
    if (_buildMenu->Hidden()) return;
    // Hidden before anything is built, so a second press finds the menu closed and cannot put
    // another field on the same plot.
    _buildMenu->Hide();
    SpawnField(*_buildTargetPlot, fieldTemplate);
    // Several silos may have been filled before a field is built, so building stays open until all
    // of those fields are used up.
    if (--_fieldsToBuild <= 0) DisableBuilding();
    // The new field may have nothing ripe yet, which can leave the whole farm idle.
    if (NoFurtherActionIsPossible()) _game->ExitPlayTimePrematurely();
}

// Relies on there being at least one plot and one template, as FindFault() demands. This field
// counts towards the rank like any other, but takes nothing from _fieldsToBuild.
void FarmManager::SpawnFirstField() {
    // The first crops are ripe as soon as the child is.
    SpawnField(*_plots[0], _fieldTemplates[0]).AddBonus(10, 1);
}

FarmField& FarmManager::SpawnField(FarmPlot& plot, const Ref<FarmField>& fieldTemplate) {
    CountField();
    auto& field = Copy(fieldTemplate, &plot.Object());
    // The field must know its farm before SetField() puts it within reach of taps.
    field.Initialise(*this);
    plot.SetField(field);
    return field;
}

void FarmManager::CountField() {
    ++_fieldsBuilt;
    if (_fieldsBuilt >= int(_plots.size()) && Scenes::ActiveName() == "Zezuradev")
        MessageBroker::Instance().PublishMessage(Message("Farmed all fields in Farmhouse"));
    // With steps of 3, the first two fields show 1/3 and 2/3. The third gives 0, which empties the
    // silo, raises the farmhouse and announces the rank at index 1.
    int fieldsOfRank = _fieldsBuilt % _rankIncrement;
    _farmhouseSilo->SetProgress(float(fieldsOfRank) / float(_rankIncrement));
    if (fieldsOfRank > 0) return;
    _farmhouse->TierUp();
    _rankNotice->Burst(_ranks[std::size_t(_fieldsBuilt / _rankIncrement)].DisplayName());
}

void FarmManager::ShowFarmReport(Common::IGameLifecycle& lifecycle) const {
    auto rank = _ranks[std::size_t(_fieldsBuilt / _rankIncrement)].DisplayName();
    lifecycle.ShowLocalGameResults({{_totalHarvest, ResultType::MainScore},
                                    {GamesFramework::Utils::StringExtension::ToPascalCase(rank), ResultType::Rank},
                                    {_fieldsBuilt, ResultType::ObjectsCollected}});
}

REGISTER_TYPE(FarmRank)
REGISTER_TYPE(FarmManager)

}
