/*
 * Keeps the one current user of the process and the event that tells listeners to drop a learner's
 * things. `User::Load` puts a new object in place through `SetCurrent`, `Current` shares it out,
 * and `Unload` empties the place.
 */
#include "online/user/User.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Culture.h"
#include "online/records/Activity.h"
#include "online/user/SessionListeners.h"

namespace Common {

namespace {
Engine::ProcessWide<std::shared_ptr<User>> current;
Engine::ProcessWide<Engine::Event<>> sessionCleared;
}

namespace UserState {
void SetCurrent(std::shared_ptr<User> user) { *current = std::move(user); }
}

bool IsAdult(UserType type) { return type == UserType::Teacher || type == UserType::Parent; }

bool Locale::operator==(const Locale& other) const { return Engine::Culture::EqualIgnoringCase(_text, other._text); }

std::shared_ptr<User> User::Current() { return *current; }

void User::Unload() {
    if (auto user = Current()) {
        // Others may still hold this object, so they lose features and settings too, while its
        // other fields stay.
        user->Features.reset();
        user->Settings.reset();
    }
    current->reset();
}

// Looks the user up anew after every 0.2 s, so the avatar can be that of somebody who signed in
// later.
Engine::Routine User::WaitForAvatarModel(Engine::Callback<const Kelvex::Avatar3D::AvatarModel&> action) {
    while (!Current() || !Current()->AvatarModel) co_await Engine::Seconds(0.2f);
    action(*Current()->AvatarModel);
}

std::string User::RankDisplayName() const {
    return Kelvex::Localization::KelvexLocalizationHelpers::GetLocalizedRankName(RankCode, FallbackRankDisplayName);
}

Engine::Event<>& OnSessionCleared() { return *sessionCleared; }

void User::ClearSessionVariables() {
    Activities::Activity::SetCurrent(nullptr);
    OnSessionCleared()();
}

REGISTER_TYPE(AuthenticationParameters)

}
