#pragma once
#include "engine/camera/Camera.h"
#include "engine/drawing/Drawing.h"

namespace Common::Components {
using namespace Engine;

/// Changes how the app draws for as long as its scene lasts. Only the first one of the open scenes may change what
/// holds for all; each may change its own camera.
class RenderPipelineOverrider : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void OverrideSettings();
    void SwitchRenderer();
    std::string Title() const;

    /// How far from what the camera looks at things throw sharp shadows, in metres.
    bool overrideShadowMaxDistance = false;
    float shadowMaxDistance = 20;
    bool overrideRequiresDepthTexture = false;
    bool requiresDepthTexture = true;
    bool overrideAdditionalLightsPerObjectLimit = false;
    int additionalLightsPerObjectLimit = 2;
    /// Whether the main camera draws in another of its ways.
    bool useDecalRenderer = false;
    int decalRendererIndex = 1;

    /// As they were; none when they are not this one's.
    std::optional<Drawing::Settings> _originalSettings;
    Ref<Camera> _cameraData;
    int _originalCameraRendererIndex = 0;
    DESCRIBE(RenderPipelineOverrider, (Component), overrideShadowMaxDistance, shadowMaxDistance,
             overrideRequiresDepthTexture, requiresDepthTexture, overrideAdditionalLightsPerObjectLimit,
             additionalLightsPerObjectLimit, useDecalRenderer, decalRendererIndex)
};

}
