#pragma once
#include <vector>

#include "engine/describe/Type.h"
#include "engine/events/Callback.h"

namespace Kelvex::Core {
using namespace Engine;

/// Calls plain objects, which have no frame hook of their own, once a frame in the order in which they
/// registered. The one registry survives scene loads and is made at its first use.
///
///     UpdateManager::Instance().RegisterForUpdate({this, &MessageBroker::Deliver});
///
/// Registering and unregistering take effect at the start of the next frame's walk. An error in a callback
/// ends that frame's walk.
class UpdateManager : public Component {
public:
    static UpdateManager& Instance();

    /// Does nothing for a callback that is already active.
    void RegisterForUpdate(Callback<> callback);
    /// Does nothing for a callback that is not active yet.
    void UnregisterForUpdate(Callback<> callback);

    void OnFrame() override;

private:
    std::vector<Callback<>> _events, _deletedEvents, _addedEvents;
    DESCRIBE(UpdateManager, (Component))
};

}
