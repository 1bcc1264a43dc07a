/*
 * Takes a game through its holes. The manager draws a list, copies one layout at a time into the
 * scene and lets it set up the ball; the hole's trigger times how long the ball stays in and
 * reports through its course to the manager. That announces the result and, after a pause, lays
 * out the next hole or announces the end of the game. The other components stand on a hole and act
 * by themselves: signs, flag, boost zones and walls.
 */
#include "games/minigolf/MiniGolfCourses.h"

#include "core/collections/RandomExtension.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/SolidColliders.h"
#include "engine/time/Time.h"
#include "games/minigolf/MiniGolfBall.h"
#include "games/minigolf/MiniGolfGame.h"
#include "games/minigolf/MiniGolfScore.h"

namespace Kelvex::Games::MiniGolf {

namespace {
// Trigger colliders of the ball do not count, just solid ones.
bool IsBall(const Contact& contact) { return contact.other && !contact.other->IsTrigger() && contact.other->Object().Tag() == PLAYER; }
}

std::vector<AssetRef<MiniGolfCourseModel>> MiniGolfCourseModelSet::Choose(int count) const {
    using Group = std::vector<AssetRef<MiniGolfCourseModel>>;
    // Below, at and above par 3 in turns.
    std::array<Group, 3> groups;
    int valid = 0;
    for (auto& course : courses)
        if (course && course->Layout()) {
            // Par 2 and below goes to group 0, par 3 to group 1, par 4 and above to group 2.
            groups[std::size_t(std::clamp(course->Par() - 2, 0, 2))].push_back(course);
            ++valid;
        }
    for (auto& group : groups) GamesFramework::Utils::RandomExtension::Shuffle(group);
    Group chosen;
    // Empty groups are skipped, so the count is capped at the valid holes; without that the loop
    // would go round forever once all groups are used up. Groups of 1, 5 and 1 with a count of 5
    // give one of each and then two more of par 3.
    for (std::size_t i = 0; int(chosen.size()) < std::min(count, valid); i = (i + 1) % groups.size())
        if (auto& group = groups[i]; !group.empty()) {
            chosen.push_back(group.front());
            group.erase(group.begin());
        }
    // Stable, so holes of equal par stay in the order in which they were drawn.
    std::stable_sort(chosen.begin(), chosen.end(), [](auto& a, auto& b) { return a->Par() < b->Par(); });
    return chosen;
}

void MiniGolfCourseManager::Initialise(MiniGolfGame& game, MiniGolfBallController& ball, int numberOfHoles) {
    // The game reference also marks that this has run; a second call would draw other holes in the
    // middle of a game.
    if (_game) return;
    _game = game;
    _ball = ball;
    _courses = coursesSet->Choose(numberOfHoles);
    LoadNextCourse();
}

void MiniGolfCourseManager::LoadNextCourse() {
    if (_currentCourseNumber >= int(_courses.size())) return;
    // The index is raised as it is used, so from here on the number counts from 1 and equals the
    // list's size on the last hole.
    auto& model = *_courses[std::size_t(_currentCourseNumber++)];
    _ball->Object().SetActive(false);
    if (_currentCourse) {
        _currentCourse->Object().SetActive(false);
        Destroy(_currentCourse->Object());
    }
    _currentCourse = Copy(model.Layout(), newCourseSpawnPos->Position(), Quat(1, 0, 0, 0));
    bool isFinal = _currentCourseNumber == int(_courses.size());
    // The hole and the ball are set up before the listeners hear of the start, so they can already
    // ask the ball for its course.
    _currentCourse->Initialise(*this, model, _currentCourseNumber, isFinal);
    MiniGolfEvents::Instance().onCourseStarted(model, isFinal);
    // Has no effect for the first hole, which is laid out before the game starts; StartGame asks
    // that question itself.
    _game->AskQuestion();
}

MiniGolfBallController& MiniGolfCourseManager::Ball() const { return *_ball; }

void MiniGolfCourseManager::OnCourseOver(bool reachedGoal, bool wasFinalHole) {
    MiniGolfEvents::Instance().onCourseCompleted(_currentCourseNumber, reachedGoal, wasFinalHole);
    _next.Stop();
    // 5 seconds of message and half a second more, so the result is gone before the hole changes.
    constexpr float pause = SHOW_COURSE_MESSAGE_DURATION + 0.5f;
    _next = Animate::Call(*this, pause, {this, [this, wasFinalHole] { wasFinalHole ? MiniGolfEvents::Instance().onGameCompleted() : LoadNextCourse(); }});
}

void MiniGolfCourse::Initialise(MiniGolfCourseManager& manager, const MiniGolfCourseModel& model, int number, bool isFinal) {
    _parentManager = manager;
    _par = model.Par();
    _isFinal = isFinal;
    hole->Initialise(*this);
    for (auto& sign : Object().FindAllBelow<MiniGolfSign>(Also::Inactive)) sign->Initialise(number, model.Par());
    manager.Ball().Initialise(startTf->Position(), *this, MAX_COURSE_SHOTS);
}

void MiniGolfCourse::OnCourseOver(bool reachedGoal) { _parentManager->OnCourseOver(reachedGoal, _isFinal); }

Vec3 MiniGolfCourse::NextWaypoint(Vec3 ball) const {
    if (!path || path->AnchorCount() < 2) return hole->Object().Position();
    // Anchors are every third control point, with two handles between them: anchor 2 is point 6.
    // The points are local to the path and must be brought into the world to compare them with the
    // ball.
    auto place = [&](int anchor) { return path->Object().PointToWorld(path->GetControlPoint(anchor * 3)); };
    int nearest = 0;
    for (int i = 1; i < path->AnchorCount(); ++i)
        if (glm::distance(place(i), ball) < glm::distance(place(nearest), ball)) nearest = i;
    // Of four anchors, a ball nearest to anchor 1 is sent to 2; one nearest to the last, 3, stays
    // with 3.
    return place(std::min(nearest + 1, path->AnchorCount() - 1));
}

// Adds up the time inside, so a ball that merely crosses the hole leaves, and sets the sum back to
// 0, before a tenth of a second is full. Once reached, the hole no longer counts and cannot report
// twice.
void MiniGolfHole::OnTriggerStay(Contact& contact) {
    if (!IsBall(contact) || _reached) return;
    constexpr float staysIn = 0.1f;
    _remainedInHoleTime += Time::FixedStep();
    if (_remainedInHoleTime >= staysIn) OnGoalReached();
}

void MiniGolfHole::OnTriggerEnd(Contact& contact) {
    if (IsBall(contact)) _remainedInHoleTime = 0;
}

void MiniGolfHole::OnGoalReached() {
    _reached = true;
    if (auto ball = World::Now().Find<MiniGolfBallController>()) ball->DropInto(Object().Position());
    auto score = World::Now().Find<MiniGolfScoreManager>();
    // Shots and par are read before the course reports, so nothing a listener does to the score
    // can change which feedback is shown.
    int shots = score ? score->CourseShotsTaken : 0;
    int par = _parentCourse->Par();
    _parentCourse->OnCourseOver(true);
    // At par 3, one shot shows the first, two or three the second, four the third. Without a score
    // manager the count is 0 and falls within par.
    auto& show = shots == 1 ? onHoleInOneFeedbacks : shots <= par ? onWithinParFeedbacks : onCompleteFeedbacks;
    if (show) show->SetActive(true);
}

void MiniGolfSign::Initialise(int courseNumber, int par) {
    using ::Utils::SafeString::Format;
    if (holeText) holeText->SetText(Format(holeTextFormat, courseNumber));
    if (targetText) targetText->SetText(Format(targetTextFormat, par));
}

void FlagController::OnStarted() { _loweredHeight = Object().Position().y; }

void FlagController::OnFrame() {
    auto ball = World::Now().Find<MiniGolfBallController>();
    auto at = Object().Position();
    // Without a ball the distance is about 141, far outside the default radius, so the flag sinks
    // back.
    Vec3 way = ball ? ball->Object().Position() - at : Vec3(100);
    float wanted = _loweredHeight + (glm::length(Vec2(way.x, way.z)) < detectionRadius ? raiseAmount : 0);
    // Covers a share of the remaining way: a step of 0.02 s at speed 5 moves it a tenth. The clamp
    // keeps a long frame from overshooting.
    at.y = glm::mix(at.y, wanted, std::clamp(Time::Step() * moveSpeed, 0.0f, 1.0f));
    Object().SetPosition(at);
}

void SpeedBoostZone::OnTriggerBegin(Contact& contact) {
    auto body = IsBall(contact) ? contact.other->FindBody() : nullptr;
    if (body && entryBoostMultiplier > 1) body->SetVelocity(body->Velocity() * entryBoostMultiplier);
}

void SpeedBoostZone::OnTriggerStay(Contact& contact) {
    auto body = IsBall(contact) ? contact.other->FindBody() : nullptr;
    float speed = body ? glm::length(body->Velocity()) : 0;
    // A ball almost at rest has no direction to keep, and its speed is the divisor below. One
    // faster than the target is slowed only if clamping is on.
    if (speed < 0.0001f || (speed > targetSpeed && !clampToTarget)) return;
    float change = acceleration * Time::FixedStep();
    // At speed 2 with target 3, acceleration 4 and a step of 0.02 s, the change is 0.08 and the
    // velocity is scaled by 1.04. Limiting the change keeps it from passing the target.
    body->SetVelocity(body->Velocity() * ((speed + std::clamp(targetSpeed - speed, -change, change)) / speed));
}

// Puts one box on each edge of a closed outline; the modulo joins the last point to the first. A
// point's y becomes z, since the lane lies flat.
void LaneWalls::OnCreated() {
    auto& list = points.list;
    for (std::size_t i = 0; i < list.size(); ++i) {
        Vec3 from(list[i].x, 0, list[i].y), to(list[(i + 1) % list.size()].x, 0, list[(i + 1) % list.size()].y);
        auto& wall = SceneObject::Create("Wall", &Object());
        wall.SetLocalPosition((from + to) / 2.0f);
        wall.SetLocalEuler({0, glm::degrees(std::atan2(to.x - from.x, to.z - from.z)), 0});
        auto& box = wall.Add<BoxCollider>();
        box.material = material;
        // Raised by half its height, so that the wall stands on the lane instead of being sunk
        // halfway into it.
        box.SetCentre({0, height / 2, 0});
        // The extra width lets a wall reach half a width past both corners, closing the gap to its
        // neighbours: an edge of 2 gets a box of 2.3.
        box.SetSize({width, height, glm::distance(from, to) + width});
    }
}

REGISTER_TYPE(MiniGolfCourseModel)
REGISTER_TYPE(MiniGolfCourseModelSet)
REGISTER_TYPE(MiniGolfHole)
REGISTER_TYPE(MiniGolfCourse)
REGISTER_TYPE(MiniGolfCourseManager)
REGISTER_TYPE(MiniGolfSign)
REGISTER_TYPE(FlagController)
REGISTER_TYPE(SpeedBoostZone)
REGISTER_TYPE(LaneWalls)

}
