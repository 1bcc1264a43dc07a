#pragma once
#include "engine/ui/Button.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// On a button that leads to the next try, or to the next stalk.
class BounceRefreshButton : public Component {
public:
    void OnCreated() override;

private:
    DESCRIBE(BounceRefreshButton, (Component))
};

}
