/*
 * Takes away sweets whose middle has left the visible rectangle. They are found in three ways: a
 * contact with the edge ends, the view changes, or a cut leaves a half outside. All lead to Leave,
 * which plays the effects and has the sweet counted and destroyed. FollowView sets _view and the
 * edge's points together, as IsBeyond must measure against the same rectangle.
 */
#include "games/bubblegum3d/sweets/DestroyerBounds.h"

#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "games/bubblegum3d/Bubblegum3DGame.h"
#include "games/bubblegum3d/guide/BubblegumAudioManager.h"
#include "games/bubblegum3d/gum/DetonatorController.h"
#include "games/bubblegum3d/sweets/CandyObjectCreator.h"
#include "games/bubblegum3d/sweets/CandyObjectSplitter.h"
#include "games/bubblegum3d/view/StarFirework.h"

namespace Kelvex::Games::Bubblegum3D {

void DestroyerBounds::OnCreated() {
    FollowView();
    // A stick on the edge may leave a half that never touches it.
    _splitter->SplitCandy.Add({this, [this](CandyGameObject&, auto& left, auto& right) {
                                   for (auto& half : {left, right})
                                       if (half && IsBeyond(*half)) Leave(*half);
                               }});
}

void DestroyerBounds::FollowView() {
    _view = View();
    // The first corner is repeated to close the line. A view of 8, 5 runs through (8, 5), (8, -5),
    // (-8, -5), (-8, 5) and back.
    _collider->SetPoints({_view, {_view.x, -_view.y}, -_view, {-_view.x, _view.y}, _view});
}

void DestroyerBounds::StartNewLevel() {
    FollowView();
    _collider->SetOn(true);
}

void DestroyerBounds::OnFrame() {
    // The device was turned, or the window pulled.
    if (!_collider->IsOn() || View() == _view) return;
    FollowView();
    // The edge itself has jumped, so sweets may now be outside without having crossed it.
    for (auto& candy : World::Now().FindAll<CandyGameObject>())
        if (IsBeyond(*candy)) Leave(*candy);
}

bool DestroyerBounds::IsBeyond(const CandyGameObject& candy) const {
    // Uses the middle of the bounds, since a half's position is at its outer end. With a view of
    // 8, 5, an offset of (-9, 2) is beyond and (8, 5) is not.
    Vec3 middle = glm::abs(candy.Object().Find<Collider>()->WorldBounds().centre - Object().Position());
    return middle.x > _view.x || middle.y > _view.y;
}

void DestroyerBounds::OnTriggerEnd(Contact& contact) {
    // A sweet that is already going must not get a second firework.
    if (!contact.other || contact.other->Object().IsDoomed()) return;
    // What only touched the edge stays.
    if (auto candy = contact.other->Object().Find<CandyGameObject>(); candy && IsBeyond(*candy)) Leave(*candy);
}

void DestroyerBounds::Leave(CandyGameObject& candy) {
    // Always from below, where it can be seen.
    Vec3 at = Object().Position();
    PlayStarFirework(_starFirework, {std::clamp(candy.Object().Position().x, at.x - _view.x, at.x + _view.x), at.y - _view.y, at.z});
    _destroyer->DestroyCandy(candy.Object());
    _audioManager->PlayStarShatterSound();
    // The sweet is counted by now. If nothing was detonating, its fall is handled as though the
    // detonator had been pushed.
    if (_game->Detonating()) return;
    Log::Error("Destroyed some candy before detonator had been pushed!");
    _detonator->HandleDetonated();
}

REGISTER_TYPE(DestroyerBounds)

}
