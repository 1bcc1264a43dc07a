/*
 * Eases the view back and down while a question is up, and to its usual place again afterwards.
 */
#include "games/kiteboarding/QuestionView.h"

namespace Kelvex::Games::Kiteboarding {

void QuestionView::OnStarted() { OnFrame(); }

void QuestionView::OnFrame() {
    _part = Follow(_part, _game->IsQuestionTime() ? 1 : 0, _speed, _duration, Time::RealStep());
    Object().SetLocalPosition({0, 0, -_back * _part});
    Object().SetLocalEuler({_down * _part, 0, 0});
}

REGISTER_TYPE(QuestionView)

}
