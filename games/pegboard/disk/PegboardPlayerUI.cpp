/*
 * Passes marble pictures between a dim and a lit list by way of the queues that
 * PegboardLights::OnFrame empties; while a picture waits in a queue it is in neither list, so it
 * cannot be picked twice.
 */
#include "games/pegboard/disk/PegboardPlayerUI.h"

namespace Kelvex::Games::Pegboard {

void PegboardPlayerUI::OnEnter() {
    marbleOffList = marbleImages;
    for (auto& image : marbleImages) SetImageOpacity(*image, startingOpacity, false);
}

void PegboardPlayerUI::TurnOnMarbleAmount(int marbleAmount) {
    // With 2 dim pictures and 5 marbles asked for, 2 are queued and the rest is dropped.
    for (; marbleAmount > 0 && !marbleOffList.empty(); --marbleAmount) {
        _lightUpQueue.push_back(marbleOffList.back());
        marbleOffList.pop_back();
    }
}

void PegboardPlayerUI::TurnOffLastMarble() {
    if (marbleOnList.empty()) return;
    _lightOffQueue.push_back(marbleOnList.back());
    marbleOnList.pop_back();
}

Animation PegboardPlayerUI::Turn(Image& image, bool on) {
    (on ? marbleOnList : marbleOffList).push_back(image);
    return Sequence()
        .Append([this, on, shown = &image] { return PegboardLights::Turn(*shown, on); })
        .Join([this, shown = &image] { return Animate::Punch(shown->Object(), Animate::Of::Scale, punch, scaleTweenTime, vibrato, elasticity); })
        .Start(*this);
}

REGISTER_TYPE(PegboardPlayerUI)

}
