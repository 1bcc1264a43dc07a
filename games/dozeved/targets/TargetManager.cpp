/*
 * Runs the placards as a small state machine, at most one state a frame: Base waits for a request,
 * Display picks a placard by chance, Tease counts its time, and Hide or Hit clears it away and
 * leads back to Base. Show asks for a placard, and OnSeedHit cuts the present one's time short.
 * _isDisplayed keeps a second one from coming up while one is out.
 */
#include "games/dozeved/targets/TargetManager.h"

#include "engine/log/Log.h"
#include "games/dozeved/targets/PlacardBehavior.h"

namespace Kelvex::Games::Dozeved {

namespace {

void AddAllBelow(const SceneObject& object, std::vector<SceneObject*>& found) {
    for (int i = 0; i < object.ChildCount(); ++i) {
        found.push_back(&object.Child(i));
        AddAllBelow(object.Child(i), found);
    }
}

}

void TargetManager::GameStart() {
    TargetsHit = 0;
    _isDisplayed = false;
    auto holder = World::Now().Find("PlacardHolder");
    if (!holder) return Log::Warning("DozevedTargets: PlacardHolder is missing from the scene");
    std::vector<SceneObject*> spots;
    // The spots are all gathered before the first copy is hung below one, so no new placard is
    // taken for a spot.
    AddAllBelow(*holder, spots);
    if (spots.empty()) Log::Error("DozevedTargets: Could not find child objects of PlacardHolder");
    for (auto* spot : spots) {
        auto& placard = Copy(*_placardTemplate, spot->Position(), spot->Rotation());
        placard.SetName("Placard");
        placard.SetParent(spot);
        _scenePlacards.push_back(placard);
    }
}

void TargetManager::Show() {
    // Remembered rather than done, so the present placard keeps its time; Base picks the wish up
    // later.
    if (_isDisplayed) _displayAsSoonAsPossible = true;
    else _currentState = State::Display;
}

void TargetManager::OnFrame() {
    switch (_currentState) {
    case State::Base:
        if (std::exchange(_displayAsSoonAsPossible, false)) _currentState = State::Display;
        break;
    case State::Display:
        if (!_isDisplayed && !_scenePlacards.empty()) Display();
        break;
    case State::Tease:
        _timeElapsed += Time::Step();
        if (_timeElapsed > _hidingTime) _currentState = State::Hide;
        break;
    case State::Hide:
        // After a hit the placard already has its "Hit" trigger, so that state skips this one.
        if (_isDisplayed) _currentPlacard->Find<Animator>()->SetTrigger("Hide");
        [[fallthrough]];
    case State::Hit:
        _isDisplayed = false;
        _currentState = State::Base;
    }
}

void TargetManager::Display() {
    _currentPlacard = RandomItem(_scenePlacards);
    _currentPlacard->Find<Animator>()->SetTrigger("Display");
    _isDisplayed = true;
    _hidingTime = Random::Float(5, 10);
    _timeElapsed = 0;
    _currentState = State::Tease;
}

void TargetManager::OnSeedHit(const std::string& colliderName, Vec3) {
    if (colliderName != _placardTemplate->Name() || !_currentPlacard) return;
    _currentPlacard->Find<Animator>()->SetTrigger("Hit");
    _currentState = State::Hit;
    ++TargetsHit;
}

REGISTER_TYPE(TargetManager)
REGISTER_TYPE(PlacardBehavior)

}
