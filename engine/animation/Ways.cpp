// Changes that don't go straight to their end.
#include "engine/animation/Animate.h"
#include "engine/drawing/Outline.h"
#include "engine/object/Guard.h"

namespace Engine::Animate {

namespace {

/// A line with the length up to each of its points.
class Way {
public:
    // Works on world points: relative stops are moved by the start, and the start is put in front
    // unless the first stop already lies on it. A curve needs at least three points; with fewer
    // the line stays straight. From (1, 0, 0) through (1, 0, 0), (2, 0, 0) and (2, 0, 3) the
    // lengths are 0, 1 and 4.
    Way(Vec3 start, std::vector<Vec3> stops, bool relative, Through through) {
        for (Vec3& stop : stops) stop += relative ? start : Vec3(0);
        bool isThere = !stops.empty() && stops.front() == start;
        if (!isThere) stops.insert(stops.begin(), start);
        constexpr int steps = 10;
        bool curved = through == Through::Curved && stops.size() > 2;
        _line = curved ? SmoothCurve(stops, steps, false) : stops;
        _lengths.push_back(0);
        for (std::size_t i = 1; i < _line.size(); ++i)
            _lengths.push_back(_lengths.back() + glm::distance(_line[i - 1], _line[i]));
        // A start that was put in front is left out, so that index 0 is the caller's first point.
        // On a curve, stop i is looked up at line point i * steps.
        for (std::size_t i = isThere ? 0 : 1; i < stops.size(); ++i) _stops.push_back(_lengths[i * (curved ? steps : 1)]);
    }

    float Length() const { return _lengths.back(); }
    Vec3 At(float part) const {
        if (part >= 1 || _line.size() < 2) return _line.back();
        float along = part * Length();
        auto next = std::size_t(std::upper_bound(_lengths.begin(), _lengths.end(), along) - _lengths.begin());
        // A part below 0 would give index 0, and next - 1 would wrap around; rounding at the far
        // end could give one past the last.
        next = glm::clamp(next, std::size_t(1), _line.size() - 1);
        float gap = _lengths[next] - _lengths[next - 1];
        return glm::mix(_line[next - 1], _line[next], gap > 0 ? (along - _lengths[next - 1]) / gap : 1);
    }
    /// How many of the points have been reached.
    int Passed(float part) const {
        if (part >= 1) return int(_stops.size());
        // The small addition keeps rounding from reporting a point a frame late.
        return int(std::upper_bound(_stops.begin(), _stops.end(), part * Length() + 1e-5f) - _stops.begin());
    }

private:
    std::vector<Vec3> _line;
    std::vector<float> _lengths, _stops;
};

}

Animation Along(SceneObject& object, std::vector<Vec3> points, float duration, const Motion& motion,
                Callback<int> atPoint, Through through) {
    struct Trip {
        std::optional<Way> way;
        int passed = 0;
    };
    // Shared by the functions below. The way is built in `begin`, from where the object then
    // stands, so `begin` must run before `move` or the length is asked for.
    auto trip = std::make_shared<Trip>();
    auto begin = [=, &object, points = std::move(points), relative = motion.relative] {
        trip->way.emplace(object.Position(), points, relative, through);
        return Vec4(0);
    };
    auto move = [=, &object, comesBack = motion.loop == Motion::Loop::BackAndForth](Vec4 part) {
        object.SetPosition(trip->way->At(part.x));
        int passed = trip->way->Passed(part.x);
        // On the way back it is silent; a new round begins at the first point again.
        if (passed < trip->passed) trip->passed = comesBack ? passed : 0;
        // One frame may pass several points, and each is told in turn. The count goes up before
        // the callback runs, so one that throws is not called again for the same point.
        while (trip->passed < passed)
            Guard("point of an animation", &object, [&] { atPoint(trip->passed++); });
    };
    Motion way = motion;
    // What is animated is a part from 0 to 1; the offset has already been applied to the points.
    way.relative = false;
    return Start(object, {.get = begin, .set = move, .end = Pack(1.0f), .length = [trip] { return trip->way->Length(); }},
                 duration, way);
}

Animation Jump(SceneObject& object, Vec3 end, float height, int arcs, float duration, const Motion& motion) {
    auto start = std::make_shared<Vec3>();
    auto begin = [start, &object] {
        *start = object.Position();
        return Vec4(0);
    };
    auto goalFrom = [end, relative = motion.relative](Vec3 from) { return relative ? from + end : end; };
    auto move = [=, &object](Vec4 part) {
        Vec3 goal = goalFrom(*start);
        if (part.x >= 1) return object.SetPosition(goal);
        // With two arcs, part 0.25 is the middle of the first: 4 * height * 0.5 * 0.5 is the full
        // height. At part 0.5 the fraction is back at 0, on the straight line between start and
        // goal.
        float arc = part.x * float(std::max(arcs, 1));
        arc -= std::floor(arc);
        object.SetPosition(glm::mix(*start, goal, part.x) + Vec3(0, 4 * height * arc * (1 - arc), 0));
    };
    Motion way = motion;
    way.relative = false;
    auto length = [=] { return glm::distance(*start, goalFrom(*start)); };
    return Start(object, {.get = begin, .set = move, .end = Pack(1.0f), .length = length}, duration, way);
}

}
