/*
 * Builds one text about the particle systems below an object, with their materials and shaders,
 * and writes it as a single log entry. LogAll does the work; the component's callbacks just decide
 * when to call it and pass a word that names the occasion. Missing materials and shaders are
 * written out as such, so that they can be found in the log.
 */
#include "online/staff/ParticleShaderDiagnostics.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/object/Path.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"

namespace Kelvex::Diagnostics {

namespace {

const char* Word(bool value) { return value ? "True" : "False"; }

std::string Describe(int number, const AssetRef<Material>& material) {
    if (!material) return Format("      material[{0}]: null\n", {number});
    // A material may lack a shader, which is then written as "null", not supported, with the id 0.
    auto* shader = material->shader.get();
    return Format("      material[{0}]: '{1}' renderQueue={2}\n", {number, material->name, material->Queue()}) +
           Format("        shader: '{0}' supported={1} instanceId={2}\n",
                  {shader ? shader->name : "null", Word(shader && shader->IsSupported()), shader ? shader->Id() : 0}) +
           "        keywords: (none)\n";
}

std::string Describe(int number, const ParticleSystem& particles) {
    auto& object = particles.Object();
    auto text = Format("  [{0}] path={1} layer={2} enabled={3}\n", {number, PathOf(object), object.Layer(), Word(particles.IsOn())});
    for (int i = 0; i < int(particles.materials.size()); ++i) text += Describe(i, particles.materials[std::size_t(i)]);
    // Whatever the branch, the text ends in a line break, which LogAll counts on.
    return particles.materials.empty() ? text + "      materials: (none)\n" : text;
}

}

void ParticleShaderDiagnostics::LogAll(const std::string& trigger) {
    auto all = Object().FindAllBelow<ParticleSystem>(_includeInactiveChildren ? Also::Inactive : Also::ActiveOnly);
    auto scene = Scenes::ActiveName();
    // Finding nothing is worth a warning, and returning here means that the loop below has at
    // least one system to describe.
    if (all.empty())
        return Log::Warning(Format("[ParticleShaderDiagnostics] ({0}) scene='{1}': there are no particles below '{2}'",
                                   {trigger, scene, Object().Name()}));
    auto text = Format("[ParticleShaderDiagnostics] ({0}) scene='{1}' root='{2}' renderers={3}\n",
                       {trigger, scene, Object().Name(), int(all.size())});
    for (int i = 0; i < int(all.size()); ++i) text += Describe(i, *all[std::size_t(i)]);
    // Takes off the last line break, so that the entry doesn't end in an empty line.
    text.pop_back();
    Log::Info(text);
}

void ParticleShaderDiagnostics::OnEnabled() {
    if (_logOnEnable) LogAll("OnEnable");
}
void ParticleShaderDiagnostics::OnStarted() {
    if (_logOnStart) LogAll("Start");
}

void ParticleShaderDiagnostics::OnFrame() {
    // Logging at every frame takes the place of the interval, so a frame isn't logged twice.
    if (_logEveryFrame) return LogAll("Update");
    // `_nextLogTime` begins at 0, so with an interval set the first frame already logs, even right
    // after the entry from OnEnabled.
    if (_logIntervalSeconds <= 0 || Time::RealSeconds() < _nextLogTime) return;
    // Counted from now and not from the time that was due: if 10 was due and the frame comes at
    // 13.5, an interval of 2 gives 15.5. A long pause thus brings one entry and no burst.
    _nextLogTime = Time::RealSeconds() + _logIntervalSeconds;
    LogAll("Interval");
}

REGISTER_TYPE(ParticleShaderDiagnostics)

}
