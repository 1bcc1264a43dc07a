#pragma once
#include "engine/events/Callback.h"
#include "engine/routines/Routine.h"
#include "online/records/AvatarRecords.h"

namespace Kelvex::Avatar3D {

/// Keeps the learner's avatar on the learning server, one save after the other. It outlives the editor: the latest change
/// is sent until the server has it, wherever the child is by then.
class AvatarSaver {
public:
    static AvatarSaver& Now();

    /// What the server has, as it was received or saved last.
    int LastCurrentUserAvatarVersion = 0;
    /// Told when the server has another version than the one that was changed.
    Engine::Callback<> onRefused;

    void Save(const AvatarModel& model);
    bool WaitingForResponse() const { return _isWaiting; }
    /// The learner's latest change, while it is not known to be kept.
    std::optional<AvatarModel> Unsaved() const;

private:
    void Send();
    void Saved(int user, int change, int version);
    void NotSaved(int user, int change, int code);
    /// The server may have taken a save that it did not answer, and count one further than we do: looks what it has.
    Engine::Routine LookAfterAWhile();
    void Found(int user, const AvatarModelAndVersion& kept);
    void GoOn();

    bool _isWaiting = false;
    /// A save without an answer may still arrive there.
    bool _isUnsure = false;
    float _pause = 0;
    int _user = 0, _change = 0;
    std::optional<AvatarModel> _unsaved;
};

}
