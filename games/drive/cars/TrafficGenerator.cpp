#include "games/drive/cars/TrafficGenerator.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::Drive {

void TrafficGenerator::StartGame() {
    _gameStarted = true;
    for (auto& cell : _cells)
        for (auto& car : cell) car->StartEngine();
}

void TrafficGenerator::EndGame() {
    _gameEnded = true;
    for (auto& cell : _cells)
        for (auto& car : cell) car->StopEngine();
}

void TrafficGenerator::Clear() {
    for (auto& cell : std::exchange(_cells, {})) Remove(cell);
}

void TrafficGenerator::Remove(const Cell& cell) {
    for (auto& car : cell) Destroy(car->Object());
}

void TrafficGenerator::OnFrame() {
    for (std::size_t i = _cells.size(); i-- > 0;) {
        if (!IsPassed(_cells[i])) {
            KeepTogether(_cells[i]);
            continue;
        }
        Remove(_cells[i]);
        _cells.erase(_cells.begin() + std::ptrdiff_t(i));
    }
    if (!_gameEnded && int(_cells.size()) < _cellCount) AddCell();
}

bool TrafficGenerator::IsPassed(const Cell& cell) const {
    auto lane = std::size_t(cell[0]->CurrentLane);
    return cell[0]->LaneDistances()[lane] < _playerCar->LaneDistances()[lane] - _cleanUpBuffer;
}

void TrafficGenerator::KeepTogether(const Cell& cell) {
    for (std::size_t i = 1; i < cell.size(); ++i) {
        auto lane = std::size_t(cell[i]->CurrentLane);
        float ahead = cell[i]->LaneDistances()[lane] - cell[0]->LaneDistances()[lane];
        cell[i]->SpeedBonus = ahead < -_trafficCellDispersionWindow  ? _dispersionSpeedModifier
                              : ahead > _trafficCellDispersionWindow ? -_dispersionSpeedModifier
                                                                     : 0;
    }
}

void TrafficGenerator::AddCell() {
    auto reference = (_cells.empty() ? _playerCar : _cells.back()[0])->LaneDistances();
    // Where the lanes end nobody could drive on.
    if (reference[0] + _cellSeparationDistance >= _track->Lanes()[0]->Length) return;
    int lanes = _track->LaneCount(), lane = 0;
    Cell cell;
    for (int left = Random::Int(1, lanes); left > 0; --left, ++lane) {
        constexpr float leavesGap = 0.4f;
        if (left + lane < lanes && Random::Float() < leavesGap) ++lane;
        auto& car = Copy(GamesFramework::Utils::RandomExtension::RandomItem(templates), &Object());
        car.Object().SetActive(true);
        car.SetTrackAndDistance(lane, *_track->Lanes()[std::size_t(lane)], reference[std::size_t(lane)] + _cellSeparationDistance);
        if (_gameStarted) car.StartEngine();
        cell.push_back(car);
    }
    _cells.push_back(std::move(cell));
}

REGISTER_TYPE(TrafficGenerator)

}
