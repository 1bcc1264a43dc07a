/*
 * Simulates small flying pictures and hands each to a view as a quad that faces the camera.
 * OnFrame ages, moves and bounces the particles, drops the expired ones, lets Emit add what the
 * rate has made due, and ends with Report. Show draws the same list through FaceOf. Places and
 * velocities are in the object's space when follows is set and in world space otherwise, so they
 * are converted before they are compared or drawn.
 */
#include "engine/drawing/ParticleSystem.h"

#include "engine/drawing/Ribbon.h"
#include "engine/drawing/SceneView.h"
#include "engine/object/Guard.h"
#include "engine/object/Search.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(ParticleReports)
REGISTER_TYPE(ParticleSystem)

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    if (playsWhenEnabled) Play();
}

void ParticleSystem::OnDisabled() {
    Renderer::OnDisabled();
    _particles.clear();
    Stop();
}

void ParticleSystem::Play() {
    if (_playing) return;
    _playing = true;
    _ranDry = false;
    _played = _due = 0;
    Emit(burst);
}

void ParticleSystem::Restart() {
    _particles.clear();
    // Play returns at once while _playing is set, so it is cleared for the burst to come again.
    _playing = false;
    Play();
}

float ParticleSystem::Between(Vec2 range) {
    return range.x + (range.y - range.x) * std::uniform_real_distribution<float>()(_dice);
}

void ParticleSystem::Emit(int count) {
    const Mat4& toWorld = Object().WorldMatrix();
    for (; count > 0; --count) {
        // The root spreads directions about evenly over the cone instead of crowding them at the
        // axis: with a spread of 25 degrees, a draw of 0.25 gives 12.5 degrees, not 6.25.
        float round = Between({0, 2 * glm::pi<float>()}),
              away = glm::radians(spread) * std::sqrt(Between({0, 1}));
        Vec3 side(std::cos(round), 0, std::sin(round));
        Particle p{side * radius * std::sqrt(Between({0, 1})),
                   (side * std::sin(away) + Vec3(0, std::cos(away), 0)) * Between(speed)};
        // FaceOf divides by life, so it must not be 0.
        p.life = std::max(Between(life), 0.01f);
        p.size = Between(size), p.spin = Between(spin), p.angle = spin == Vec2(0) ? 0 : Between({0, 360});
        p.sprite = sprites.empty() ? -1 : int(_dice() % sprites.size());
        p.colour = colours.empty() ? -1 : int(_dice() % colours.size());
        if (!follows) {
            p.place = Vec3(toWorld * Vec4(p.place, 1));
            p.velocity = Object().DirectionToWorld(p.velocity);
        }
        _particles.push_back(p);
    }
}

void ParticleSystem::OnFrame() {
    // A system that ended for want of a rate goes on once it gets one, without a new burst and
    // with _played where it stood.
    if (_ranDry && rate > 0) _playing = true, _ranDry = false;
    if (!IsAlive()) return;
    float step = Time::Step();
    for (auto& p : _particles) {
        p.age += step;
        p.velocity.y -= gravity * step;
        p.place += p.velocity * step;
        p.angle += p.spin * step;
        if (!obstacles.empty()) Bounce(p, step);
    }
    std::erase_if(_particles, [](auto& p) { return p.age >= p.life; });
    if (_playing) {
        _played += step;
        // Fractions of a particle are carried over: at a rate of 10 and steps of 0.016 s, _due
        // reaches 1.12 on the seventh frame, sends one and keeps 0.12.
        _due += rate * step;
        Emit(int(_due));
        _due -= std::floor(_due);
        _ranDry = rate <= 0 && (duration <= 0 || _played < duration);
        if (_ranDry || (duration > 0 && _played >= duration)) _playing = false;
    }
    if (reports.on) Report();
}

bool ParticleSystem::IsInside(SceneObject& box, Vec3 place) {
    return glm::all(glm::lessThan(glm::abs(box.PointToLocal(place)), Vec3(0.5f)));
}

void ParticleSystem::Bounce(Particle& p, float step) {
    auto place = [&] { return follows ? Object().PointToWorld(p.place) : p.place; };
    for (auto& obstacle : obstacles) {
        if (!obstacle || !obstacle->IsActiveInScene() || !IsInside(*obstacle, place())) continue;
        // Takes back this frame's move, then turns the particle round at half its speed: (0, -4,
        // 0) becomes (0, 2, 0).
        p.place -= p.velocity * step;
        p.velocity *= -0.5f;
        for (auto& listener : Object().FindAll<IParticleEvents>())
            Guard("particle collision", this, [&] { listener->OnParticleCollision(*obstacle); });
        return;
    }
}

void ParticleSystem::Report() {
    bool told = false;
    for (auto& p : _particles) {
        Vec3 place = follows ? Object().PointToWorld(p.place) : p.place;
        bool inside = std::any_of(volumes.begin(), volumes.end(), [&](auto& volume) {
            return volume && volume->IsActiveInScene() && IsInside(*volume, place);
        });
        // Stored whatever is reported, so that entering and leaving compare with the previous
        // pass. New particles start as outside, so one that begins in a volume enters it.
        bool was = std::exchange(p.wasInside, inside);
        told |= (inside && ((reports.entering && !was) || reports.inside)) ||
                (!inside && ((reports.leaving && was) || reports.outside));
    }
    if (!told) return;
    for (auto& listener : Object().FindAll<IParticleEvents>())
        Guard("particle trigger", this, [&] { listener->OnParticleTrigger(); });
}

ParticleSystem::Face ParticleSystem::FaceOf(const Particle& p, Vec3 right, Vec3 up) const {
    auto* sprite = p.sprite < 0 ? nullptr : sprites[std::size_t(p.sprite) % sprites.size()].get();
    Face face{sprite && sprite->texture ? sprite : &Ribbon::Disc(), {}, {}};
    if (p.colour >= 0 && !colours.empty()) face.colour = colours[std::size_t(p.colour) % colours.size()];
    // At half its life, a size of 0.2 with an endSize of 0.5 gives 0.2 * 0.75 / 2 = 0.075. Alpha
    // stays whole for three quarters of the life, then falls: at t = 0.9 it is multiplied by 0.4.
    float t = p.age / p.life, half = p.size * glm::mix(1.0f, endSize, t) / 2;
    face.colour.a *= glm::clamp((1 - t) * 4, 0.0f, 1.0f);
    float turned = glm::radians(p.angle);
    Vec3 along = right * std::cos(turned) + up * std::sin(turned),
         across = up * std::cos(turned) - right * std::sin(turned);
    Vec2 shape = face.sprite->Size() / std::max(face.sprite->Size().x, face.sprite->Size().y);
    along *= half * shape.x, across *= half * shape.y;
    // Bottom left, bottom right, top right, top left: Show gives out texture coordinates by this
    // order.
    face.corners = {p.place - along - across, p.place + along - across, p.place + along + across,
                    p.place - along + across};
    return face;
}

void ParticleSystem::Show(SceneView& view, const Bounds& box) const {
    if (isFlat) return;
    auto& camera = view.camera.Object();
    Vec3 right = camera.Right(), up = camera.Up();
    Mat4 place = follows ? Object().WorldMatrix() : Mat4(1);
    // FaceOf works in the particles' space, so the camera's axes go there first; place then brings
    // the corners to the world.
    if (follows) right = Object().DirectionToLocal(right), up = Object().DirectionToLocal(up);
    float away = view.Away(box.centre);
    for (auto& particle : _particles) {
        auto face = FaceOf(particle, right, up);
        Rect part = face.sprite->Coordinates();
        std::array<PictureVertex, 4> corners;
        for (std::size_t i = 0; i < 4; ++i)
            corners[i] = {Vec3(place * Vec4(face.corners[i], 1)),
                          {i == 1 || i == 2 ? part.Right() : part.x, i >= 2 ? part.Top() : part.y},
                          Pack(face.colour)};
        view.AddPicture(*this, *face.sprite->texture, corners, away);
    }
}

Bounds ParticleSystem::WorldBounds() const {
    // Starts at the object, so a system without particles has a box of no size there.
    Vec3 low = Object().Position(), high = low;
    for (auto& p : _particles) {
        Vec3 place = follows ? Object().PointToWorld(p.place) : p.place;
        low = glm::min(low, place - p.size), high = glm::max(high, place + p.size);
    }
    return {(low + high) * 0.5f, high - low};
}

}
