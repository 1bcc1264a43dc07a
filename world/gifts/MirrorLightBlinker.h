#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Gifting {
using namespace Engine;

/// A row of bulbs beside a mirror. In a show the light runs up them, three times.
class MirrorLightBlinker : public Component {
public:
    static constexpr float INTERVAL = 0.1f;
    static constexpr int STEPS = 3, Bulbs = 9;

    void StartLightShow();
    void OnStarted() override;

private:
    Routine LightShow();
    template <class Lit>
    void Light(const Lit& isLit);

    /// At least nine.
    std::vector<Ref<Renderer>> lights;
    AssetRef<Material> litMaterial, unlitMaterial;
    RunningRoutine _show;
    DESCRIBE(MirrorLightBlinker, (Component), lights, litMaterial, unlitMaterial, StartLightShow)
};

}
