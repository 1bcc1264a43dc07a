/*
 * Gives the sections their common tools: tangents from points, the shared corner, and frames from
 * a tangent and a lean.
 */
#include "games/rollercoaster/track/Section.h"

#include "engine/maths/Vectors.h"
#include "games/rollercoaster/track/RcParams.h"

namespace Kelvex::Games::RollerCoaster {

std::vector<Vec3> TangentsOf(const std::vector<Vec3>& path) {
    std::vector<Vec3> tangents(path.size(), Vec3(0));
    for (std::size_t i = 0; i + 1 < path.size(); ++i) tangents[i] = Normalise(path[i + 1] - path[i]);
    // A single point keeps a zero tangent, and an empty path gives an empty list.
    if (path.size() > 1) tangents.back() = tangents[path.size() - 2];
    return tangents;
}

void Section::PutCorner(float height, bool likeLink) {
    using namespace RcParams;
    // Stops just before (70, 10), where the next piece begins.
    for (int i = 0; i < CornerSections; ++i)
        Put(CornerSection(i), height, likeLink ? LinkRotation(i, CornerSections) : CornerRotation(i));
}

void Section::LeanFrames(std::size_t from) {
    auto tangents = TangentsOf(_path);
    // Expects as many frames as `from` to be there already.
    for (std::size_t i = from; i < _path.size(); ++i) _bases.push_back(Leaning(tangents[i], _rolls[i]));
}

Frame Section::Leaning(Vec3 tangent, float roll) {
    // A positive roll leans towards the inside of the corner.
    Vec3 up = glm::angleAxis(glm::radians(roll), tangent) * Vec3(0, 1, 0);
    return {Normalise(glm::cross(up, tangent)), Normalise(up)};
}

Frame Section::Level(Vec3 tangent) {
    // Needs a track that is not vertical, where this product would vanish.
    Vec3 left = Normalise(glm::cross(tangent, Vec3(0, 1, 0)));
    return {-left, glm::cross(left, tangent)};
}

}
