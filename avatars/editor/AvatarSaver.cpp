/*
 * Sends the learner's avatar to the server, one request at a time. Save replaces the unsaved model
 * and raises the change number; each answer comes back with the user and the change it belongs to,
 * so an answer to an older change does not clear a newer one. GoOn then sends what is still
 * unsaved. After a failure that is no clear refusal, it pauses and looks at what the server has
 * before it sends again.
 */
#include "avatars/editor/AvatarSaver.h"

#include <algorithm>

#include "core/updates/UpdateManager.h"
#include "engine/base/ProcessWide.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/requests/FindOut.h"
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
    _user = CurrentUser();
    _unsaved = model;
    ++_change;
    if (auto user = User::Current()) user->AvatarModel = model;
    // Of three changes made during one request, only the last is sent afterwards.
    if (!_isWaiting) Send();
}

std::optional<AvatarModel> AvatarSaver::Unsaved() const { return _user == CurrentUser() ? _unsaved : std::nullopt; }

void AvatarSaver::Send() {
    _isWaiting = true;
    Json body = {{"avatar_data", KindOf<AvatarModel>().Write(&*_unsaved, Writer{})},
                 {"last_version", LastCurrentUserAvatarVersion}};
    ::Synchronisation::WebAPI::Set3DAvatar(
        WriteIndentedJson(body),
        [user = _user, change = _change](const Version& answer) { Now().Saved(user, change, answer.version); },
        [user = _user, change = _change](int code, const std::string&, const std::string&) { Now().NotSaved(user, change, code); });
}

void AvatarSaver::GoOn() {
    _isWaiting = false;
    // Somebody else has signed in meanwhile.
    if (_user != CurrentUser()) _unsaved.reset();
    if (_unsaved) Send();
}

void AvatarSaver::Saved(int user, int change, int version) {
    _isUnsure = false;
    _pause = 0;
    if (user == CurrentUser()) LastCurrentUserAvatarVersion = version;
    if (change == _change) _unsaved.reset();
    GoOn();
}

void AvatarSaver::NotSaved(int user, int change, int code) {
    constexpr int conflict = 422, missing = 404;
    if (code == missing) Log::Error("User does not have an avatar");
    if (user != CurrentUser()) return GoOn();
    bool isRefused = Networking::IsRefusal(code);
    if (!isRefused) _isUnsure = true;
    // Without an answer to an earlier save the other version may be our own.
    if (!isRefused || (code == conflict && _isUnsure)) {
        // _isWaiting stays true during the pause and the look, so a Save made meanwhile does not
        // send a second request beside them.
        StartRoutine(Core::UpdateManager::Instance(), LookAfterAWhile());
    } else if (code == conflict) {
        // Both fields are cleared before the call, so that a Save made by the handler is sent at
        // once and kept.
        _isWaiting = false;
        _unsaved.reset();
        onRefused();
    } else {
        if (change == _change) _unsaved.reset();
        GoOn();
    }
}

Routine AvatarSaver::LookAfterAWhile() {
    constexpr float first = 1, longest = 30;
    // Starting from 0, the pauses last 1, 2, 4, 8, 16 and then 30 seconds each time.
    _pause = std::clamp(_pause * 2, first, longest);
    co_await RealSeconds(_pause);
    int user = CurrentUser();
    if (user != _user) {
        GoOn();
        co_return;
    }
    ::Synchronisation::WebAPI::Get3DAvatar(
        [user](const AvatarModelAndVersion& kept) { Now().Found(user, kept); }, [](int, const std::string&, const std::string&) {
            StartRoutine(Core::UpdateManager::Instance(), Now().LookAfterAWhile());
        });
}

void AvatarSaver::Found(int user, const AvatarModelAndVersion& kept) {
    if (user == CurrentUser()) {
        LastCurrentUserAvatarVersion = kept.version;
        // The server already has this very model, so nothing is left to send; otherwise GoOn sends
        // it again with the version just received.
        if (_unsaved && kept.avatar_data && kept.avatar_data->Equals(*_unsaved)) {
            _unsaved.reset();
            _isUnsure = false;
            _pause = 0;
        }
    }
    GoOn();
}

}
