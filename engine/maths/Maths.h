#pragma once
#define GLM_FORCE_LEFT_HANDED
#define GLM_ENABLE_EXPERIMENTAL
#include <cstdint>
#include <glm/glm.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <span>

/// Vectors, rotations and colours: left-handed, y up, z forward, degrees, positive yaw turns right.
namespace Engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Int2 = glm::ivec2;
using Quat = glm::quat;
using Mat4 = glm::mat4;

/// Red, green, blue and alpha from 0 to 1.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Colour&) const = default;
};

/// An upright rectangle: x and y are its lower left corner.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vec2 Size() const { return {width, height}; }
    Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    /// Half open: the left and lower edges belong to it, the right and upper ones do not.
    bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
};

/// An upright box in space.
struct Bounds {
    Vec3 centre{0}, size{0};
    Vec3 Min() const { return centre - size * 0.5f; }
    Vec3 Max() const { return centre + size * 0.5f; }
    static Bounds Between(Vec3 min, Vec3 max) { return {(min + max) * 0.5f, max - min}; }
    /// The box around points, or the empty one at the origin.
    static Bounds Around(std::span<const Vec3> points) {
        if (points.empty()) return {};
        Vec3 min = points[0], max = points[0];
        for (Vec3 p : points) min = glm::min(min, p), max = glm::max(max, p);
        return Between(min, max);
    }
    /// With another box taken in.
    Bounds With(const Bounds& b) const { return Between(glm::min(Min(), b.Min()), glm::max(Max(), b.Max())); }
    bool Contains(Vec3 p) const {
        return glm::all(glm::greaterThanEqual(p, Min())) && glm::all(glm::lessThanEqual(p, Max()));
    }
    /// The nearest point of the box.
    Vec3 Nearest(Vec3 p) const { return glm::clamp(p, Min(), Max()); }
};

}
