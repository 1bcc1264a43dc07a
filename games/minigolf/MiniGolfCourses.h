#pragma once
#include "core/splines/BezierSpline.h"
#include "engine/animation/Animate.h"
#include "engine/drawing/ShapePart.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "engine/ui/Text.h"
#include "games/minigolf/MiniGolfEvents.h"

/// The holes of a game: which are played, and what stands on them.
namespace Kelvex::Games::MiniGolf {

class MiniGolfCourse;
class MiniGolfCourseManager;
class MiniGolfGame;

class MiniGolfCourseModel : public DataAsset {
public:
    int Par() const { return par; }
    const Ref<MiniGolfCourse>& Layout() const { return layout; }

private:
    /// The template of the hole.
    Ref<MiniGolfCourse> layout;
    int par = 3;
    DESCRIBE(MiniGolfCourseModel, (), layout, par)
};

/// All holes that there are.
class MiniGolfCourseModelSet : public DataAsset {
public:
    /// Some of them, easy ones first.
    std::vector<AssetRef<MiniGolfCourseModel>> Choose(int count) const;

private:
    std::vector<AssetRef<MiniGolfCourseModel>> courses;
    DESCRIBE(MiniGolfCourseModelSet, (), courses)
};

/// Where the ball has to go.
class MiniGolfHole : public Component, public ITriggerBegin, public ITriggerStay, public ITriggerEnd {
public:
    void Initialise(MiniGolfCourse& course) { _parentCourse = course; }
    bool Reached() const { return _reached; }
    void OnTriggerBegin(Contact& contact) override { OnTriggerStay(contact); }
    void OnTriggerStay(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;

private:
    void OnGoalReached();
    /// Shown when the ball goes in: at the first shot, within par, or later.
    Ref<SceneObject> onHoleInOneFeedbacks, onWithinParFeedbacks, onCompleteFeedbacks;
    Ref<MiniGolfCourse> _parentCourse;
    float _remainedInHoleTime = 0;
    bool _reached = false;
    DESCRIBE(MiniGolfHole, (Component), onHoleInOneFeedbacks, onWithinParFeedbacks, onCompleteFeedbacks)
};

/// One hole as it is laid out.
class MiniGolfCourse : public Component {
public:
    void Initialise(MiniGolfCourseManager& manager, const MiniGolfCourseModel& model, int number, bool isFinal);
    void OnCourseOver(bool reachedGoal);
    bool IsFinalCourse() const { return _isFinal; }
    int Par() const { return _par; }
    const Ref<SceneObject>& KelvexPlace() const { return kelvexTf; }
    const Ref<MiniGolfHole>& Hole() const { return hole; }
    /// The point of the way from tee to hole that comes after the one nearest to the ball.
    Vec3 NextWaypoint(Vec3 ball) const;

private:
    Ref<SceneObject> startTf, kelvexTf;
    Ref<MiniGolfHole> hole;
    Ref<Utils::Splines::BezierSpline> path;
    Ref<MiniGolfCourseManager> _parentManager;
    int _par = 0;
    bool _isFinal = false;
    DESCRIBE(MiniGolfCourse, (Component), startTf, hole, kelvexTf, path)
};

/// Lays out one hole after the other.
class MiniGolfCourseManager : public Component {
public:
    void Initialise(MiniGolfGame& game, MiniGolfBallController& ball, int numberOfHoles);
    void OnCourseOver(bool reachedGoal, bool wasFinalHole);
    const Ref<MiniGolfCourse>& CurrentCourse() const { return _currentCourse; }
    const std::vector<AssetRef<MiniGolfCourseModel>>& Courses() const { return _courses; }
    MiniGolfBallController& Ball() const;
    void OnDestroyed() override { _next.Stop(); }

private:
    void LoadNextCourse();
    Ref<SceneObject> newCourseSpawnPos;
    AssetRef<MiniGolfCourseModelSet> coursesSet;
    Ref<MiniGolfGame> _game;
    Ref<MiniGolfBallController> _ball;
    Ref<MiniGolfCourse> _currentCourse;
    std::vector<AssetRef<MiniGolfCourseModel>> _courses;
    int _currentCourseNumber = 0;
    Animation _next;
    DESCRIBE(MiniGolfCourseManager, (Component), newCourseSpawnPos, coursesSet)
};

/// Tells a hole's number and par.
class MiniGolfSign : public Component {
public:
    void Initialise(int courseNumber, int par);

private:
    Ref<Text> holeText, targetText;
    LocalisedText holeTextFormat, targetTextFormat;
    DESCRIBE(MiniGolfSign, (Component), holeText, holeTextFormat, targetText, targetTextFormat)
};

/// Makes way when the ball comes near.
class FlagController : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    float raiseAmount = 1, detectionRadius = 1.5f, moveSpeed = 5;
    float _loweredHeight = 0;
    DESCRIBE(FlagController, (Component), raiseAmount, detectionRadius, moveSpeed)
};

/// Hurries the ball along.
class SpeedBoostZone : public Component, public ITriggerBegin, public ITriggerStay {
public:
    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerStay(Contact& contact) override;

private:
    float entryBoostMultiplier = 1, targetSpeed = 3, acceleration = 4;
    bool clampToTarget = false;
    DESCRIBE(SpeedBoostZone, (Component), entryBoostMultiplier, targetSpeed, acceleration, clampToTarget)
};

/// Plain walls along the edge of a lane: a ball never climbs them.
class LaneWalls : public Component {
public:
    void OnCreated() override;

private:
    ShapePoints points;
    float width = 0.3f, height = 1;
    AssetRef<Surface> material;
    DESCRIBE(LaneWalls, (Component), points, width, height, material)
};

}
