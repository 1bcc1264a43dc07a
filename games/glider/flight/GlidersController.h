#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/ui/Text.h"
#include "games/glider/city/Pathfinder.h"
#include "games/glider/flight/GliderCamera.h"

namespace Kelvex::Games::Glider {

class CityController;

/// Shows the chair of a glider in the child's colours.
class WheelchairGlider : public Component {
public:
    void ApplyColours(const Avatar3D::AvatarFeature* feature);

private:
    static constexpr int BODY_INDEX = 2, SEATS_INDEX = 1;
    Ref<MeshRenderer> gliderMesh;
    /// As the template is painted.
    std::vector<std::string> defaultColours{"850002", "40454D"};
    DESCRIBE(WheelchairGlider, (Component), gliderMesh, defaultColours)
};

/// Puts the child's avatar under a glider and both on the first roof.
class GlidersController : public Component {
public:
    /// Above a roof.
    static constexpr float LAUNCH_HEIGHT = 2.1f;
    Ref<GliderObject> MyGlider;
    Ref<Engine::Animator> Animator;
    Event<> MyPlayerReady;

    /// The number of the target that comes next.
    int PlayerTargetBuilding() const { return _playerTargetBuilding; }
    void SetPlayerTargetBuilding(int target);
    /// The same: nobody else flies here.
    int LocalPlayerCurrentTargetBuilding() const { return _playerTargetBuilding; }
    /// The first place to steer to on a way; it has three squares or more.
    static Vec3 ReturnNextPathNode(const GliderObject& glider, const Route& route);
    void OnCreated() override;

private:
    /// As soon as there is a city.
    Routine PlaceWhenReady();
    void SeatRider();
    void PositionPlayer();

    Ref<CityController> _cityController;
    Ref<Avatar3D::PlacedAvatar> _rider;
    Ref<GliderObject> _gliderTemplate, _wheelchairGliderTemplate;
    Ref<GliderCamera> _camera;
    Ref<Text> _buildingNumText;
    int _playerTargetBuilding = City::STARTING_BUILDING_INDEX + 1;
    DESCRIBE(GlidersController, (Component), _cityController, _rider, _gliderTemplate, _wheelchairGliderTemplate, _camera, _buildingNumText)
};

}
