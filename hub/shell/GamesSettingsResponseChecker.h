#pragma once
#include <optional>

#include "engine/describe/Type.h"
#include "engine/events/Event.h"
#include "online/records/GameRecords.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// Knows what the school allows in games: whether children may play together.
///
///     if (auto checker = GamesSettingsResponseChecker::Instance()) checker->CheckGamesSettings({this, &Games::Lock});
class GamesSettingsResponseChecker : public Component {
public:
    using Settings = ::Synchronisation::GamesSettingsResponse;
    using OnSettings = Callback<const Settings&>;

    static Ref<GamesSettingsResponseChecker> Instance();
    /// For when nothing can be known: children may.
    static const Settings& FallbackSettings();

    /// None until they are known.
    std::optional<Settings> GamesSettings;
    /// Asks the school, or calls back at once when that has been done and once is enough. Nobody waits long for a silent
    /// school: then what is known holds.
    void CheckGamesSettings(OnSettings onRequestComplete = {});

    void OnCreated() override;

private:
    /// In seconds; with earlier settings at hand there is less to wait for.
    static constexpr float PATIENCE = 8, PATIENCE_WHEN_KNOWN = 2;
    bool checkOnAwake = true, allowForRechecks = true;
    /// Answers so far.
    int _checks = 0;
    DESCRIBE(GamesSettingsResponseChecker, (Component), checkOnAwake, allowForRechecks)
};

}
