/*
 * Takes the marble through its turns: it slides along the bar, drops on a touch, key, click or
 * timeout, and goes back to the start when it lands or has been falling too long. curPlayerState
 * says which of these is going on, and OnFrame acts only while the marble waits or falls. A
 * landing uses up a turn; while turns are left the marble waits again, otherwise AnswerQuestions
 * goes to PegboardManager. OnEnter has to come first, as it finds the sprite and the start place
 * that the rest uses.
 */
#include "games/pegboard/disk/PegboardPlayerManager.h"

#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"

namespace Kelvex::Games::Pegboard {

using State = PegboardPlayerStateEnum;

void PegboardPlayerManager::OnEnter() {
    pegboardDiskSprite = pegboardDisk->Object().Find<SpriteRenderer>();
    startColour = pegboardDiskSprite->colour;
    SetMoveBarWidth();
    pegboardPlayerUI->OnEnter();
    amountOfTurns = 0;
    pegboardDisk->kind = BodyKind::Standing;
    pegboardDiskStartLocation = pegboardDisk->Object().Position();
    pegboardDisk->Object().Add<PegboardDiskSettings>().OnEnter(*pegboardDisk, gravityUpMultiplier, gravityDownMultiplier);
}

void PegboardPlayerManager::SetMoveBarWidth() {
    if (!moveBar) return;
    Vec3 scale = moveBar->LocalScale();
    // With a padding of 2 and a width of 10, the bar shrinks to 0.8 of its scale. The present
    // scale is multiplied, so a second call would shrink it again.
    moveBar->SetLocalScale(Vec3(scale.x * (1 - movementPadding / widthToMoveTo), scale.y, scale.z));
}

void PegboardPlayerManager::ProcessJob(const PegboardMessage& message) {
    // Tested first because it is also a PegboardPlayerStateMessage; the other branch would ignore
    // SetMarbles, and the marbles would be lost.
    if (auto* marbles = dynamic_cast<const PegboardPlayerMarblesStateMessage*>(&message)) SetAmountOfTurns(marbles->marbleAmount);
    else if (auto* state = dynamic_cast<const PegboardPlayerStateMessage*>(&message)) ProcessPlayerStateMessage(state->playerStateEnum);
}

void PegboardPlayerManager::ProcessPlayerStateMessage(State state) {
    if (state == State::DropPegboardDisk) return DropPegboardDisk();
    if (state == State::WaitingToDrop) return WaitingToDrop();
    // Only what falls can land: no marble is used twice.
    if (state != State::HitGoal || curPlayerState != State::DropPegboardDisk) return;
    // In this order, since UsedTurn may set WaitingToDrop, which the return would overwrite with
    // HitGoal.
    ReturnPegboardDisk();
    UsedTurn();
}

void PegboardPlayerManager::SetAmountOfTurns(int marbles) {
    amountOfTurns += marbles;
    totalMarblesPlayed += marbles;
    pegboardManager->ProcessJob(PegboardInternalAudioStateMessage(PegboardAudioEnums::MarbleReward));
    pegboardPlayerUI->TurnOnMarbleAmount(marbles);
}

void PegboardPlayerManager::OnFrame() {
    if (curPlayerState == State::WaitingToDrop) {
        if (Time::Seconds() > lastautoDropTimeCheck + autoDropTime || IsToldToDrop()) DropPegboardDisk();
        else SlideDisk();
    } else if (curPlayerState == State::DropPegboardDisk && Time::Seconds() > lastStuckTimeCheck + stuckTimeOut) {
        pegboardManager->ProcessJob(PegboardPlayerStateMessage(State::HitGoal));
    }
}

bool PegboardPlayerManager::IsToldToDrop() {
    // This holds back only the player's input; the timeout in OnFrame drops the marble regardless.
    if (!MayPlay()) return false;
    // A child's other hand may rest on the screen.
    for (auto& touch : Input::Touches())
        if (touch.phase == TouchPhase::Began && !Pointers::IsOverInterface(touch.finger)) return true;
    if (Input::KeyWentDown(Key::Space)) return true;
    return Input::HasMouse() && Input::ButtonWentDown(0) && !Pointers::IsOverInterface();
}

void PegboardPlayerManager::SlideDisk() {
    // There and back is twice the length, so whole trips can be left out: with a length of 4, a
    // way of 13 becomes 5, and PingPong turns that into 3.
    float length = widthToMoveTo - movementPadding;
    // The whole turns that it has made by now don't matter, and would cost precision.
    auto way = float(std::fmod(Time::Seconds() * timeToMoveTowards, 2 * length));
    Vec3 place = pegboardDisk->Object().Position();
    place.x = pegboardDiskStartLocation.x + PingPong(way, length) - length / timeToMoveTowards;
    pegboardDisk->Object().SetPosition(place);
}

void PegboardPlayerManager::WaitingToDrop() {
    lastautoDropTimeCheck = Time::Seconds();
    ChangeColour(endColour, autoDropTime);
    LeaveTrail(false);
    curPlayerState = State::WaitingToDrop;
}

void PegboardPlayerManager::DropPegboardDisk() {
    lastStuckTimeCheck = Time::Seconds();
    ChangeColour(startColour, COLOUR_RETURN_TIME);
    LeaveTrail(true);
    curPlayerState = State::DropPegboardDisk;
    pegboardDisk->kind = BodyKind::Free;
}

void PegboardPlayerManager::ReturnPegboardDisk() {
    LeaveTrail(false);
    curPlayerState = State::HitGoal;
    pegboardDisk->kind = BodyKind::Standing;
    pegboardDisk->SetVelocity(Vec3(0));
    pegboardDisk->SetSpin(Vec3(0));
    pegboardDisk->Object().SetPosition(pegboardDiskStartLocation);
    lastStuckTimeCheck = Time::Seconds();
}

void PegboardPlayerManager::UsedTurn() {
    // With 3 marbles, the first two landings leave 2 and 1, and the marble waits again; the third
    // leaves 0 and ends the drop.
    if (--amountOfTurns > 0) {
        pegboardPlayerUI->TurnOffLastMarble();
        return pegboardManager->ProcessJob(PegboardPlayerStateMessage(State::WaitingToDrop));
    }
    // Set before sending, as ProcessJob may already have put the state back to WaitingToDrop when
    // it returns.
    curPlayerState = State::AnswerQuestions;
    pegboardManager->ProcessJob(PegboardManagerStateMessage(State::AnswerQuestions));
    pegboardPlayerUI->TurnOffLastMarble();
}

void PegboardPlayerManager::ChangeColour(Colour to, float seconds) {
    // A marble dropped early is still fading to endColour; without this, two animations would set
    // the same colour.
    diskColourChangeSequence.Stop();
    diskColourChangeSequence = Animate::Value(
        *pegboardDiskSprite, &SpriteRenderer::colour, [](SpriteRenderer& sprite, Colour colour) { sprite.colour = colour; }, to, seconds);
}

void PegboardPlayerManager::LeaveTrail(bool on) {
    if (!trailRenderer) return;
    // Not from where it landed up to the bar.
    if (!on) trailRenderer->Clear();
    trailRenderer->SetLays(on);
}

REGISTER_TYPE(PegboardPlayerManager)

}
