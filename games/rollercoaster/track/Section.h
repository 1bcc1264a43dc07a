#pragma once
#include "games/rollercoaster/track/IRollercoaster.h"

namespace Kelvex::Games::RollerCoaster {

/// The base of all sections: they draw themselves in their constructors.
class Section : public IRollercoaster {
public:
    const std::vector<Vec3>& GetPath() const override { return _path; }
    const std::vector<Frame>& GetBases() const override { return _bases; }

protected:
    void Put(Vec2 plan, float height, float roll = 0) {
        _path.emplace_back(plan.x, height, plan.y);
        _rolls.push_back(roll);
    }
    /// The corner that most sections have.
    void PutCorner(float height, bool likeLink = false);
    /// Frames that lean by the rolls, from that point on as many as there are points.
    void LeanFrames(std::size_t from = 0);

    static Frame Leaning(Vec3 tangent, float roll);
    /// Square to the track.
    static Frame Level(Vec3 tangent);

    std::vector<Vec3> _path;
    std::vector<Frame> _bases;
    std::vector<float> _rolls;
};

}
