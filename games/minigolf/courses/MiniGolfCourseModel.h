#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

class MiniGolfCourse;

/// A hole to choose from.
class MiniGolfCourseModel : public DataAsset {
public:
    /// Is copied into the scene when it is played.
    Ref<MiniGolfCourse> Template;
    int Par = 3;
    bool IsValid() const { return bool(Template); }
    DESCRIBE(MiniGolfCourseModel, (), Template, Par)
};

/// All holes there are.
class MiniGolfCourseModelSet : public DataAsset {
public:
    std::vector<AssetRef<MiniGolfCourseModel>> Courses;
    DESCRIBE(MiniGolfCourseModelSet, (), Courses)
};

}
