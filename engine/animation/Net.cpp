/*
 * Simulates a net as rows of knots, and draws a flat strip for each cord between them. Hang lays
 * the knots out at rest; each late frame then swings them in steps of about a sixtieth of a
 * second, pushes them out of colliders and pulls in cords that are too long. A knot's speed is not
 * stored: it is the difference between its last two places, so whatever shifts a knot also gives
 * it speed.
 */
#include "engine/animation/Net.h"

#include "engine/drawing/Ribbon.h"
#include "engine/drawing/SceneView.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(Net)

Vec3 Net::Rest(int row, int at) const {
    // Odd rows are turned by half a mesh, which makes the meshes diamonds.
    float part = float(row) / float(_rows), round = (float(at) + (row % 2 ? 0.5f : 0)) / float(_around) * 2 * glm::pi<float>();
    // It draws in quickly below the hoop and hangs down straight from there.
    float wide = glm::mix(radius, foot, 1 - (1 - part) * (1 - part));
    return Object().PointToWorld({std::cos(round) * wide, -height * part, std::sin(round) * wide});
}

template <class Use>
void Net::ForCords(Use use) const {
    // Each knot has two cords down, to the left and right. The index may come out as -1 or
    // _around, which At wraps round the hoop.
    for (int row = 0; row < _rows; ++row)
        for (int at = 0; at < _around; ++at)
            // The knots of every other row hang between those above.
            for (int side : {row % 2 ? 0 : -1, row % 2 ? 1 : 0}) use(row, at, row + 1, at + side);
}

void Net::OnEnabled() {
    Renderer::OnEnabled();
    Hang();
}

void Net::Hang() {
    // The counts are kept apart from the public fields: changing those must not upset the indexing
    // of _knots before the next Hang.
    _around = std::max(around, 3), _rows = std::max(rows, 1);
    _knots.resize(std::size_t(_around * (_rows + 1)));
    for (int row = 0; row <= _rows; ++row)
        for (int at = 0; at < _around; ++at) At(row, at).place = At(row, at).before = Rest(row, at);
}

void Net::OnLateFrame() {
    if (Time::Step() <= 0) return;
    // Put somewhere else, it does not fly there.
    if (glm::distance(At(0, 0).place, Rest(0, 0)) > 5 * height * Object().WorldScale().y) Hang();
    // A frame of 1/30 second gives 2 rounds. More than 6 are not made up for, so a long frame
    // slows the net instead of costing ever more.
    for (int rounds = glm::clamp(int(std::lround(Time::Step() * 60)), 1, 6); rounds-- > 0;) Swing();
}

void Net::Swing() {
    // The top row is tied to the hoop and goes first, so that the cords below are measured from
    // where it is now.
    for (int at = 0; at < _around; ++at) At(0, at).place = Rest(0, at);
    for (int row = 1; row <= _rows; ++row)
        for (int at = 0; at < _around; ++at) {
            auto& [place, before] = At(row, at);
            Vec3 next = place + (place - before) * (1 - drag) + (Rest(row, at) - place) * stiffness;
            // Stored before the colliders push, so that a push turns into speed in the next round.
            before = place;
            for (auto& collider : colliders)
                if (collider && collider->IsLive()) next = collider->PushOut(next, width / 2);
            place = next;
        }
    // Cords don't stretch: a knot that is pushed aside takes its neighbours along.
    ForCords([&](int row, int at, int below, int other) {
        auto &upper = At(row, at).place, &lower = At(below, other).place;
        float longest = glm::distance(Rest(row, at), Rest(below, other)) * 1.1f, now = glm::distance(upper, lower);
        if (now <= longest) return;
        // The part beyond 1.1 times the resting length: at twice that limit, half the cord. The
        // top row can't give way, so there the lower knot takes it all; elsewhere both take half.
        Vec3 over = (upper - lower) * (1 - longest / now);
        if (row == 0) lower += over;
        else upper -= over * 0.5f, lower += over * 0.5f;
    });
}

Bounds Net::WorldBounds() const {
    std::vector<Vec3> places;
    for (auto& knot : _knots) places.push_back(knot.place);
    auto box = Bounds::Around(places);
    // Cords reach half their width beyond the knots on either side.
    return {box.centre, box.size + width};
}

void Net::Show(SceneView& view, const Bounds& box) const {
    std::vector<PictureVertex> corners;
    auto tint = Pack(colour);
    ForCords([&](int row, int at, int below, int other) {
        // Half a width is added at both ends, so that cords overlap at the knots and leave no
        // gaps.
        Vec3 from = At(row, at).place, to = At(below, other).place, way = Normalise(to - from) * (width / 2);
        // At right angles to the cord and to the line of sight, which turns the strip's face to
        // the viewer.
        Vec3 side = Normalise(glm::cross(way, view.eye - from)) * (width / 2);
        from -= way, to += way;
        corners.push_back({from - side, {0.5f, 0}, tint});
        corners.push_back({to - side, {0.5f, 0}, tint});
        corners.push_back({to + side, {0.5f, 1}, tint});
        corners.push_back({from + side, {0.5f, 1}, tint});
    });
    view.AddPicture(*this, *Ribbon::Disc().texture, corners, view.Away(box.centre));
}

}
