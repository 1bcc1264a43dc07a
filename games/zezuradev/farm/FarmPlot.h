#pragma once
#include "games/zezuradev/farm/FarmField.h"

namespace Kelvex::Games::Zezuradev {

class ZezuradevHint;

/// A place for a field, fallow until one is built there.
class FarmPlot : public Component {
public:
    /// None while it is fallow.
    Ref<FarmField> Field;

    bool IsHarvestable() const { return Field && Field->IsHarvestable(); }
    bool IsBuildable() const { return !Field && _buildable; }

    /// Harvests one crop, or asks which field is to be built.
    void Click();
    void SetField(FarmField& field);
    void MakeClickable() { Allow(true, _buildable); }
    void MakeUnclickable() { Allow(false, _buildable); }
    void MakeBuildable() { Allow(_clickable, true); }
    void MakeUnbuildable() { Allow(_clickable, false); }

private:
    void Allow(bool click, bool build);

    Ref<ZezuradevHint> _hint;
    Ref<FarmManager> _farm;
    Ref<SceneObject> _fallowGround, _buildableHighlight;
    Ref<AudioSource> _fieldBuiltSound;

    bool _clickable = false, _buildable = false;
    DESCRIBE(FarmPlot, (Component), _hint, _farm, _fallowGround, _buildableHighlight, _fieldBuiltSound)
};

}
