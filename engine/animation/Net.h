#pragma once
#include "engine/animation/SpringBone.h"
#include "engine/drawing/Renderer.h"

namespace Engine {

/// A net of cords that hangs from a hoop, swings with it, and gives way to what falls through.
///
///     - {name: Net, at: [0, 3, 0], Net: {radius: .6, foot: .22}}
///     - {name: Ball, SpringCollider: {radius: .26}, …}
///
///     for (auto& ball : balls) _net->colliders.push_back(ball->Object().Find<SpringCollider>());
///
/// While the game is paused it keeps still.
class Net : public Renderer {
public:
    /// After everything that moves the hoop and the balls.
    static constexpr int order = SpringBone::order;
    /// Of its upper edge, which is tied to the hoop, and of its lower one, so far below.
    float radius = 0.6f, foot = 0.22f, height = 0.8f;
    /// How many meshes it has round the hoop, and from top to bottom.
    int around = 12, rows = 5;
    float width = 0.035f;
    Colour colour;
    /// As those of a SpringBone.
    float stiffness = 0.05f, drag = 0.08f;
    std::vector<Ref<SpringCollider>> colliders;

    Bounds WorldBounds() const override;
    void Show(SceneView& view, const Bounds& box) const override;
    void OnLateFrame() override;

protected:
    void OnEnabled() override;
    DESCRIBE(Net, (Renderer), radius, foot, height, around, rows, width, colour, stiffness, drag, colliders)

private:
    struct Knot {
        /// In the world, now and one step before.
        Vec3 place, before;
    };
    /// Where a knot hangs at rest.
    Vec3 Rest(int row, int at) const;
    Knot& At(int row, int at) { return _knots[std::size_t(row * _around + (at + _around) % _around)]; }
    const Knot& At(int row, int at) const { return const_cast<Net*>(this)->At(row, at); }
    /// Calls with the two ends of each cord; the upper one comes first.
    template <class Use>
    void ForCords(Use use) const;
    void Hang();
    void Swing();

    std::vector<Knot> _knots;
    int _around = 0, _rows = 0;
};

}
