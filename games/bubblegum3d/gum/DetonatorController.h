#pragma once
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "engine/maths/Curve.h"
#include "games/bubblegum3d/gum/GumDraggingController.h"

namespace Kelvex::Games::Bubblegum3D {

class Bubblegum3DGame;
class BubblegumAudioManager;
class CandyCollector;
class CandyObjectSplitter;
class HintController;

/// Something that goes down by a curve over the time that is left, and comes back.
class DippingObject : public Component {
public:
    void OnCreated() override { _initialPosition = Object().LocalPosition(); }
    void OnFrame() override;

protected:
    void Dip() { _progress = _duration; }
    virtual void OnDipped() {}

private:
    Curve _animationCurve;
    float _duration = 0.3f;

    float _progress = 0;
    Vec3 _initialPosition{0};
    DESCRIBE(DippingObject, (Component), _animationCurve, _duration)
};

/// The handle of the detonator.
class PlungerObject : public DippingObject {
public:
    void PlayPress() { Dip(); }
    DESCRIBE(PlungerObject, (DippingObject), PlayPress)
};

/// Points at the detonator for a while.
class ArrowObject : public DippingObject {
public:
    void PlayIndicate();
    void OnDipped() override { Object().SetActive(false); }
    DESCRIBE(ArrowObject, (DippingObject), PlayIndicate)
};

/// What a child presses to blow up its gum. It grows when it is needed and shrinks away.
class DetonatorObject : public Component, public IPointerClick {
public:
    Event<> Detonated;

    void Show() { Play(_expand); }
    void Hide() { Play(_shrink); }
    void PlayIndicate() { _arrow->PlayIndicate(); }
    bool IsPlayingAnimation() const { return _progress < _duration; }

    void OnCreated() override { _progress = _duration; }
    void OnFrame() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    void Play(const Curve& curve);

    Ref<PlungerObject> _plunger;
    Ref<ArrowObject> _arrow;
    /// Its size over the time, both from 0 to 1.
    Curve _shrink{{{0, 1}, {1, 0}}}, _expand{{{0, 0}, {1, 1}}};
    float _duration = 0.3f;

    float _progress = 0;
    Curve _animationToPlay;
    DESCRIBE(DetonatorObject, (Component), _plunger, _arrow, _shrink, _expand, _duration)
};

/// Shows the detonator while there is gum to blow up, and sets off all that follows from pressing it.
class DetonatorController : public Component {
public:
    void ShowDetonator();
    void HideDetonator();
    /// A question was answered.
    void HandlePlayTimeStart();
    /// A gum sticks to the tower.
    void HandlePositionedSuccessfully();
    void HandleDetonated();

    void OnCreated() override { _detonatorObject->Detonated.Add({this, &DetonatorController::HandleDetonated}); }

private:
    Ref<Bubblegum3DGame> _game;
    Ref<CandyCollector> _candyCollector;
    Ref<CandyObjectSplitter> _candyObjectSplitter;
    Ref<DetonatorObject> _detonatorObject;
    Ref<BubblegumAudioManager> _audioManager;
    Ref<GumDraggingController> _gumController;
    Ref<HintController> _hintController;

    bool _detonatorIsVisible = true, _gumIsPlaced = false;
    DESCRIBE(DetonatorController, (Component), _game, _candyCollector, _candyObjectSplitter, _detonatorObject, _audioManager, _gumController, _hintController)
};

}
