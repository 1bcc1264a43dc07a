#include "framework/kit/Samples.h"

#include "engine/maths/Rotation.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Kelvex::GamesFramework::Samples {

void PracticeGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

void PracticeGame::StartGame() {
    if (seconds > 0) Games::Common::TimeLimit::Start(seconds, {this, &PracticeGame::Finish});
    _gameLifecycle->AskQuestion();
}

void PracticeGame::CorrectAnswerLockoutEnded(const Games::Common::Answer&) {
    auto& flower = flowers->Child(_open++);
    flower.SetActive(true);
    flower.SetLocalScale(0.01f);
    Animate::Scale(flower, Vec3(1), 0.5f, {.easing = Easing::OutBack});
    OnGrown(_open);
    _open < flowers->ChildCount() ? _gameLifecycle->AskQuestion() : Finish();
}

void PracticeGame::Finish() {
    _gameLifecycle->FinishPlaying(_open, false);
    _gameLifecycle->ShowLocalGameResults({{_open, Games::Common::ResultType::MainScore}});
    constexpr float lookAtThem = 2;
    Animate::Call(*this, lookAtThem, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

REGISTER_TYPE(PracticeGame)
REGISTER_TYPE(SampleBoard)
REGISTER_TYPE(SampleRide)
REGISTER_TYPE(SampleTweaks)
REGISTER_TYPE(SampleWalker)
REGISTER_TYPE(SampleBall)
REGISTER_TYPE(SampleTurns)
REGISTER_TYPE(SampleClimber)

void SampleBoard::OnStarted() {
    auto board = Object().Find<Generators::HexGridBuilder>();
    board->Generate();
    board->HexGridObject().SetParent(&Object(), Keep::LocalPose);
}

void SampleRide::OnStarted() {
    _middle = Object().Position();
    auto dolly = Object().Find<Stage::DollyController>();
    dolly->DollyTransformChange.Add({this, [this](const Stage::TransformSystem& at) {
                                         Object().SetPosition(at.Position);
                                         Object().SetRotation(at.Rotation);
                                     }});
    dolly->EndOfPath.Add({this, &SampleRide::Begin});
    Begin();
    if (!prize) return;
    for (int i = 0; i < prizes; ++i) {
        float round = (float(i) + 0.5f) / float(prizes) * 2 * glm::pi<float>();
        Lay(_middle + Vec3(std::sin(round), 0, std::cos(round)) * radius);
    }
    Object().Find<Games::Common::Harvester>()->RegisterTag(
        prize->Object().Tag(), {this, [this](Games::Common::HarvestableObject& taken) {
                                    Animate::Call(*this, 3, {this, [this, at = taken.Object().Position()] { Lay(at); }});
                                }});
}

void SampleRide::Begin() {
    constexpr int points = 240;
    std::vector<Vec3> path;
    std::vector<Manager::CoordinateSystem> frames;
    for (int i = 0; i <= points; ++i) {
        float round = float(i) / points * 2 * glm::pi<float>();
        Vec3 out(std::sin(round), 0, std::cos(round)), ahead(std::cos(round), 0, -std::sin(round));
        path.push_back(_middle + out * radius);
        frames.push_back({-out, Vec3(0, 1, 0), ahead});
    }
    auto dolly = Object().Find<Stage::DollyController>();
    dolly->CreatePath(Stage::PathSystem(std::move(path), std::move(frames), secondsARound / points, 0));
    dolly->StartMoving();
}

void SampleRide::Lay(Vec3 place) { Copy(prize, place, Quat(1, 0, 0, 0)); }

void SampleWalker::OnFrame() {
    int ahead = pad->Up() - pad->Down(), right = pad->Right() - pad->Left();
    Object().Turn({0, float(right) * turning * Time::Step(), 0});
    Object().SetPosition(Object().Position() + Object().Forward() * (float(ahead) * speed * Time::Step()));
    Object().Find<Avatar3D::PlacedAvatar>()->pose = ahead ? Avatar3D::AvatarPose::Walk : Avatar3D::AvatarPose::Stand;
}

void SampleBall::OnStarted() {
    _start = Object().Position();
    if (net) net->colliders.push_back(Object().Find<SpringCollider>());
    Fall();
}

void SampleBall::Fall() {
    auto body = Object().Find<RigidBody>();
    Object().SetPosition(_start);
    body->SetVelocity(Vec3(0));
    body->SetSpin(Random::InsideUnitSphere() * 200.0f);
    Animate::Call(*this, every, {this, &SampleBall::Fall});
}

void SampleBall::OnContactBegin(Contact& contact) {
    if (!paint || colours.empty()) return;
    auto colour = colours[std::size_t(Random::Int(0, int(colours.size())))];
    for (auto& point : contact.points) paint->Lay(splash, point.at, point.normal, Random::Float(0.4f, 0.8f), Random::Float(0, 360), colour);
}

void SampleTurns::Next() {
    if (colours) colours->Colourise(_player);
    if (spiller) spiller->Spill(5);
    if (flash) flash->PlayAndFollow({}, *flashesTo, 2);
    _player = (_player + 1) % 4;
    Animate::Call(*this, 2.5f, {this, &SampleTurns::Next});
}

void SampleClimber::OnStarted() {
    background->Setup(top);
    frame->SetAspectRatio(3, 4);
}

void SampleClimber::OnFrame() {
    LeftOrRightInputHandler::OnFrame();
    Vec3 place = Object().Position(), side = balloon->LocalPosition();
    place.y = place.y < top ? place.y + speed * Time::Step() : 0;
    Object().SetPosition(place);
    side.x = glm::clamp(side.x + _way * speed * Time::Step(), -2.0f, 2.0f);
    balloon->SetLocalPosition(side);
}

void SampleTweaks::OnValueChanged(const std::string& elementId, const std::string& value) {
    if (elementId == "round") ride->SetSecondsARound(std::max(1.0f, std::strtof(value.c_str(), nullptr)));
    else if (elementId == "cart") ride->Object().SetActive(value == "True");
}
void SampleTweaks::OnDataNotFound(GameConfigManager::GameConfigElementBase& element, const std::string& elementId) {
    element.Initialise(elementId == "round" ? std::to_string(int(ride->SecondsARound())) : "True");
}

}
