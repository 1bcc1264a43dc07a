#pragma once
#include <random>

#include "engine/drawing/Renderer.h"

namespace Engine {

/// Implemented by components that mind what happens to the particles of a system on the same object.
class IParticleEvents {
public:
    virtual ~IParticleEvents() = default;
    /// A particle hit one of the system's obstacles.
    virtual void OnParticleCollision(SceneObject&) {}
    /// Particles did something with the system's volumes that it reports, once a frame.
    virtual void OnParticleTrigger() {}
};

/// What a system tells of particles and its volumes.
struct ParticleReports {
    bool on = false, entering = false, leaving = false, inside = false, outside = false;

    BOOST_DESCRIBE_CLASS(ParticleReports, (), (on, entering, leaving, inside, outside), (), ())
};

/// Many small pictures that fly: confetti, stars, dust. They leave the object along its upward axis.
///
///     ParticleSystem: {sprites: [emoji/star], burst: 20, rate: 0, speed: [2, 4], spread: 60, size: [.1, .2]}
///
/// Below a canvas, `FlatParticles` paints them and lengths are units of the interface.
class ParticleSystem : public Renderer {
public:
    /// One is picked for each particle; a small round dot without any.
    std::vector<AssetRef<Sprite>> sprites;
    std::vector<Colour> colours;
    /// How many begin at once, and how many a second while it plays. At a rate of 0 it ends, until there is another one.
    int burst = 0;
    float rate = 10;
    /// For how long it sends out particles; for ever when 0.
    float duration = 0;
    /// From the least to the most: seconds to live, units a second, size, degrees turned a second.
    Vec2 life{1, 1.5f}, speed{1, 2}, size{0.1f, 0.2f}, spin{0, 0};
    /// How far they leave the axis, in degrees; how far round the object they begin.
    float spread = 25, radius = 0;
    /// Downwards, in units a second².
    float gravity = 0;
    /// How much of its size is left at a particle's end.
    float endSize = 1;
    bool playsWhenEnabled = true;
    /// Whether particles go where the object goes.
    bool follows = false;
    /// Painted by the interface instead of seen by cameras.
    bool isFlat = false;

    /// Objects that particles bounce off, and volumes that they report: boxes of 1 x 1 x 1 in the object's
    /// space.
    std::vector<Ref<SceneObject>> obstacles, volumes;
    ParticleReports reports;

    void Play();
    /// Sends out no more; those on their way live on.
    void Stop() { _playing = _ranDry = false; }
    void Restart();
    bool IsPlaying() const { return _playing; }
    /// It plays, or particles are still on their way.
    bool IsAlive() const { return _playing || !_particles.empty(); }
    void Emit(int count);

    struct Particle {
        Vec3 place, velocity;
        float age, life, size, angle, spin;
        int sprite, colour;
        bool wasInside;
    };
    const std::vector<Particle>& Particles() const { return _particles; }
    /// The corners of one, with its colour and fading, in the space that `right` and `up` belong to.
    struct Face {
        const Sprite* sprite;
        std::array<Vec3, 4> corners;
        Colour colour;
    };
    Face FaceOf(const Particle& particle, Vec3 right, Vec3 up) const;

    Bounds WorldBounds() const override;
    void Show(SceneView& view, const Bounds& box) const override;
    void OnFrame() override;

    DESCRIBE(ParticleSystem, (Renderer), sprites, colours, burst, rate, duration, life, speed, size, spin,
             spread, radius, gravity, endSize, playsWhenEnabled, follows, obstacles, volumes, reports, Play,
             Stop, Restart, Emit)

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    float Between(Vec2 range);
    void Bounce(Particle& particle, float step);
    void Report();
    static bool IsInside(SceneObject& box, Vec3 place);

    std::vector<Particle> _particles;
    std::minstd_rand _dice{7};
    float _played = 0, _due = 0;
    bool _playing = false;
    /// It ended for want of a rate.
    bool _ranDry = false;
};

}
