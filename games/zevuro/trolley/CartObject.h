#pragma once
#include "avatars/look/AvatarLimbs.h"
#include "avatars/look/PlacedAvatar.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/network/SharedMotion.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "framework/game/Kit.h"
#include "framework/kit/input/LeftOrRightInputHandler.h"

namespace Kelvex::Games::ZeVuro {
using namespace Engine;

class CollectablesController;
class ZeVuroGame;
/// Keeps a walking driver's hands on the handle.
using AvatarZeVuroIK = Avatar3D::AvatarHandsIK;

/// A trolley with its driver and a flag. It drives towards its own -z. Things on the way count for the learner's own only;
/// the others go where their owners' devices take them. One that nobody drives stands aside.
class CartObject : public Common::LeftOrRightInputHandler, public ITriggerBegin, public IContactBegin, public Network::IStreamed {
public:
    using Needs = Companions<Network::NetworkView, Network::SharedMotion>;
    static constexpr int ITEMS_TO_GET_A_BADGE = 25;
    /// Whoever has slipped doesn't do so again for so many seconds: there must be a way out of the puddle.
    static constexpr float SURE_FOOTED = 2.5f;

    /// The checkout is open for this one.
    bool CanFinish = false;
    /// It has crossed the finish.
    bool finished = false;
    Ref<AvatarZeVuroIK> ikScript;

    void SetCharacter(int userId, bool isLocal);
    void RemovePlayer();

    void StartPlayTime();
    void StartQuestionTime();
    /// Tells the driver to move so, until it has arrived.
    void Animate(const std::string& trigger);
    void SetFlagText(const std::string& text) { _flagText->SetText(text); }
    void SetForce(Vec3 force) { _rigidbody->force = force; }
    void SetTorque(float value) { _rigidbody->torque = {0, value, 0}; }
    bool IsWheelchairCart() const { return _wheelchairCart->IsActive(); }

    void OnCreated() override;
    void OnFrame() override;
    void OnFixedStep() override;
    void OnTriggerBegin(Contact& contact) override;
    void OnContactBegin(Contact& contact) override;
    /// What the driver does, how fast, and what the flag says.
    Network::Values WriteStream() override;
    void ReadStream(const Network::Values& values, double sent) override;

protected:
    void TurnLeft() override { SetTorque(-_rotationSensitivity); }
    void TurnRight() override { SetTorque(_rotationSensitivity); }
    void StopTurning() override { SetTorque(0); }

private:
    void Park();
    void OnDriverPlaced();
    void PlaySound(const AssetRef<AudioClip>& sound) { _source->PlayOneShot(sound); }
    void Ride(SceneObject& pad);
    void Slip();
    void EndSlip();
    void CrossFinish();
    void HoldHandle(bool hold);

    /// Shows who drives, below one of the two places.
    Ref<Avatar3D::PlacedAvatar> _driver;
    Ref<SceneObject> _avatarPosition, _wheelchairAvatarPosition;
    Ref<Text> _flagText;
    Ref<Body> _rigidbody;
    Ref<Collider> _hull;
    Ref<CollectablesController> _collectablesController;
    Ref<ZeVuroGame> _zeVuroGame;
    /// Where it stands while nobody drives it.
    Ref<SceneObject> _parkingPlace;
    /// In newtons: what drives it, and what a boost adds.
    Vec3 _force{0, 0, -350}, _boost{0, 0, -175};
    float _rotationSensitivity = 100;
    /// What part of its speed along each of its axes it loses in a fixed step.
    Vec3 _drag{0};
    /// How quickly the driver runs, for each metre a second.
    float _animationSpeed = 0.2f;
    Ref<AudioSource> _source;
    AssetRef<AudioClip> _boostSound, _slipSound, _collectSound;
    std::vector<AssetRef<AudioClip>> _crashSounds;
    /// The wheels are heard the more, the faster they turn.
    Ref<SimpleMixerSource> _wheels;
    Ref<ParticleSystem> _splash;
    /// What it looks like for those who walk and for those who sit.
    Ref<SceneObject> _noWheelchairCart, _wheelchairCart;
    Ref<SceneObject> rightHandTarget, leftHandTarget;

    Ref<Animator> _animator;
    /// What the driver was told last, who may still be on the way.
    std::string _lastTrigger;
    float _baseAngularDrag = 0;
    bool _myCart = false, _canSteer = false, _isSlipping = false, _hasSlipped = false;
    Vec3 _startPosition{0}, _localVelocity{0};
    Quat _startRotation{1, 0, 0, 0};
    Timer _timer;
    DESCRIBE(CartObject, (LeftOrRightInputHandler), _driver, _avatarPosition, _wheelchairAvatarPosition, _flagText, _rigidbody, _hull,
             _collectablesController, _zeVuroGame, _parkingPlace, _force, _boost, _rotationSensitivity, _drag, _animationSpeed, _source,
             _boostSound, _slipSound, _collectSound, _crashSounds, _wheels, _splash, _noWheelchairCart, _wheelchairCart, rightHandTarget,
             leftHandTarget)
};

}
