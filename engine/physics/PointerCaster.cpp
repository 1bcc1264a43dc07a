/*
 * Finds the scene object that a pixel points at. FindUnderPointer takes the live cameras from the
 * last to the first, gathers hits from the running simulations in one list and picks the nearest
 * that counts. Solid simulations are asked with a ray; flat ones go through AddFlat, which lays a
 * ball into the plane of each depth in use. An exact hit that listens wins, then a listener a
 * little beside the pixel, then the exact hit itself.
 */
#include "engine/camera/Camera.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/Simulation.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

/// How far beside a flat thing one may press, in units of the interface: fingers are thicker than marbles.
constexpr float reach = 50;

// Walks up to the root, so a hook on a parent makes its children count too.
bool Listens(const SceneObject& object) {
    for (auto* at = &object; at; at = at->Parent().Get())
        if (at->Find<IPointerDown>() || at->Find<IPointerClick>() || at->Find<IPointerDrag>() ||
            at->Find<IPointerEnter>())
            return true;
    return false;
}

/// The flat things under a pixel, or within so many pixels of it, each met in its own plane.
void AddFlat(Simulation& simulation, const Camera& camera, Vec2 pixel, float within, std::vector<Hit>& hits) {
    // The second ray turns pixels into a radius in the world; with within 0 both rays agree and
    // the ball is a mere point.
    Ray ray = camera.RayThrough(pixel), beside = camera.RayThrough(pixel + Vec2(within, 0));
    std::set<float> planes;
    for (auto* collider : simulation.Colliders()) planes.insert(collider->Object().Position().z);
    for (float z : planes) {
        float distance = (z - ray.from.z) / ray.along.z;
        // Written this way round, the test also drops the NaN of 0 / 0, from a ray that lies in
        // the plane.
        if (!(distance >= 0)) continue;
        Vec3 at = ray.At(distance);
        Piece dot{.form = Piece::Ball,
                  .radius = glm::distance(at, beside.At((z - beside.from.z) / beside.along.z))};
        std::array<Hit, 16> met;
        // What was made later is drawn later.
        for (int i = simulation.FindIn({&dot, 1}, {at}, met, {.layers = camera.layers, .triggers = true});
             i-- > 0;) {
            auto& hit = met[std::size_t(i)];
            hit.distance = within > 0 ? glm::distance(Vec2(hit.point), Vec2(at)) : distance;
            // FindIn ignores z and returns things of other depths as well; each is kept only in
            // its own plane.
            if (hit.Object().Position().z == z) hits.push_back(std::move(hit));
        }
    }
}

}

SceneObject* FindUnderPointer(Vec2 pixel) {
    auto cameras = Camera::Live();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        auto& seen = **camera;
        if (seen.target || !seen.PixelRect().Contains(pixel)) continue;
        std::vector<Hit> hits;
        auto nearest = [&](auto counts) -> SceneObject* {
            // Stable, so that at equal distance the order from AddFlat holds, the thing made last
            // coming first.
            std::stable_sort(hits.begin(), hits.end(),
                             [](auto& a, auto& b) { return a.distance < b.distance; });
            auto found = std::find_if(hits.begin(), hits.end(), counts);
            return found == hits.end() ? nullptr : &found->Object();
        };
        for (auto* simulation : Simulation::Running()) {
            Ray ray = seen.RayThrough(pixel);
            if (simulation->IsFlat())
                AddFlat(*simulation, seen, pixel, 0, hits);
            else
                simulation->Ask().Ray(ray.from, ray.along * seen.farthest,
                                      {.layers = seen.layers, .triggers = true}, false, hits);
        }
        // Triggers are not seen: only those that wait for pointers are in the way.
        auto* exact = nearest([](auto& hit) { return !hit.collider->IsTrigger() || Listens(hit.Object()); });
        if (exact && Listens(*exact)) return exact;
        hits.clear();
        float pixels = reach * Canvas::PixelsAUnit();
        for (auto* simulation : Simulation::Running())
            if (simulation->IsFlat()) AddFlat(*simulation, seen, pixel, pixels, hits);
        if (auto* beside = nearest([](auto& hit) { return Listens(hit.Object()); })) return beside;
        // What doesn't listen still hides whatever the cameras further back show.
        if (exact) return exact;
    }
    return nullptr;
}

}
