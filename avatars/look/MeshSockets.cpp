/*
 * Keeps a map from socket ids to the sockets found below an object, and parents things to them.
 * Lookups read only this map, so it has to be built again whenever sockets change.
 */
#include "avatars/look/MeshSockets.h"

#include "core/collections/EnumUtil.h"
#include "engine/log/Log.h"

namespace Kelvex::Avatar3D {

using namespace Engine;

void MeshSockets::GenerateSocketMap() {
    socketMap.clear();
    auto also = Object().IsActiveInScene() ? Also::ActiveOnly : Also::Inactive;
    // Where two sockets share an id, the one found later wins.
    for (auto& socket : Object().FindAllBelow<MeshSocket>(also)) socketMap[socket->socketID] = socket;
}

SceneObject* MeshSockets::Place(SocketId id) const {
    auto found = socketMap.find(id);
    if (found != socketMap.end() && found->second) return &found->second->Object();
    Log::Warning("Socket not found for socketID: " + GamesFramework::Utils::EnumUtil::NameOf(id));
    return nullptr;
}

void MeshSockets::Attach(SceneObject& object, SocketId id) const {
    auto* place = Place(id);
    if (place && object.Parent() != place) object.SetParent(place, Keep::LocalPose);
}

REGISTER_TYPE(MeshSocket)
REGISTER_TYPE(MeshSockets)

}
