/*
 * Switches the home screen between messages, learning summary and games. Creation resets what a
 * game may have changed, then begins with the messages if somebody is signed in; otherwise the
 * start step loads the login scene. The first signed-in visit of the process also records a
 * metrics event and loads the item collection if there is none.
 */
#include "hub/shell/VovezController.h"

#include "avatars/gifts/GiftingManager.h"
#include "core/audio/SimpleMixer.h"
#include "engine/base/ProcessWide.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "hub/messages/rewards/LearnerItemsCollectionLoader.h"
#include "online/metrics/Metrics.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

namespace {
struct FirstLoad {
    bool isAhead = true;
};
ProcessWide<FirstLoad> firstLoad;
}

void VovezController::OnCreated() {
    // A game may have left the clock standing, and one for spelling the music off.
    Time::SetScale(1);
    Audio::SimpleMixer::Instance().EnableAudioForNonSpellingGame();
    if (!::Common::User::Current()) return;
    SetState(VovezControllerState::Messages);
    // The flag is spent only when a user is there, because the return above comes first. The
    // exchange clears it in the same step, so later visits skip this.
    if (std::exchange(firstLoad->isAhead, false)) BeginFirstVisit();
}

void VovezController::OnStarted() {
    if (!::Common::User::Current()) Scenes::Load("mobile-login");
}

void VovezController::BeginFirstVisit() {
    auto payload = std::make_shared<OnFirstLoadMetricsPayload>();
    payload->graphics_device_type = "OpenGLES3";
    ::Common::Metrics::RecordEventAWS({{"zentu-on-first-load-information", 1, "system-info", payload}}, false);
    if (!Messages::LearnerItemsCollectionLoader::Instance()) Messages::LearnerItemsCollectionLoader::Load();
}

void VovezController::SetState(VovezControllerState state) {
    using enum VovezControllerState;
    _state = state;
    // A screen that is shown may go on to another one at once.
    _messagesScreen->SetActive(_state == Messages);
    // From here on _state is read and not the parameter: if showing the messages leads to a nested
    // SetState(LearningSummary), the outer call goes on with LearningSummary and does not undo it.
    _learningSummaryScreen->SetActive(_state == LearningSummary);
    _achievementsScreen->SetActive(_state == LearningSummary);
    _gameSelectorScreen->SetActive(_state == GameSelector);
}

void VovezController::Next() {
    using enum VovezControllerState;
    if (_state != GameSelector) SetState(_state == Messages ? LearningSummary : GameSelector);
}

void VovezController::Back() {
    if (_state == VovezControllerState::GameSelector) SetState(VovezControllerState::LearningSummary);
}

bool VovezController::PopupsAllowed() { return !Gifting::GiftingManager::HasGiftingContext() && ::Common::User::Current(); }

REGISTER_TYPE(VovezController::OnFirstLoadMetricsPayload)
REGISTER_TYPE(VovezController)

}
