/*
 * Overwrites chosen drawing settings and the main camera's renderer index, and writes the old
 * values back on destruction. The settings are shared, so a process-wide owner admits one
 * component at a time: it is taken in OnCreated and given up in OnDestroyed. The camera is
 * switched later, in OnStarted, and needs no ownership.
 */
#include "core/scenes/RenderPipelineOverrider.h"

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"

namespace Common::Components {

namespace {

// Empty while nobody overrides the shared settings; the next component to ask may then take them.
ProcessWide<Ref<RenderPipelineOverrider>> pipelineOverrideOwner;

}

std::string RenderPipelineOverrider::Title() const {
    auto* scene = Object().HomeScene();
    return Object().Name() + " in " + (scene ? scene->Name() : "no scene");
}

void RenderPipelineOverrider::OnCreated() {
    if (overrideShadowMaxDistance || overrideRequiresDepthTexture || overrideAdditionalLightsPerObjectLimit)
        OverrideSettings();
}

/// By now the scene's cameras are live.
void RenderPipelineOverrider::OnStarted() {
    if (useDecalRenderer) SwitchRenderer();
}

void RenderPipelineOverrider::OverrideSettings() {
    auto& owner = *pipelineOverrideOwner;
    if (owner)
        return Log::Warning("[RenderPipelineOverrider] " + owner->Title() + " has already changed how things are drawn; " +
                            Title() + " changes nothing");
    owner = this;
    auto& settings = Drawing::CurrentSettings();
    // Copied before the first change. That it holds a value also tells OnDestroyed that this
    // component is the owner.
    _originalSettings = settings;
    // A negative distance counts as none: -5 becomes 0.
    if (overrideShadowMaxDistance) settings.shadowDistance = std::max(shadowMaxDistance, 0.0f);
    if (overrideRequiresDepthTexture) settings.depthTexture = requiresDepthTexture;
    if (overrideAdditionalLightsPerObjectLimit) settings.lightsPerObject = std::max(additionalLightsPerObjectLimit, 0);
}

void RenderPipelineOverrider::SwitchRenderer() {
    _cameraData = Camera::Main();
    if (!_cameraData) return Log::Warning("[RenderPipelineOverrider] There is no main camera for " + Title());
    // The exchange stores the old index and sets the new one in a single step.
    _originalCameraRendererIndex = std::exchange(_cameraData->renderer, decalRendererIndex);
}

void RenderPipelineOverrider::OnDestroyed() {
    if (_originalSettings) {
        auto& settings = Drawing::CurrentSettings();
        // Only the overridden fields go back, so what others changed in the remaining settings
        // meanwhile stays.
        if (overrideShadowMaxDistance) settings.shadowDistance = _originalSettings->shadowDistance;
        if (overrideRequiresDepthTexture) settings.depthTexture = _originalSettings->depthTexture;
        if (overrideAdditionalLightsPerObjectLimit) settings.lightsPerObject = _originalSettings->lightsPerObject;
        *pipelineOverrideOwner = nullptr;
    }
    // Set only by SwitchRenderer, so a component that never switched leaves the camera alone.
    if (_cameraData) _cameraData->renderer = _originalCameraRendererIndex;
}

REGISTER_TYPE(RenderPipelineOverrider)

}
