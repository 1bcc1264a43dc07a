#pragma once
#include "engine/events/Callback.h"
#include "online/records/AvatarRecords.h"

namespace Kelvex::Avatar3D {

/// Keeps the learner's avatar on the learning server, one save after the other. It outlives the editor: whatever was
/// changed while a save was under way is sent when the answer has come, wherever the child is by then.
class AvatarSaver {
public:
    static AvatarSaver& Now();

    /// What the server has, as it was received or saved last.
    int LastCurrentUserAvatarVersion = 0;
    /// Told when the server has another version than the one that was changed.
    Engine::Callback<> onRefused;

    void Save(const AvatarModel& model);
    bool WaitingForResponse() const { return _isWaiting; }

private:
    void Send(const AvatarModel& model);
    void Saved(int user, const AvatarModel& model, int version);
    void NotSaved(int user, const AvatarModel& model, int code);
    void SendAfterAll(const AvatarModel& model);
    bool _isWaiting = false;
    /// The last save had no answer: the server may have taken it all the same, and count one further than we do.
    bool _isUnsure = false;
    std::optional<AvatarModel> _next;
};

}
