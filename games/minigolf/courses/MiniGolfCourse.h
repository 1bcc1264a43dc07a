#pragma once
#include "games/minigolf/MiniGolfEvents.h"
#include "games/minigolf/courses/MiniGolfCourseModel.h"

namespace Kelvex::Games::MiniGolf {

class MiniGolfCourseManager;
class MiniGolfHole;

/// Stands at the top of each hole's layout.
class MiniGolfCourse : public Component {
public:
    bool IsFinalCourse = false;
    /// Counting from 1.
    int CourseNumber = 0;
    Ref<SceneObject> KelvexTf() const { return kelvexTf; }
    const AssetRef<MiniGolfCourseModel>& Model() const { return _model; }

    /// Puts the ball on the tee and tells signs, flags and the hole where they belong.
    void Initialise(MiniGolfCourseManager& manager, AssetRef<MiniGolfCourseModel> model, MiniGolfBallController& ball,
                    int courseNumber, bool isFinalCourse);
    void OnCourseOver(bool reachedGoal);

private:
    void InitialiseAnySigns(int courseNumber, int par);
    void InitialiseAnyFlags(int courseNumber);

    Ref<SceneObject> startTf;
    Ref<MiniGolfHole> hole;
    /// Where the dog stands.
    Ref<SceneObject> kelvexTf;
    Ref<MiniGolfCourseManager> _parentManager;
    AssetRef<MiniGolfCourseModel> _model;
    DESCRIBE(MiniGolfCourse, (Component), startTf, hole, kelvexTf, OnCourseOver)
};

}
