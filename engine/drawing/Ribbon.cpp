/*
 * Builds the faces and the bounds of ribbons from their points whenever they are asked for. `Show`
 * gets the points of a `Line` or `Trail` through the virtual `Points`, turns them into
 * four-cornered faces with `Dots` or `Strip`, and hands these to the view with one shared disc
 * picture. `Line` works its points out from its fields, while `Trail` keeps a timed list of places
 * that `OnLateFrame` feeds and thins.
 */
#include "engine/drawing/Ribbon.h"

#include "engine/base/ProcessWide.h"
#include "engine/drawing/SceneView.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(Ribbon)
REGISTER_TYPE(Line)
REGISTER_TYPE(Trail)

const Sprite& Ribbon::Disc() {
    static ProcessWide<std::unique_ptr<Sprite>> disc;
    if (!*disc) {
        constexpr int size = 32;
        Picture picture({size, size}, {1, 1, 1, 0});
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) {
                float away = glm::length(Vec2(x, y) - (size - 1) / 2.0f);
                // The middle is at 15.5, so pixels near it get an alpha of 1, those halfway along
                // a side about 16 - 15.5 = 0.5, and the corners, 21.9 away, get 0.
                picture.Set(x, y, {1, 1, 1, glm::clamp(size / 2.0f - away, 0.0f, 1.0f)});
            }
        *disc = std::make_unique<Sprite>(Texture::Make(std::move(picture)));
    }
    return **disc;
}

Bounds Ribbon::WorldBounds() const {
    std::vector<Vec3> places;
    for (auto& point : Points()) places.push_back(point.place);
    if (places.empty()) return {Object().Position(), Vec3(0)};
    auto box = Bounds::Around(places);
    // Grown by the full width of the wider end, which leaves half of it on each side.
    return {box.centre, box.size + std::max(width, endWidth.value_or(0))};
}

Colour Ribbon::ColourAt(float part) const { return Mix(colour, endColour.value_or(colour), part); }

void Ribbon::Show(SceneView& view, const Bounds& box) const {
    auto corners = dots > 0 ? Dots(view.eye) : Strip(view.eye);
    if (!corners.empty()) view.AddPicture(*this, *Disc().texture, corners, view.Away(box.centre));
}

std::vector<PictureVertex> Ribbon::Dots(Vec3 eye) const {
    std::vector<PictureVertex> faces;
    auto points = Points();
    float due = 0, gone = 0;
    for (std::size_t i = 1; i < points.size(); ++i) {
        Vec3 from = points[i - 1].place, way = points[i].place - from;
        float length = glm::length(way);
        // `due` runs over the whole ribbon, not over one stretch, so the spacing carries on round
        // corners. With dots 0.25 apart and two stretches of 0.6, the fourth dot is due at 0.75
        // and falls at t = 0.25 of the second. A stretch without length is skipped, as t would
        // divide by zero, and 4000 corners end it at 1000 dots.
        for (; due <= gone + length && length > 0 && faces.size() < 4000; due += dots) {
            float t = (due - gone) / length, part = glm::mix(points[i - 1].part, points[i].part, t);
            Vec3 at = from + way * t, out = Normalise(eye - at);
            Vec3 right = Normalise(glm::cross(Vec3(0, 1, 0), out)) * HalfWidthAt(part), up = glm::cross(out, right);
            for (Vec2 c : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
                faces.push_back({at + right * (c.x * 2 - 1) + up * (c.y * 2 - 1), c, Pack(ColourAt(part))});
        }
        gone += length;
    }
    return faces;
}

std::vector<PictureVertex> Ribbon::Strip(Vec3 eye) const {
    // Both edges at each point, and beyond both ends, where half a disc rounds it off.
    struct Rung {
        Vec3 place, side;
        float part, u;
    };
    std::vector<Rung> rungs;
    auto points = Points();
    for (std::size_t i = 0; i < points.size() && points.size() > 1; ++i) {
        auto& [place, part] = points[i];
        Vec3 way = Normalise(points[std::min(i + 1, points.size() - 1)].place - points[i ? i - 1 : 0].place);
        float half = HalfWidthAt(part);
        Vec3 side = Normalise(glm::cross(way, eye - place)) * half;
        // The added rungs take u from 0 to 0.5 and from 0.5 to 1, so each end shows half the disc,
        // and all between stays on its middle column. Two points give four rungs and three faces.
        if (i == 0) rungs.push_back({place - way * half, side, part, 0});
        rungs.push_back({place, side, part, 0.5f});
        if (i + 1 == points.size()) rungs.push_back({place + way * half, side, part, 1});
    }
    std::vector<PictureVertex> faces;
    for (std::size_t i = 1; i < rungs.size(); ++i) {
        auto &a = rungs[i - 1], &b = rungs[i];
        auto from = Pack(ColourAt(a.part)), to = Pack(ColourAt(b.part));
        faces.push_back({a.place - a.side, {a.u, 0}, from});
        faces.push_back({b.place - b.side, {b.u, 0}, to});
        faces.push_back({b.place + b.side, {b.u, 1}, to});
        faces.push_back({a.place + a.side, {a.u, 1}, from});
    }
    return faces;
}

std::vector<Ribbon::Point> Line::Points() const {
    std::vector<Point> all;
    for (Vec3 point : points) all.push_back({Object().PointToWorld(point)});
    for (auto& thing : things)
        if (thing) all.push_back({thing->Position()});
    // Counted by points and not by distance: three points get 0, 0.5 and 1. A single one never
    // enters the loop, which would divide by zero for it.
    for (std::size_t i = 1; i < all.size(); ++i) all[i].part = float(i) / float(all.size() - 1);
    return all;
}

Trail::Trail() {
    width = 0.25f, endWidth = 0.0f;
    colour = {1, 1, 1, 0.85f}, endColour = Colour{1, 1, 1, 0};
    throwsShadow = false;
}

void Trail::OnDisabled() {
    Ribbon::OnDisabled();
    Clear();
}

void Trail::OnLateFrame() {
    double now = Time::Seconds();
    // What is left of an earlier one is not joined to the new one.
    if (lays && !std::exchange(_laid, lays)) Clear();
    // While `lays` is off the exchange above does not run, so the pause is noted here.
    _laid = lays;
    std::erase_if(_left, [&](auto& left) { return now - left.second > life; });
    Vec3 place = Object().Position();
    constexpr float least = 0.04f;
    if (lays && (_left.empty() || glm::distance(_left.back().first, place) > least)) _left.emplace_back(place, now);
}

std::vector<Ribbon::Point> Trail::Points() const {
    std::vector<Point> all;
    if (lays && !_left.empty()) all.push_back({Object().Position(), 0});
    // Newest first, so `part` is the age as a share of `life`: 0.3 seconds of 0.6 give 0.5. A
    // place laid just now is skipped where the thing still stands.
    for (auto left = _left.rbegin(); left != _left.rend(); ++left)
        if (all.empty() || !AreNear(all.back().place, left->first))
            all.push_back({left->first, std::min(float(Time::Seconds() - left->second) / std::max(life, 0.01f), 1.0f)});
    return all;
}

}
