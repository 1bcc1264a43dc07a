#pragma once
#include <algorithm>
#include <vector>

#include "engine/maths/Maths.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

/// Whether a stroke went where it should.
class HaircutEvaluation {
public:
    /// Of the last test.
    static inline float distanceTolerance = 0.5f;

    /// Each right point has one of the stroke's near it.
    static bool CheckIfHaircutCorrect(const std::vector<Vec2>& correctCutPoints, const std::vector<Vec2>& cutPoints, float distTolerence) {
        return std::all_of(correctCutPoints.begin(), correctCutPoints.end(), [&](Vec2 correct) {
            return std::any_of(cutPoints.begin(), cutPoints.end(), [&](Vec2 cut) { return CheckPoint(correct, cut, distTolerence); });
        });
    }
    static bool CheckPoint(Vec2 correctCutPoint, Vec2 cutPoint, float distTolerence) {
        distanceTolerance = distTolerence;
        return glm::distance(correctCutPoint, cutPoint) <= distanceTolerance;
    }
};

}
