#pragma once
#include "avatars/look/PlacedAvatar.h"

namespace Kelvex::Games::ZeVuro {
using namespace Engine;

/// Somebody who only shops here. Her looks stand in the scene, as an avatar's model in JSON.
class Granny : public Component {
public:
    using Needs = Companions<Avatar3D::PlacedAvatar>;
    void OnStarted() override;

private:
    std::string _grannyModelJson;
    AssetRef<StateMachine> _animatorController;
    DESCRIBE(Granny, (Component), _grannyModelJson, _animatorController)
};

}
