#pragma once
#include "engine/network/NetworkView.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::VazuRudode {
using namespace Engine;

/// How quickly the table turns, in degrees a second.
class RotationConfigurationData : public DataAsset {
public:
    float InitialSpeed() const { return _initialSpeed; }
    float IncreaseSpeedAmount() const { return _increaseSpeedAmount; }
    float DecreaseSpeedAmount() const { return _decreaseSpeedAmount; }
    float MinimumSpeed() const { return _minimumSpeed; }
    float MaximumSpeed() const { return _maximumSpeed; }

private:
    float _initialSpeed = 25;
    /// For a wrong and for a right answer.
    float _increaseSpeedAmount = 5, _decreaseSpeedAmount = 5;
    float _minimumSpeed = 5, _maximumSpeed = 50;
    DESCRIBE(RotationConfigurationData, (), _initialSpeed, _increaseSpeedAmount, _decreaseSpeedAmount, _minimumSpeed, _maximumSpeed)
};

/// The turntable. Everybody's answers change its speed for all; the master's is the one that holds.
/// Beside it stands a NetworkView.
class CakeRotation : public Component, public Network::IStreamed {
public:
    void IncreaseSpeed();
    void DecreaseSpeed();
    void ApplyIncreaseSpeed() { SetSpeed(_speed + _rotationConfig->IncreaseSpeedAmount()); }
    void ApplyDecreaseSpeed() { SetSpeed(_speed - _rotationConfig->DecreaseSpeedAmount()); }
    float Speed() const { return _speed; }

    void OnCreated() override;
    void OnFrame() override;
    Network::Values WriteStream() override { return {_speed}; }
    void ReadStream(const Network::Values& values, double sent) override;

private:
    void SetSpeed(float speed) { _speed = std::clamp(speed, _rotationConfig->MinimumSpeed(), _rotationConfig->MaximumSpeed()); }

    Ref<SceneObject> _pivot;
    AssetRef<RotationConfigurationData> _rotationConfig;

    Ref<Network::NetworkView> _networkView;
    float _speed = 0;
    DESCRIBE(CakeRotation, (Component), _pivot, _rotationConfig)
    REMOTE_CALLS(CakeRotation, ApplyIncreaseSpeed, ApplyDecreaseSpeed)
};

}
