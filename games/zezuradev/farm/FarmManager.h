#pragma once
#include <set>

#include "core/progress/PunchableText.h"
#include "engine/camera/Camera.h"
#include "engine/describe/IChecked.h"
#include "engine/physics/Questions.h"
#include "games/zezuradev/farm/FarmField.h"

namespace Kelvex::Games::Zezuradev {

class BuildMenu;
class Farmhouse;
class FarmPlot;
class FarmSilo;
class ZezuradevGame;
class ZezuradevHint;

/// What a farmer is called who has built some fields.
struct FarmRank {
    std::string fallbackRankName;
    LocalisedText localizedRankName;

    std::string DisplayName() const;
    DESCRIBE(FarmRank, (), fallbackRankName, localizedRankName)
};

/// Runs the farm: taps harvest one crop each, a full silo brings a new field, and with some more fields the farmhouse grows.
class FarmManager : public Component, public IChecked {
public:
    void SpawnFirstField();
    /// Lets the child harvest and build, which is so in play time only.
    void EnableFarming();
    /// Also closes the menu: nothing is built from now on.
    void DisableFarming();
    /// On each plot that is still fallow.
    void EnableBuilding();
    void DisableBuilding();

    void StoreHarvest(int value);
    /// It flies from there to the silo.
    void ShowHarvest(const FarmResourceType& type, Vec3 from) const;
    void OpenFieldSelector(FarmPlot& plot);
    // The menu's buttons
    void BuildField(Ref<FarmField> fieldTemplate);
    void CancelFieldSelector();

    void ShowFarmReport(Common::IGameLifecycle& lifecycle) const;
    int TotalHarvest() const { return _totalHarvest; }

    void OnFrame() override;
    std::string FindFault() const override;

private:
    void TakeClicks();
    void TakeClick(int pointer, bool wentDown, bool wentUp, Vec2 place);
    void ClickOnTargetObjects(Vec2 place);
    bool NoFurtherActionIsPossible() const;
    FarmField& SpawnField(FarmPlot& plot, const Ref<FarmField>& fieldTemplate);
    void CountField();

    Ref<ZezuradevGame> _game;
    Ref<Farmhouse> _farmhouse;
    Ref<ZezuradevHint> _hint;
    Ref<Camera> _camera;
    Ref<ProgressionBar::PunchableText> _totalText;
    /// What fills the silo, level by level; the last one goes on for ever.
    std::vector<int> _levelTargets;
    /// Towards the next field, and towards the next rank.
    Ref<FarmSilo> _harvestSilo, _farmhouseSilo;
    /// What flies to the silo, and its hatch.
    Ref<SpriteRenderer> _flyingHarvest;
    Ref<SceneObject> _hatch;
    Ref<ComboNotice> _rankNotice;
    std::vector<FarmRank> _ranks;
    /// In fields.
    int _rankIncrement = 3;
    /// The first one gets the first field, which is the first template.
    std::vector<Ref<FarmPlot>> _plots;
    std::vector<Ref<FarmField>> _fieldTemplates;
    Ref<BuildMenu> _buildMenu;

    bool _farmingEnabled = false;
    /// Of the mouse and the fingers, those that came down on the farm.
    std::set<int> _acceptedPresses;
    int _totalHarvest = 0;
    /// Since the silo was full.
    int _currentHarvest = 0, _currentLevel = 0;
    int _fieldsToBuild = 0, _fieldsBuilt = 0;
    /// The one that the menu is open for.
    Ref<FarmPlot> _buildTargetPlot;
    std::array<Hit, 8> _mouseCastResults;
    DESCRIBE(FarmManager, (Component), _game, _farmhouse, _hint, _camera, _totalText, _levelTargets, _harvestSilo, _farmhouseSilo,
             _flyingHarvest, _hatch, _rankNotice, _ranks, _rankIncrement, _plots, _fieldTemplates, _buildMenu, BuildField, CancelFieldSelector)
};

}
