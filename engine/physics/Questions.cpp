/*
 * Answers questions about solid or flat colliders by passing them to the simulation of that kind.
 * Rays and sweeps go to its space through Ask, which first brings it in step with the objects;
 * overlaps go through FindIn, which does the same. Hits of rays and sweeps gather in a local list
 * before they reach the caller.
 */
#include "engine/physics/Questions.h"

#include "engine/physics/Simulation.h"

namespace Engine {

namespace {

// Gives along the wanted length: (0, 3, 4) with length 10 becomes (0, 6, 8). A zero vector stays
// zero instead of being divided by 0.
Vec3 Way(Vec3 along, float length) {
    float size = glm::length(along);
    return size > 0 ? along * (length / size) : Vec3(0);
}

int TakeAll(std::vector<Hit>& hits, std::span<Hit> found) {
    auto count = std::min(hits.size(), found.size());
    std::move(hits.begin(), hits.begin() + std::ptrdiff_t(count), found.begin());
    return int(count);
}

}

SceneObject& Hit::Object() const { return collider->Object(); }

// Keeps one hit for each collider, or a single one with nearestOnly; a nearer hit replaces the
// known one. With nearestOnly, hits at 5, 3 and 4 leave the one at 3.
void AddHit(std::vector<Hit>& hits, Hit hit, bool nearestOnly) {
    auto known = std::find_if(hits.begin(), hits.end(),
                              [&](auto& h) { return nearestOnly || h.collider == hit.collider; });
    if (known == hits.end())
        hits.push_back(std::move(hit));
    else if (hit.distance < known->distance)
        *known = std::move(hit);
}

template <bool flat>
std::optional<Hit> Questions<flat>::Ray(Vec3 from, Vec3 along, float length, const Among& among) {
    Hit first;
    return RayAll(from, along, length, {&first, 1}, among) ? std::optional(first) : std::nullopt;
}

template <bool flat>
int Questions<flat>::RayAll(Vec3 from, Vec3 along, float length, std::span<Hit> found, const Among& among) {
    if (!among.layers.bits || found.empty()) return 0;
    std::vector<Hit> hits;
    // A buffer for one hit needs only the nearest, which is how Ray gets its answer.
    Simulation::Of(flat).Ask().Ray(from, Way(along, length), among, found.size() == 1, hits);
    std::stable_sort(hits.begin(), hits.end(), [](auto& a, auto& b) { return a.distance < b.distance; });
    return TakeAll(hits, found);
}

template <bool flat>
std::optional<Hit> Questions<flat>::Ball(Vec3 from, float radius, Vec3 along, float length,
                                         const Among& among) {
    if (!among.layers.bits) return {};
    std::vector<Hit> hits;
    Simulation::Of(flat).Ask().Sweep({.form = Piece::Ball, .radius = radius}, {from}, Way(along, length),
                                     among, true, hits);
    return hits.empty() ? std::nullopt : std::optional(hits[0]);
}

template <bool flat>
int Questions<flat>::InBall(Vec3 centre, float radius, std::span<Hit> found, const Among& among) {
    Piece ball{.form = Piece::Ball, .radius = radius};
    return Simulation::Of(flat).FindIn({&ball, 1}, {centre}, found, among);
}

template <bool flat>
int Questions<flat>::InBox(Vec3 centre, Vec3 size, Quat turn, std::span<Hit> found, const Among& among) {
    Piece box{.form = Piece::Box, .half = size * 0.5f};
    return Simulation::Of(flat).FindIn({&box, 1}, {centre, turn}, found, among);
}

// The members are defined in this source file, so both kinds must be instantiated here for other
// files to link.
template class Questions<false>;
template class Questions<true>;

}
