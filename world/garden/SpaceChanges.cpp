/*
 * Sends the changes of each space in order, one at a time. Add queues a change and SendNext starts
 * the front one; End takes it off and goes on, while Fail decides between arrived, try again and
 * lost. The session number is shared by all spaces and makes late answers void.
 */
#include "world/garden/SpaceChanges.h"

#include "engine/animation/Animate.h"
#include "engine/base/ProcessWide.h"
#include "online/api/LostChanges.h"
#include "online/records/WorldRecords.h"
#include "online/requests/FindOut.h"
#include "online/user/SessionListeners.h"

namespace Kelvex::Games::Garden {

using namespace Engine;
using ::Synchronisation::WebAPI;

namespace {
ProcessWide<SpaceChanges> instance;
}

SpaceChanges& SpaceChanges::Instance() { return *instance; }

SpaceChanges::SpaceChanges() {
    ::Common::OnSessionCleared().Add([] { instance->Clear(); });
}

void SpaceChanges::Clear() {
    // Answers and delayed retries compare their captured number with this one, so after a clear
    // they return before touching the emptied map.
    ++_session;
    _spaces.clear();
}

void SpaceChanges::Add(int spaceId, Change change) {
    _spaces[spaceId].changes.push_back(std::move(change));
    SendNext(spaceId);
}

void SpaceChanges::SendNext(int spaceId) {
    auto& space = _spaces[spaceId];
    if (space.isSending) return;
    if (space.changes.empty()) {
        // The list is emptied before the calls, so an action may register another one without
        // disturbing this loop.
        for (auto& action : std::exchange(space.whenThrough, {})) action();
        return;
    }
    space.isSending = true;
    auto isOver = [this, session = _session] { return session != _session; };
    // A copy, because Drop or a quick answer may take the original out of the queue while it runs.
    auto change = space.changes.front();
    change(space.version,
           [=, this](int version) {
               if (!isOver()) End(spaceId, version);
           },
           [=, this](int code) {
               if (!isOver()) Fail(spaceId, code);
           });
}

/// The first change has arrived.
void SpaceChanges::End(int spaceId, int version) {
    auto& space = _spaces[spaceId];
    UpdateVersion(spaceId, version);
    space.attempts = 0;
    space.isSending = false;
    // The change stayed in front while it was on its way; Drop may have emptied the queue since.
    if (!space.changes.empty()) space.changes.pop_front();
    SendNext(spaceId);
}

void SpaceChanges::Fail(int spaceId, int code) {
    auto& space = _spaces[spaceId];
    // After an unanswered attempt a refusal may only mean that the earlier one arrived, so the
    // server's version is asked for instead.
    if (Networking::IsRefusal(code) && space.attempts == 0) {
        Drop(spaceId);
        return ::Synchronisation::TellOfLostChange(spaceId);
    }
    // An attempt without an answer may have arrived all the same.
    auto isOver = [this, session = _session] { return session != _session; };
    WebAPI::GetSpaceData(spaceId,
                         [=, this](const SpaceContentModel& now) {
                             if (isOver()) return;
                             // If version 7 was the last known, 8 means the change has arrived and
                             // 7 that it has not.
                             if (now.version == Version(spaceId) + 1) End(spaceId, now.version);
                             else TryAgain(spaceId, code);
                         },
                         [=, this](int, const std::string&) {
                             if (!isOver()) TryAgain(spaceId, code);
                         });
}

void SpaceChanges::TryAgain(int spaceId, int code) {
    constexpr int mostAttempts = 4;
    auto& space = _spaces[spaceId];
    if (Networking::IsRefusal(code) || ++space.attempts >= mostAttempts) {
        Drop(spaceId);
        return ::Synchronisation::TellOfLostChange(spaceId);
    }
    // The delay grows with the attempts, 1, 2, then 3; the fourth failure gives up. isSending
    // stays set meanwhile, so a new Add can't overtake.
    Animate::Call(float(space.attempts), [this, spaceId, session = _session] {
        if (session != _session) return;
        _spaces[spaceId].isSending = false;
        SendNext(spaceId);
    }, true);
}

void SpaceChanges::Drop(int spaceId) {
    auto& space = _spaces[spaceId];
    space.changes.clear();
    space.attempts = 0;
    space.isSending = false;
    // With the queue empty, this runs the actions that wait in whenThrough.
    SendNext(spaceId);
}

void SpaceChanges::WhenThrough(int spaceId, Callback<> action) {
    _spaces[spaceId].whenThrough.push_back(std::move(action));
    SendNext(spaceId);
}

}
