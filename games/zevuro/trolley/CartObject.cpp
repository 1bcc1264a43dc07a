/*
 * Drives a trolley by force and torque, reacts to what it runs into, and keeps its driver's
 * animation in step. SetCharacter brings it from the parking place to the start, and the driver is
 * set up when OnDriverPlaced hears that the avatar is there. Play time and question time switch
 * force and steering on and off. Contacts, triggers and the fixed step do nothing unless the
 * trolley is the learner's own; for the others, ReadStream applies the animation and flag text
 * that WriteStream sent.
 */
#include "games/zevuro/trolley/CartObject.h"

#include "engine/log/Log.h"
#include "framework/kit/objects/Harvest.h"
#include "games/zevuro/ZeVuroGame.h"
#include "games/zevuro/things/CollectablesController.h"

namespace Kelvex::Games::ZeVuro {

void CartObject::OnCreated() {
    LeftOrRightInputHandler::OnCreated();
    _baseAngularDrag = _rigidbody->spinDamping;
    // Kept before Park moves it away, for SetCharacter to put it back.
    _startPosition = Object().LocalPosition();
    _startRotation = Object().LocalRotation();
    _driver->onPlaced.Add({this, &CartObject::OnDriverPlaced});
    Park();
}

// Who drives

void CartObject::Park() {
    Object().SetPosition(_parkingPlace->Position());
    Object().SetRotation(_parkingPlace->Rotation());
    // Whatever it did before, and whatever is still heard of that, it stays there.
    Object().Find<Network::SharedMotion>()->SetOn(false);
    _rigidbody->moves = _rigidbody->turns = Vec3(0);
    _hull->SetOn(true);
}

void CartObject::SetCharacter(int userId, bool isLocal) {
    _myCart = isLocal;
    Object().SetLocalPosition(_startPosition);
    Object().SetLocalRotation(_startRotation);
    Object().Find<Network::SharedMotion>()->SetOn(true);
    // Free along the ground and about the upright axis only, so it can neither lift nor tip over.
    _rigidbody->moves = {1, 0, 1};
    _rigidbody->turns = {0, 1, 0};
    // The others' come late and stop for nobody: they would push the learner's through the walls.
    _hull->SetOn(isLocal);
    _driver->Show(userId);
}

void CartObject::RemovePlayer() {
    _myCart = false;
    _driver->RemoveAvatar();
    _animator = nullptr;
    // Otherwise the next driver would begin with the last one's movement.
    _lastTrigger.clear();
    Park();
}

void CartObject::OnDriverPlaced() {
    auto avatar = _driver->Avatar();
    if (!avatar) return Log::Error("[CartObject] AvatarAssetBundleLoader.Collection is null.");
    bool sits = avatar->HasWheelchair();
    _driver->Object().SetParent(sits ? _wheelchairAvatarPosition.Get() : _avatarPosition.Get(), Keep::LocalPose);
    _wheelchairCart->SetActive(sits);
    _noWheelchairCart->SetActive(!sits);
    _animator = avatar->Object().Find<Animator>();
    ikScript = sits ? nullptr : Ref<AvatarZeVuroIK>(avatar->Object().Add<AvatarZeVuroIK>());
    HoldHandle(!finished);
    // Catches up with what Animate was told before there was an avatar.
    if (!_lastTrigger.empty()) _animator->SetTrigger(_lastTrigger);
}

void CartObject::HoldHandle(bool hold) {
    if (!ikScript) return;
    ikScript->RightHandTarget = hold ? rightHandTarget : nullptr;
    ikScript->LeftHandTarget = hold ? leftHandTarget : nullptr;
}

void CartObject::Animate(const std::string& trigger) {
    // Nothing replaces the cheer, which CrossFinish starts just before it sets finished.
    if (finished) return;
    _lastTrigger = trigger;
    if (_animator) _animator->SetTrigger(trigger);
}

// Driving

void CartObject::StartPlayTime() {
    Animate("Fast");
    _canSteer = true;
    SetForce(_force);
}

void CartObject::StartQuestionTime() {
    Animate("Idle");
    _canSteer = false;
    SetForce(Vec3(0));
    SetTorque(0);
}

void CartObject::OnFrame() {
    _timer.Tick(Time::Step());
    if (_animator && IsWheelchairCart()) {
        auto driver = _driver->Avatar();
        _animator->IsIn("Push Fast") || _animator->IsIn("Ride") ? driver->WheelchairRun() : driver->WheelchairIdle();
    }
    // With 0.2 for _animationSpeed, 2 metres a second give 0.4, and anything from 5 up gives full
    // volume.
    if (_myCart && _wheels) _wheels->SetDesiredVolume(std::min(glm::length(_rigidbody->Velocity()) * _animationSpeed, 1.0f));
}

void CartObject::OnFixedStep() {
    if (!_myCart) return;
    Vec3 velocity = _rigidbody->Velocity();
    if (_animator) _animator->speed = _animator->IsIn("Push Fast") ? glm::length(velocity) * _animationSpeed : 1;
    // Taken in the trolley's own axes so that sideways sliding can be braked apart from rolling: a
    // _drag.x of 0.1 turns 2 metres a second sideways into 1.8 in one step.
    _localVelocity = Object().DirectionToLocal(velocity) * (Vec3(1) - _drag);
    _localVelocity.y = 0;
    _rigidbody->SetVelocity(Object().DirectionToWorld(_localVelocity));
    // The braking above goes on during a question, the steering doesn't.
    if (!_canSteer) return;
    // A slip goes once round and ends as it began, whatever the thumb does meanwhile.
    if (_isSlipping) StopTurning();
    else HandleLeftOrRightInput();
}

// What is on the way

void CartObject::OnContactBegin(Contact& contact) {
    if (!_myCart || !contact.other) return;
    auto& thing = contact.other->Object();
    if (thing.Tag() == "Obstacle") {
        PlaySound(RandomItem(_crashSounds));
        // Who only rolls on while a question is up is not to run afterwards.
        if (_canSteer) Animate("Crash");
        _rigidbody->SetVelocity(Vec3(0));
    }
    // It stops the trolley once.
    thing.SetTag("Untagged");
}

void CartObject::OnTriggerBegin(Contact& contact) {
    if (!_myCart || !contact.other) return;
    auto& thing = contact.other->Object();
    if (thing.Tag() == "Collectable") {
        PlaySound(_collectSound);
        _collectablesController->Collect(*thing.Find<CollectableObject>());
    } else if (thing.Tag() == "Boost") {
        Ride(thing);
    } else if (thing.Tag() == "Finish") {
        if (CanFinish && !finished) CrossFinish();
    } else if (thing.Name().starts_with("WetFloorSign") && _canSteer && !_hasSlipped) {
        Slip();
    }
}

void CartObject::Ride(SceneObject& pad) {
    // While a question is up it would drive away with nobody at the handle.
    if (!_canSteer) return;
    Animate("Ride");
    PlaySound(_boostSound);
    // Set, not added to the force that is there, so with the default values a second pad doesn't
    // take it beyond -525. It lasts until the next SetForce.
    SetForce(_force + _boost);
    pad.Find<Common::HarvestableObject>()->Harvest();
}

void CartObject::Slip() {
    PlaySound(_slipSound);
    if (_splash) _splash->Play();
    Animate("Slip");
    // In radians a second: nearly always as fast as it can, which is once round.
    _rigidbody->SetSpin({0, glm::degrees(float(Random::Int(-500, 500))), 0});
    _rigidbody->SetVelocity(Vec3(0));
    // Keeps the spin from fading; EndSlip puts the damping back a second later.
    _rigidbody->spinDamping = 0;
    _isSlipping = _hasSlipped = true;
    _timer.AddEvent(1, {this, &CartObject::EndSlip});
    // Counted from the start of the slip, so after EndSlip there are 1.5 seconds of steering
    // before a sign can make it slip again.
    _timer.AddEvent(SURE_FOOTED, {this, [this] { _hasSlipped = false; }});
}

void CartObject::EndSlip() {
    _rigidbody->spinDamping = _baseAngularDrag;
    _isSlipping = false;
}

void CartObject::CrossFinish() {
    _canSteer = false;
    HoldHandle(false);
    Animate("Cheer");
    SetForce(Vec3(0));
    SetTorque(0);
    _zeVuroGame->CrossFinishLine();
    finished = true;
    // The checkout opens at 20, so whoever crosses at once gets no badge; it takes five more items
    // first.
    if (World::Now().ActiveScene().Name() == "zevuro-scene" && _collectablesController->TotalCollected() >= ITEMS_TO_GET_A_BADGE)
        MessageBroker::Instance().PublishMessage(Message("25 Items in Ze Vuro"));
}

// For the others

Network::Values CartObject::WriteStream() {
    // An empty message doesn't have three values, so ReadStream drops it.
    if (!_animator) return {};
    return {_animator->StateOf(), _animator->speed, _flagText->GetText()};
}

void CartObject::ReadStream(const Network::Values& values, double) {
    if (!_animator || values.size() != 3) return;
    auto state = values[0].As<int>();
    auto speed = values[1].As<float>();
    auto flag = values[2].As<std::string>();
    // All three are checked before any is used: one bad value drops the whole message, and
    // animation and flag stay as they were.
    if (!state || !speed || !flag || !CollectablesController::MayFlagSay(*flag)) return Log::Warning("A trolley sent something that it can't do");
    // Playing it again would begin it anew.
    if (_animator->StateOf() != *state) _animator->Play(*state);
    _animator->speed = *speed;
    SetFlagText(*flag);
}

REGISTER_TYPE(CartObject)

}
