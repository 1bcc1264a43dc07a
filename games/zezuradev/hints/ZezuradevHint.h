#pragma once
#include "framework/game/Kit.h"
#include "framework/kit/objects/Objects.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

/// Shows a child that hesitates what it can do: harvest, and later build a new field. Once it has done so, it is never told
/// again.
class ZezuradevHint : public Component {
public:
    /// Each play time begins with a new delay.
    void Enable();
    void Disable();
    /// From now on a new field can be built.
    void EnableFieldBuilding();
    void FieldSelected();
    void FieldHarvested();

    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowArrow(const SceneObject& target);
    void HideArrows();

    /// In seconds.
    float _hintDelay = 4;
    Ref<SceneObject> _harvestHintBox, _buildFieldHintBox;
    /// Stands as high above its target as it stands by itself.
    Ref<Common::ObjectScaler> _hintArrowTemplate;

    double _hintStartTime = 0;
    bool _shownHarvestHint = false, _awaitingNewField = false, _shownNewFieldHint = false;
    std::vector<Ref<Common::ObjectScaler>> _hintArrows;
    DESCRIBE(ZezuradevHint, (Component), _hintDelay, _harvestHintBox, _buildFieldHintBox, _hintArrowTemplate)
};

}
