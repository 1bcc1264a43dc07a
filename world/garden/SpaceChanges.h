#pragma once
#include <deque>
#include <functional>
#include <map>

#include "online/api/WebAPI.h"

namespace Kelvex::Games::Garden {

/// Takes every change of house and garden to the learning server: those of a place one after another, each with the version
/// that the one before it led to. It goes on when the learner has left the scene. One without an answer is sent again, which
/// never makes it twice: it only fits the version before it.
///
///     SpaceChanges::Instance().Add(spaceId, [layout](int version, auto done, auto failed) { … });
class SpaceChanges {
public:
    using OnVersion = ::Synchronisation::WebAPI::OnVersion;
    using OnFailed = ::Synchronisation::WebAPI::OnChangeFailed;
    using Change = std::function<void(int lastVersion, OnVersion onComplete, OnFailed onFailed)>;

    static SpaceChanges& Instance();
    SpaceChanges();

    void Add(int spaceId, Change change);
    /// The version of a place as it was read last.
    void UpdateVersion(int spaceId, int version) { _spaces[spaceId].version = version; }
    int Version(int spaceId) { return _spaces[spaceId].version; }
    /// Calls once nothing is on its way for that place, which may be at once.
    void WhenThrough(int spaceId, Engine::Callback<> action);
    /// Drops what waits, since the place is to be read anew.
    void Drop(int spaceId);

private:
    struct Space {
        std::deque<Change> changes;
        std::vector<Engine::Callback<>> whenThrough;
        int version = -1, attempts = 0;
        bool isSending = false;
    };
    void SendNext(int spaceId);
    void End(int spaceId, int version);
    void Fail(int spaceId, int code);
    void TryAgain(int spaceId, int code);
    void Clear();

    std::map<int, Space> _spaces;
    /// Another number after each sign-in: answers from before don't count.
    int _session = 0;
};

}
