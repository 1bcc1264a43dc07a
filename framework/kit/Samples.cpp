#include "framework/kit/Samples.h"

namespace Kelvex::GamesFramework::Samples {

void PracticeGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

void PracticeGame::CorrectAnswerLockoutEnded(const Games::Common::Answer&) {
    auto& flower = flowers->Child(_open++);
    flower.SetActive(true);
    flower.SetLocalScale(0.01f);
    Animate::Scale(flower, Vec3(1), 0.5f, {.easing = Easing::OutBack});
    OnGrown(_open);
    if (_open < flowers->ChildCount()) return _gameLifecycle->AskQuestion();
    _gameLifecycle->FinishPlaying(_open, false);
    _gameLifecycle->ShowLocalGameResults({{_open, Games::Common::ResultType::MainScore}});
    constexpr float lookAtThem = 2;
    Animate::Call(*this, lookAtThem, {this, [this] { _gameLifecycle->GoToEndScreen(); }});
}

REGISTER_TYPE(PracticeGame)
REGISTER_TYPE(SampleBoard)
REGISTER_TYPE(SampleRide)
REGISTER_TYPE(SampleTweaks)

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

void SampleTweaks::OnValueChanged(const std::string& elementId, const std::string& value) {
    if (elementId == "round") ride->SetSecondsARound(std::max(1.0f, std::strtof(value.c_str(), nullptr)));
    else if (elementId == "cart") ride->Object().SetActive(value == "True");
}
void SampleTweaks::OnDataNotFound(GameConfigManager::GameConfigElementBase& element, const std::string& elementId) {
    element.Initialise(elementId == "round" ? std::to_string(int(ride->SecondsARound())) : "True");
}

}
