#pragma once
#include <map>

#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Avatar3D {

/// Places on the head.
enum class SocketId {
    Eyebrows, Eyes, Hair, Nose = 4, Ears, Eyewear, Earwear, Headwear,
    Headwear_CloseFit,  // for hats on a bald head
    FaceDetails
};
DESCRIBE_ENUM(SocketId, Eyebrows, Eyes, Hair, Nose, Ears, Eyewear, Earwear, Headwear, Headwear_CloseFit, FaceDetails)

/// A place on the body's head that things of one kind hang on.
class MeshSocket : public Engine::Component {
public:
    SocketId socketID = SocketId::Hair;
    DESCRIBE(MeshSocket, (Engine::Component), socketID)
};

/// Knows the sockets below it.
class MeshSockets : public Engine::Component {
public:
    void OnCreated() override { GenerateSocketMap(); }
    /// After sockets have come or gone.
    void GenerateSocketMap();
    /// None, with a warning, when there is no such socket.
    Engine::SceneObject* Place(SocketId id) const;
    /// Hangs it there as it is, with its own place and turn.
    void Attach(Engine::SceneObject& object, SocketId id) const;

private:
    std::map<SocketId, Engine::Ref<MeshSocket>> socketMap;
    DESCRIBE(MeshSockets, (Engine::Component))
};

}
