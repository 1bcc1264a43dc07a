#include "world/garden/SpaceChanges.h"

#include "engine/animation/Animate.h"
#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "online/records/WorldRecords.h"
#include "online/user/SessionListeners.h"

namespace Kelvex::Games::Garden {

using namespace Engine;

namespace {
ProcessWide<SpaceChanges> instance;
}

SpaceChanges& SpaceChanges::Instance() { return *instance; }

SpaceChanges::SpaceChanges() {
    ::Common::OnSessionCleared().Add([] { instance->Clear(); });
}

void SpaceChanges::Clear() {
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
        for (auto& action : std::exchange(space.whenThrough, {})) action();
        return;
    }
    space.isSending = true;
    auto isOver = [this, session = _session] { return session != _session; };
    auto change = space.changes.front();
    change(space.version,
           [=, this](int version) {
               if (isOver()) return;
               auto& now = _spaces[spaceId];
               UpdateVersion(spaceId, version);
               now.attempts = 0;
               now.isSending = false;
               if (!now.changes.empty()) now.changes.pop_front();
               SendNext(spaceId);
           },
           [=, this](int code) {
               if (!isOver()) Fail(spaceId, code);
           });
}

void SpaceChanges::Fail(int spaceId, int code) {
    constexpr int mostAttempts = 4;
    auto& space = _spaces[spaceId];
    auto open = World::Now().Find<IOpenSpace>();
    bool isSeen = open && open->LoadedSpaceId() == spaceId, isRefusal = code >= 400 && code < 500;
    if (isSeen || isRefusal || ++space.attempts >= mostAttempts) {
        space.isSending = false;
        return Drop(spaceId);
    }
    // Nobody is there to be asked: it is tried again after a while.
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
    SendNext(spaceId);
}

void SpaceChanges::WhenThrough(int spaceId, Callback<> action) {
    _spaces[spaceId].whenThrough.push_back(std::move(action));
    SendNext(spaceId);
}

}
