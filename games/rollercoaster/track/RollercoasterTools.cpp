/*
 * Takes a section from its own space into the world and derives from it the places of the car and
 * the cross-sections of the rail. The constructor runs the steps in a fixed order, because each
 * reads what the earlier ones stored: points and frames, tangents, indices, and last the ride. The
 * getters for corners and squares work from those lists when called. A section needs at least one
 * point, or the search for cross-sections has nothing to end on.
 */
#include "games/rollercoaster/track/RollercoasterTools.h"

#include "engine/maths/Vectors.h"
#include "games/rollercoaster/track/RcParams.h"

namespace Kelvex::Games::RollerCoaster {

using namespace RcParams;

namespace {
/// Seconds between two places of the car, at least.
constexpr float DOLLY_DELAY_TIME = 0.001f;
constexpr float gravity = 9.81f;
}

RollercoasterTools::RollercoasterTools(const IRollercoaster& section, bool rotate, float height, Pace pace, float entrySpeed,
                                       float exitSpeed) {
    Place(section, rotate, height);
    Tangents = TangentsOf(_path);
    GetListOfIndicies();
    DollyPosition(Speeds(pace, entrySpeed, exitSpeed));
}

void RollercoasterTools::Place(const IRollercoaster& section, bool rotate, float height) {
    float side = rotate ? 1.0f : -1.0f;
    // A quarter turn about the vertical, one way or the other. It mirrors nothing, so left and
    // right in the frames stay true.
    auto turned = [side](Vec3 v) { return Vec3(side * v.z, v.y, -side * v.x); };
    // Brings the middle of the square to the origin before turning. With rotate an exit at (70, 0,
    // 70) lands at (30, height, -40); a link's quarter circle from there leads to (40, height,
    // -30), where the next section enters without rotate.
    Vec3 move(-SideLength / 2, height, -CornerRadius - SideLength / 2);
    for (Vec3 point : section.GetPath()) _path.push_back(turned(point + move));
    // Frames are directions, so they are turned but not moved.
    for (auto& basis : section.GetBases()) _bases.push_back({turned(basis[0]), turned(basis[1])});
}

void RollercoasterTools::GetListOfIndicies() {
    int last = int(_path.size()) - 1;
    Indices = {0};
    // The first step is measured from point 1. Each call returns a later index or the last one, so
    // this ends.
    for (int from = 1; Indices.back() != last; from = Indices.back()) Indices.push_back(NextIndex(from));
}

int RollercoasterTools::NextIndex(int from) const {
    // In degrees from straight up; clamped because rounding may push a component just past 1,
    // where acos gives no number.
    auto steepness = [](Vec3 t) { return glm::degrees(std::acos(glm::clamp(t.y, -1.0f, 1.0f))); };
    auto heading = [](Vec3 t) { return glm::degrees(std::atan(t.z / t.x)); };
    int last = int(_path.size()) - 1;
    Vec3 start = Tangents[std::size_t(from)];
    float length = 0;
    for (int k = from + 1; k < last; ++k) {
        auto at = std::size_t(k);
        length += glm::length(_path[at] - _path[at - 1]);
        Vec3 now = Tangents[at], way = now - start;
        // Nearly equal tangents skip the angles. The change in steepness counts double, so 1.5
        // degrees already suffice, against 3 for the heading.
        bool turns = glm::dot(way, way) >= 1e-10f && (std::abs(heading(now) - heading(start)) > MaxHSteepness ||
                                                      2 * std::abs(steepness(now) - steepness(start)) > MaxVSteepness);
        // Takes the point after the one that passed a limit. On a plain straight with a point
        // every 5 cm that is about every 2 m.
        if (length > MaxSectionLength || turns || Angle(_bases[at][0], _bases[std::size_t(from)][0]) > MaxTwist) return k + 1;
    }
    return last;
}

std::vector<float> RollercoasterTools::Speeds(Pace pace, float entrySpeed, float exitSpeed) const {
    std::vector<float> speeds(_path.size(), entrySpeed);
    if (pace == Pace::Steady) return speeds;
    if (pace == Pace::Gathering) {
        // Grows with the count of points and not with the distance, and stays just short of the
        // exit speed.
        for (std::size_t i = 0; i < speeds.size(); ++i)
            speeds[i] = glm::mix(entrySpeed, exitSpeed, float(i) / float(speeds.size()));
        return speeds;
    }
    // Energy for each kilogram. What is left over between entry and exit is taken off evenly along
    // the way, like friction: entering and leaving at 17 with a fall of 30 m loses 294. Without it
    // the car would gain speed from section to section.
    double energy = entrySpeed * entrySpeed / 2 + gravity * _path.front().y;
    double lost = energy - (exitSpeed * exitSpeed / 2 + gravity * _path.back().y), length = 0;
    for (std::size_t i = 1; i < _path.size(); ++i) length += glm::length(_path[i] - _path[i - 1]);
    for (std::size_t i = 1; i < _path.size(); ++i) {
        // It never stands quite still.
        speeds[i] = float(std::sqrt(std::max(0.01, 2 * energy - 2 * gravity * _path[i].y)));
        energy -= lost * glm::length(_path[i] - _path[i - 1]) / length;
    }
    return speeds;
}

void RollercoasterTools::DollyPosition(const std::vector<float>& speeds) {
    double time = 0, next = DOLLY_DELAY_TIME;
    for (std::size_t k = 1; k + 1 < _path.size(); ++k) {
        time += glm::length(_path[k] - _path[k - 1]) / speeds[k];
        // At most one place for each point. At 17 m/s a step of 5 cm takes 2.9 ms, so each such
        // point gives one; closer points are passed over until a further millisecond has gone by.
        if (time < next) continue;
        next += DOLLY_DELAY_TIME;
        // Halfway to the next point, which is why the loop stops one short. The three lists grow
        // together and share their index.
        DollyPos.push_back((_path[k] + _path[k + 1]) * 0.5f);
        DollyTangents.push_back((Tangents[k] + Tangents[k + 1]) * 0.5f);
        _dollyBases.push_back({(_bases[k][0] + _bases[k + 1][0]) * 0.5f, (_bases[k][1] + _bases[k + 1][1]) * 0.5f});
    }
}

std::vector<GamesFramework::Manager::CoordinateSystem> RollercoasterTools::GetLocalDollyBases() const {
    std::vector<GamesFramework::Manager::CoordinateSystem> bases;
    for (std::size_t i = 0; i < _dollyBases.size(); ++i) bases.push_back({_dollyBases[i][0], _dollyBases[i][1], DollyTangents[i]});
    return bases;
}

std::array<Vec3, 4> RollercoasterTools::GetSetOfCorners(Vec3 across, Vec3 up) {
    // With a frame of unit length the beam is 4 m wide and 0.25 m thick.
    Vec3 side = across * 2.0f, thick = up / 8.0f;
    return {-side - thick, side - thick, -side + thick, side + thick};
}

std::array<Vec3, 4> RollercoasterTools::GetTrackCorners(Vec3 point, const Frame& basis) {
    auto corners = GetSetOfCorners(basis[0], basis[1]);
    for (Vec3& corner : corners) corner += point;
    return corners;
}

std::vector<Vec3> RollercoasterTools::GetVector3List() const {
    std::vector<Vec3> list;
    // Four corners for each index, in order, so entry n starts at 4n; GetSquares counts on that.
    for (int index : Indices) {
        auto corners = GetTrackCorners(_path[std::size_t(index)], _bases[std::size_t(index)]);
        list.insert(list.end(), corners.begin(), corners.end());
    }
    return list;
}

std::vector<Square> RollercoasterTools::GetSquares() const {
    auto corners = GetVector3List();
    std::vector<Square> squares;
    auto add = [&](std::size_t entry) {
        auto* corner = &corners[4 * entry];
        squares.emplace_back(corner[0], corner[1], corner[2], corner[3], _bases[std::size_t(Indices[entry])]);
    };
    for (std::size_t entry = 0; entry < Indices.size(); entry += 4) add(entry);
    // Makes the rail reach the very end. Of 9 entries it takes 0, 4, 8 and 8 again; the box
    // between equal squares has no length and shows nothing.
    add(Indices.size() - 1);
    return squares;
}

}
