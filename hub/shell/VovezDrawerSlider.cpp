/*
 * Moves a drawer and its scrim by elapsed time and keeps buttons locked meanwhile. Start sets the
 * direction and the clock, OnFrame advances it through PlaceAt and settles the end state, and both
 * report to every VovezDrawerLock in the world, inactive ones included. CopyWidthToChild works
 * apart from this: it reacts to size changes and corrects width and closed place.
 */
#include "hub/shell/VovezDrawerSlider.h"

#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace Kelvex::Vovez {

void VovezDrawerSlider::OnCreated() {
    // The scrim's own alpha is its full darkness. SetScrim starts from this copy, so it must be
    // taken before the first move.
    _scrimColor = _scrim->GetColour();
    SetSeen(false);
}

void VovezDrawerSlider::SetSeen(bool seen) {
    if (_whole) _whole->SetOpacity(seen ? 1 : 0);
}

void VovezDrawerSlider::Open() {
    if (_openCloseState == OpenCloseState::Closed) Start(true);
}
void VovezDrawerSlider::Close() {
    if (_openCloseState == OpenCloseState::Open) Start(false);
}
void VovezDrawerSlider::ToggleOpenCloseState() { _openCloseState == OpenCloseState::Open ? Close() : Open(); }

void VovezDrawerSlider::OpenInstantly() {
    _container->MoveToLast();
    SetSeen(true);
    MoveAside(0);
    _openCloseState = OpenCloseState::Open;
    if (!_scrim) return;
    _scrim->Object().SetActive(true);
    _scrim->SetColour(_scrimColor);
}

void VovezDrawerSlider::Start(bool open) {
    _container->MoveToLast();
    SetSeen(true);
    _openCloseState = open ? OpenCloseState::Opening : OpenCloseState::Closing;
    _scrim->Object().SetActive(true);
    _openCloseAnimationProgress = 0;
    for (auto& lock : World::Now().FindAll<VovezDrawerLock>(Also::Inactive)) lock->OnTransitionStart(*this);
}

void VovezDrawerSlider::OnFrame() {
    bool opens = _openCloseState == OpenCloseState::Opening;
    if (!opens && _openCloseState != OpenCloseState::Closing) return;
    _openCloseAnimationProgress += Time::Step();
    if (_openCloseAnimationProgress <= _animationTime) return PlaceAt(_animationCurve.At(_openCloseAnimationProgress / _animationTime));
    // PlaceAt reads the state, so the last step comes before the state changes. With Open already
    // set it would take the closing branch, 1 - 1 = 0, and put the drawer at its closed place.
    PlaceAt(1);
    _openCloseState = opens ? OpenCloseState::Open : OpenCloseState::Closed;
    _scrim->Object().SetActive(opens);
    SetSeen(opens);
    for (auto& lock : World::Now().FindAll<VovezDrawerLock>(Also::Inactive)) lock->OnTransitionComplete(*this);
}

void VovezDrawerSlider::PlaceAt(float progress) {
    // A left drawer 400 wide stands at -300 a quarter through opening (open = 0.25) and at -100 a
    // quarter through closing (open = 0.75). From the right the signs turn round.
    float open = _openCloseState == OpenCloseState::Opening ? progress : 1 - progress;
    MoveAside((open - 1) * _drawer->Size().x * float(direction));
    SetScrim(open * _scrimColor.a);
}

void VovezDrawerSlider::MoveAside(float x) { _drawer->SetAnchoredPosition({x, _drawer->AnchoredPosition().y}); }

void VovezDrawerSlider::SetScrim(float opacity) {
    auto colour = _scrimColor;
    colour.a = opacity;
    _scrim->SetColour(colour);
}

void VovezDrawerLock::OnTransitionStart(VovezDrawerSlider& slider) {
    // Only the first mover locks. A second Lock would record the buttons as already off, and
    // Unlock would then leave them so.
    if (!_slowestSlider) Lock();
    if (!_slowestSlider || slider.AnimationTime() > _slowestSlider->AnimationTime()) _slowestSlider = slider;
}

void VovezDrawerLock::OnTransitionComplete(VovezDrawerSlider& slider) {
    if (_slowestSlider && _slowestSlider != &slider) return;
    _slowestSlider = nullptr;
    Unlock();
}

void VovezDrawerLock::Lock() {
    onLock();
    _buttonStates.clear();
    for (auto& button : buttons) {
        _buttonStates.push_back(button->IsInteractable());
        button->SetInteractable(false);
    }
}

void VovezDrawerLock::Unlock() {
    if (_buttonStates.empty()) return;
    // One that was opened meanwhile stays so.
    for (std::size_t i = 0; i < buttons.size(); ++i)
        if (_buttonStates[i]) buttons[i]->SetInteractable(true);
    _buttonStates.clear();
    onUnlock();
}

void CopyWidthToChild::OnRectangleSize() {
    auto* own = Rectangle::Of(Object());
    if (!child || !own) return;
    float width = own->Size().x;
    child->SetSize({width, child->Size().y});
    auto place = child->AnchoredPosition();
    // A closed drawer at -400 whose place grows to 700 goes to -700; an open one at 0 lies within
    // the threshold and stays.
    if (std::abs(place.x) > POSITION_THRESHOLD) child->SetAnchoredPosition({width * float(-direction), place.y});
}

REGISTER_TYPE(VovezDrawerSlider)
REGISTER_TYPE(VovezDrawerLock)
REGISTER_TYPE(CopyWidthToChild)

}
