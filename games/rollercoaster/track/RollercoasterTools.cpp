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
    _tangents = TangentsOf(_path);
    GetListOfIndicies();
    DollyPosition(Speeds(pace, entrySpeed, exitSpeed));
}

void RollercoasterTools::Place(const IRollercoaster& section, bool rotate, float height) {
    float side = rotate ? 1.0f : -1.0f;
    auto turned = [side](Vec3 v) { return Vec3(side * v.z, v.y, -side * v.x); };
    Vec3 move(-SideLength / 2, height, -CornerRadius - SideLength / 2);
    for (Vec3 point : section.GetPath()) _path.push_back(turned(point + move));
    for (auto& basis : section.GetBases()) _bases.push_back({turned(basis[0]), turned(basis[1])});
}

void RollercoasterTools::GetListOfIndicies() {
    int last = int(_path.size()) - 1;
    _indices = {0};
    for (int from = 1; _indices.back() != last; from = _indices.back()) _indices.push_back(NextIndex(from));
}

int RollercoasterTools::NextIndex(int from) const {
    auto steepness = [](Vec3 t) { return glm::degrees(std::acos(glm::clamp(t.y, -1.0f, 1.0f))); };
    auto heading = [](Vec3 t) { return glm::degrees(std::atan(t.z / t.x)); };
    int last = int(_path.size()) - 1;
    Vec3 start = _tangents[std::size_t(from)];
    float length = 0;
    for (int k = from + 1; k < last; ++k) {
        auto at = std::size_t(k);
        length += glm::length(_path[at] - _path[at - 1]);
        Vec3 now = _tangents[at], way = now - start;
        bool turns = glm::dot(way, way) >= 1e-10f && (std::abs(heading(now) - heading(start)) > MaxHSteepness ||
                                                      2 * std::abs(steepness(now) - steepness(start)) > MaxVSteepness);
        if (length > MaxSectionLength || turns || Angle(_bases[at][0], _bases[std::size_t(from)][0]) > MaxTwist) return k + 1;
    }
    return last;
}

std::vector<float> RollercoasterTools::Speeds(Pace pace, float entrySpeed, float exitSpeed) const {
    std::vector<float> speeds(_path.size(), entrySpeed);
    if (pace == Pace::Steady) return speeds;
    if (pace == Pace::Gathering) {
        for (std::size_t i = 0; i < speeds.size(); ++i)
            speeds[i] = glm::mix(entrySpeed, exitSpeed, float(i) / float(speeds.size()));
        return speeds;
    }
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
        if (time < next) continue;
        next += DOLLY_DELAY_TIME;
        _dollyPos.push_back((_path[k] + _path[k + 1]) * 0.5f);
        _dollyBases.push_back({(_bases[k][0] + _bases[k + 1][0]) * 0.5f, (_bases[k][1] + _bases[k + 1][1]) * 0.5f,
                               (_tangents[k] + _tangents[k + 1]) * 0.5f});
    }
}

std::vector<Square> RollercoasterTools::GetSquares() const {
    std::vector<Square> squares;
    auto add = [&](int index) {
        Vec3 at = _path[std::size_t(index)];
        auto& basis = _bases[std::size_t(index)];
        Vec3 side = basis[0] * 2.0f, up = basis[1] / 8.0f;
        squares.emplace_back(at - side - up, at + side - up, at - side + up, at + side + up, basis);
    };
    for (std::size_t i = 0; i < _indices.size(); i += 4) add(_indices[i]);
    add(_indices.back());
    return squares;
}

}
