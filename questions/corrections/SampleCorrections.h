#pragma once
#include "engine/describe/Type.h"
#include "engine/object/Component.h"

namespace Corrections {

/// For staff: opens the corrections screen as after a game with a few mistakes of every kind.
class SampleCorrections : public Engine::Component {
public:
    void LaunchCorrections();
    DESCRIBE(SampleCorrections, (Engine::Component), LaunchCorrections)
};

}
