/*
 * Passes a particle system's reports on as events that content can wire up. The switches painted
 * on the screen change the same flags that decide which events are raised, and each frame copies
 * these flags to the system, so a change takes hold while it runs.
 */
#include "core/particles/ParticleDetectors.h"

namespace Common::Components::Particles {

void ParticleTriggerDetector::OnStarted() {
    ps = Object().Find<ParticleSystem>();
    ps->reports.on = true;
}

void ParticleTriggerDetector::OnFrame() {
    // The whole set is replaced, so the present value of "on" has to be carried over.
    ps->reports = {ps->reports.on, enterEventsEnabled, exitEventsEnabled, insideEventsEnabled, outsideEventsEnabled};
}

// The report doesn't say what happened, so with "inside" and "outside" both enabled one report
// raises both.
void ParticleTriggerDetector::OnParticleTrigger() {
    if (enterEventsEnabled) onParticleTriggerEnter();
    if (exitEventsEnabled) onParticleTriggerExit();
    if (insideEventsEnabled) onParticleTriggerInside();
    if (outsideEventsEnabled) onParticleTriggerOutside();
}

void ParticleTriggerDetector::OnPaintOverlay(Overlay& overlay) {
    float top = 40;
    // Takes the flag by reference and stores what the switch returns; each row lies 40 below the
    // last.
    auto toggle = [&](bool& enabled, const char* label) {
        enabled = overlay.Toggle({25, top, 200, 30}, enabled, label);
        top += 40;
    };
    toggle(enterEventsEnabled, "Enter Callback");
    toggle(exitEventsEnabled, "Exit Callback");
    toggle(insideEventsEnabled, "Inside Callback");
    toggle(outsideEventsEnabled, "Outside Callback");
}

REGISTER_TYPE(ParticleCollisionDetector)
REGISTER_TYPE(ParticleTriggerDetector)

}
