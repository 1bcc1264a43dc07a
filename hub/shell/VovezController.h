#pragma once
#include "engine/object/SceneObject.h"
#include "online/metrics/MetricsRecords.h"

/// The home screen: what is to be done, what was earned, who is there, and the ways to everything else.
namespace Kelvex::Vovez {
using namespace Engine;

enum class VovezControllerState { Messages, LearningSummary, GameSelector };
DESCRIBE_ENUM(VovezControllerState, Messages, LearningSummary, GameSelector)

/// Shows one of the home screen's three screens: what there is to tell first, then the task, then the games. Nobody else
/// switches them; each begins its work when it is first shown.
class VovezController : public Component {
public:
    struct OnFirstLoadMetricsPayload : ::Common::MetricsPayload {
        std::string graphics_device_type;
        DESCRIBE(OnFirstLoadMetricsPayload, (MetricsPayload), graphics_device_type)
    };

    VovezControllerState State() const { return _state; }
    void SetState(VovezControllerState state);
    void Next();
    /// From the games to the task.
    void Back();
    void SetMessagesState() { SetState(VovezControllerState::Messages); }
    /// Whether something may pop up now.
    static bool PopupsAllowed();

    void OnCreated() override;
    /// Without anybody signed in this is no home: it leads to sign-in.
    void OnStarted() override;

private:
    static void BeginFirstVisit();

    Ref<SceneObject> _messagesScreen, _learningSummaryScreen, _achievementsScreen, _gameSelectorScreen;
    VovezControllerState _state = VovezControllerState::Messages;
    DESCRIBE(VovezController, (Component), _messagesScreen, _learningSummaryScreen, _achievementsScreen, _gameSelectorScreen,
             Next, Back, SetMessagesState)
};

}
