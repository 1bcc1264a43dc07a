#pragma once
#include "engine/ui/ScrollView.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// Switches off what stands in a scroll view's cells while it is out of sight: a hundred games cost no more than those
/// that one sees.
class OnlyInSight : public Component {
public:
    using Needs = Companions<ScrollView>;
    void OnLateFrame() override;
    DESCRIBE(OnlyInSight, (Component))
};

}
