#include "avatars/editor/AvatarSaver.h"

#include "engine/base/ProcessWide.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Avatar3D {

using namespace Engine;
using ::Common::User;

namespace {

ProcessWide<AvatarSaver> saver;

int CurrentUser() {
    auto user = User::Current();
    return user ? user->Id : 0;
}

}

AvatarSaver& AvatarSaver::Now() { return *saver; }

void AvatarSaver::Save(const AvatarModel& model) {
    if (_isWaiting) _next = model;
    else Send(model);
}

void AvatarSaver::Send(const AvatarModel& model) {
    _isWaiting = true;
    _next.reset();
    Json body = {{"avatar_data", KindOf<AvatarModel>().Write(&model, Writer{})},
                 {"last_version", LastCurrentUserAvatarVersion}};
    int user = CurrentUser();
    ::Synchronisation::WebAPI::Set3DAvatar(
        WriteIndentedJson(body), [user, model](const Version& answer) { Now().Saved(user, model, answer.version); },
        [user, model](int code, const std::string&, const std::string&) { Now().NotSaved(user, model, code); });
}

void AvatarSaver::Saved(int user, const AvatarModel& model, int version) {
    _isWaiting = _isUnsure = false;
    auto next = std::exchange(_next, {});
    // Somebody else has signed in meanwhile.
    if (user != CurrentUser()) return;
    LastCurrentUserAvatarVersion = version;
    if (auto current = User::Current()) current->AvatarModel = model;
    if (next) Send(*next);
}

void AvatarSaver::NotSaved(int user, const AvatarModel& model, int code) {
    _isWaiting = false;
    auto next = std::exchange(_next, {});
    if (code == 404) Log::Error("User does not have an avatar");
    if (user != CurrentUser()) return;
    bool isOwnDoing = code == 422 && std::exchange(_isUnsure, false);
    if (code == 0) _isUnsure = true;
    if (isOwnDoing) SendAfterAll(next.value_or(model));
    else if (code == 422) onRefused();
    else if (next) Send(*next);
}

/// Asks how far the server has counted, and sends it again.
void AvatarSaver::SendAfterAll(const AvatarModel& model) {
    _isWaiting = true;
    _next = model;
    int user = CurrentUser();
    ::Synchronisation::WebAPI::Get3DAvatar(
        [user](const AvatarModelAndVersion& answer) {
            auto& self = Now();
            self._isWaiting = false;
            auto latest = std::exchange(self._next, {});
            if (user != CurrentUser() || !latest) return;
            self.LastCurrentUserAvatarVersion = answer.version;
            self.Send(*latest);
        },
        [](int, const std::string&, const std::string&) { Now()._isWaiting = false; });
}

}
