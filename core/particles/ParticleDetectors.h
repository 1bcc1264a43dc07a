#pragma once
#include "engine/drawing/ParticleSystem.h"
#include "engine/ui/Overlay.h"

/// Tell content what the particles of the system beside them do, so that effects can start sounds and more.
namespace Common::Components::Particles {
using namespace Engine;

/// Hears when a particle hits something.
class ParticleCollisionDetector : public Component, public IParticleEvents {
public:
    void OnParticleCollision(SceneObject&) override { onParticleCollision(); }

private:
    Event<> onParticleCollision;
    DESCRIBE(ParticleCollisionDetector, (Component), onParticleCollision)
};

/// Hears what particles do with the system's volumes. Any report raises all events that are enabled. While it is on,
/// switches in the corner of the screen enable them.
class ParticleTriggerDetector : public Component, public IParticleEvents, public IOverlayPainter {
public:
    void OnStarted() override;
    void OnFrame() override;
    void OnParticleTrigger() override;
    void OnPaintOverlay(Overlay& overlay) override;

private:
    Event<> onParticleTriggerEnter, onParticleTriggerExit, onParticleTriggerInside, onParticleTriggerOutside;
    Ref<ParticleSystem> ps;
    bool enterEventsEnabled = false, exitEventsEnabled = false, insideEventsEnabled = false, outsideEventsEnabled = false;
    DESCRIBE(ParticleTriggerDetector, (Component), onParticleTriggerEnter, onParticleTriggerExit,
             onParticleTriggerInside, onParticleTriggerOutside, enterEventsEnabled, exitEventsEnabled,
             insideEventsEnabled, outsideEventsEnabled)
};

}
