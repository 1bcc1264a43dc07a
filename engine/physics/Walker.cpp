#include "engine/physics/Walker.h"

#include "engine/maths/Vectors.h"
#include "engine/physics/Simulation.h"

namespace Engine {

namespace {
/// The hair's breadth that it keeps from everything.
constexpr float gap = 0.005f;
}

/// The capsule on its way.
struct Walker::Feet {
    const Walker& walker;
    Space& space;
    Piece piece;
    Pose at;
    Among among;

    explicit Feet(const Walker& w) : walker(w), space(Simulation::Of(false).Ask()), at(Pose::Of(w.Object())) {
        std::vector<Piece> pieces;
        w.AddPieces(pieces, true);
        piece = pieces.at(0);
        among = {.layers = ~0u, .except = &w.Object()};
    }

    /// Goes until something is in the way, and says what.
    std::optional<Hit> Go(Vec3 way) {
        float length = glm::length(way);
        if (length < 1e-6f) return {};
        Vec3 along = way / length;
        std::vector<Hit> hits;
        space.Sweep(piece, at, along * (length + gap), among, false, hits);
        std::erase_if(hits, [&](auto& hit) { return !MayMeet(walker, *hit.collider); });
        auto first = std::min_element(hits.begin(), hits.end(),
                                      [](auto& a, auto& b) { return a.distance < b.distance; });
        at.position += along * (first != hits.end() ? std::max(first->distance - gap, 0.0f) : length);
        return first != hits.end() ? std::optional(*first) : std::nullopt;
    }

    /// Level, along what it meets.
    void Slide(Vec3 way) {
        Vec3 wanted = way;
        for (int turn = 0; turn < 4 && glm::length(way) > 1e-5f; ++turn) {
            Vec3 before = at.position;
            auto hit = Go(way);
            if (!hit) return;
            way -= at.position - before;
            Vec3 wall = Normalise({hit->normal.x, 0, hit->normal.z});
            way -= wall * std::min(glm::dot(way, wall), 0.0f);
            // In a corner it stops, rather than tremble.
            if (glm::dot(way, wanted) <= 0) return;
        }
    }

    /// Out of what has come upon it.
    void GetFree() {
        for (int round = 0; round < 4; ++round) {
            std::vector<Hit> hits;
            space.Overlap(piece, at, among, hits);
            std::erase_if(hits, [&](auto& hit) { return !MayMeet(walker, *hit.collider); });
            if (hits.empty()) return;
            auto deepest = std::min_element(hits.begin(), hits.end(),
                                            [](auto& a, auto& b) { return a.distance < b.distance; });
            at.position += deepest->normal * (gap - deepest->distance);
        }
    }

    /// Whether one can stand there. On an edge the capsule leans outwards: what counts is the ground behind
    /// it.
    bool IsGround(const Hit& hit, Vec3 ahead) const {
        float least = std::cos(glm::radians(walker.steepest));
        if (hit.normal.y >= least) return true;
        Vec3 inwards = Normalise({-hit.normal.x, 0, -hit.normal.z}) * 0.01f;
        for (Vec3 beside : {inwards, Normalise(ahead) * 0.01f}) {
            std::vector<Hit> below;
            space.Ray(hit.point + beside + Vec3(0, 0.05f, 0), {0, -0.1f, 0}, among, true, below);
            if (!below.empty() && below[0].normal.y >= least) return true;
        }
        return false;
    }
};

Vec3 Walker::Walk(Vec3 way) {
    Feet feet(*this);
    Vec3 start = feet.at.position, level(way.x, 0, way.z);
    feet.GetFree();
    if (way.y > 0) feet.Go({0, way.y, 0});
    float fall = std::max(-way.y, 0.0f);

    // Up by a step, on, and down again: it climbs whatever is low enough.
    Vec3 before = feet.at.position;
    if (step > 0 && level != Vec3(0)) feet.Go({0, step, 0});
    float risen = feet.at.position.y - before.y;
    feet.Slide(level);
    auto ground = feet.Go({0, -(risen + fall), 0});
    _onGround = ground && feet.IsGround(*ground, level);
    if (ground && !_onGround && risen > 0) {
        // Too steep: it goes round it, or stays below.
        feet.at.position = before;
        feet.Slide(level);
        ground = feet.Go({0, -fall, 0});
        _onGround = ground && feet.IsGround(*ground, level);
    }
    Object().SetPosition(feet.at.position);
    return feet.at.position - start;
}

REGISTER_TYPE(Walker)

}
