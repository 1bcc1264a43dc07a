#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Diagnostics {
using namespace Engine;

/// Writes into the log how the particles below its object are drawn.
class ParticleShaderDiagnostics : public Component {
public:
    void LogAll(const std::string& trigger);
    void LogFromContextMenu() { LogAll("ContextMenu"); }

    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    bool _logOnEnable = true, _logOnStart = false, _includeInactiveChildren = true, _logEveryFrame = false;
    /// In real time; none from 0 downwards.
    float _logIntervalSeconds = 2;
    double _nextLogTime = 0;
    DESCRIBE(ParticleShaderDiagnostics, (Component), _logOnEnable, _logOnStart, _includeInactiveChildren,
             _logEveryFrame, _logIntervalSeconds, LogAll, LogFromContextMenu)
};

}
