#pragma once
#include <optional>

#include "engine/describe/Type.h"
#include "online/records/HubRecords.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// Asks whether the learner's world is open: garden, house, avatar and friends.
///
///     auto checker = OpenResponseChecker::Instance();
///     bool isOpen = checker && checker->OpenResponse && checker->OpenResponse->open;
class OpenResponseChecker : public Component {
public:
    static Ref<OpenResponseChecker> Instance();
    /// None until the school has answered.
    std::optional<::Synchronisation::OpenResponse> OpenResponse;

    /// Nothing, when it is known.
    void Ask();

    void OnCreated() override;
    DESCRIBE(OpenResponseChecker, (Component), Ask)
};

}
