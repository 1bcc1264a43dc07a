/*
 * Puts a glider into the city for the rider and aims it at its first way. Whenever the rider has
 * been placed, a routine waits for the city, copies the glider that suits the rider, seats the
 * avatar under it and moves both to the starting roof. MyPlayerReady is raised last, so its
 * listeners find MyGlider, the camera and the destination already set. The number of the next
 * target is kept here as well, and shown when it is set.
 */
#include "games/glider/flight/GlidersController.h"

#include "avatars/look/AvatarEyesRig.h"
#include "engine/log/Log.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Vectors.h"
#include "engine/physics/Questions.h"
#include "games/glider/city/CityController.h"

namespace Kelvex::Games::Glider {

using namespace Avatar3D;

REGISTER_TYPE(WheelchairGlider)
REGISTER_TYPE(GlidersController)

void WheelchairGlider::ApplyColours(const AvatarFeature* feature) {
    // Colours equal to the defaults change nothing, since the template is painted that way. Two
    // are needed: the body takes the second and the seats the first.
    if (!feature || feature->colours.size() < 2 || feature->colours == defaultColours) return;
    auto paint = [&](int slot, const std::string& hex) {
        if (auto colour = ReadColour(hex)) gliderMesh->OwnMaterial(slot).Set("_Color", *colour);
    };
    paint(BODY_INDEX, feature->colours[1]);
    paint(SEATS_INDEX, feature->colours[0]);
}

void GlidersController::OnCreated() {
    SetPlayerTargetBuilding(_playerTargetBuilding);
    _rider->onPlaced.Add({this, [this] { StartRoutine(*this, PlaceWhenReady()); }});
}

void GlidersController::SetPlayerTargetBuilding(int target) {
    _playerTargetBuilding = target;
    // The shown count starts at 0, as the first target to fly to is `first` itself.
    constexpr int first = City::STARTING_BUILDING_INDEX + 1;
    if (_buildingNumText) _buildingNumText->SetText(std::to_string(target - first) + "/" + std::to_string(City::NUMBER_OF_TARGET_BUILDINGS + 1 - first));
}

Routine GlidersController::PlaceWhenReady() {
    while (!_cityController->TheCity()) co_await Seconds(0.1f);
    MyGlider = &Copy(_rider->Model().HasWheelchair() ? _wheelchairGliderTemplate : _gliderTemplate, Vec3(0), Quat(1, 0, 0, 0));
    MyGlider->Object().SetName("Glid3r");
    // Without a catalogue the glider flies all the same.
    if (_rider->Avatar()) SeatRider();
    else Log::Error("[GlidersController] AvatarAssetBundleLoader.Collection is null.");
    // Comes after the seating, so that the rider is moved along with the glider.
    PositionPlayer();
}

void GlidersController::SeatRider() {
    bool sits = _rider->Model().HasWheelchair();
    auto place = MyGlider->Object().Below("Rider");
    auto& rider = _rider->Object();
    rider.SetParent(place ? place.Get() : &MyGlider->Object());
    rider.SetLocalPosition(sits ? Vec3(0, -0.33f, -0.0049f) : Vec3(0, -0.68f, -0.29f));
    rider.SetLocalRotation(Quat(1, 0, 0, 0));
    Animator = _rider->Avatar()->Object().Find<Engine::Animator>();
    // The glider has a chair of its own.
    if (auto chair = _rider->Avatar()->WheelchairScript()) chair->Object().SetActive(false);
    if (auto chair = MyGlider->Object().Find<WheelchairGlider>(); chair && sits)
        chair->ApplyColours(_rider->Model().features->Find(AvatarModel::WHEELCHAIR_FEATURE_NAME));
}

void GlidersController::PositionPlayer() {
    auto& targets = _cityController->TheCity()->TargetBuildings;
    auto& start = *targets.at(City::STARTING_BUILDING_INDEX);
    MyGlider->Object().SetPosition(start.At(float(start.Height()) + LAUNCH_HEIGHT) + Vec3(5, 0, 5));
    _camera->Follow(*MyGlider);
    MyGlider->SetDestination(ReturnNextPathNode(*MyGlider, _cityController->Paths().GenerateRoute(start, *targets.at(start.Sequence + 1))));
    MyPlayerReady();
}

// Prefers the middle between the second and the third square, at the glider's own height, which
// cuts the first corner. If something solid stands before it, the second square is taken instead,
// at the height the route gives. The glider is left out of the ray, which starts at its own
// position.
Vec3 GlidersController::ReturnNextPathNode(const GliderObject& glider, const Route& route) {
    Vec3 a = route.at(1).first->At(route[1].second), b = route.at(2).first->At(route[2].second);
    Vec3 from = glider.Object().Position(), middle = (a + b) * 0.5f;
    middle.y = from.y;
    bool blocked = Solid::Ray(from, Normalise(middle - from), glm::length(middle - from), {.except = &glider.Object()}).has_value();
    return blocked ? a : middle;
}

}
