#include "framework/game/MovesForQuestions.h"

#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Common {

void MovesForQuestions::OnStarted() {
    _game = World::Now().Find<IGameLifecycle>();
    _home = Object().LocalPosition();
}

void MovesForQuestions::OnFrame() {
    if (!_game) return;
    Vec3 wanted = _game->IsQuestionTime() && !_game->FinishedPlaying() ? by : Vec3(0);
    _aside = Follow(_aside, wanted, _speed, duration, Time::RealStep());
    Object().SetLocalPosition(_home + _aside);
}

REGISTER_TYPE(MovesForQuestions)

}
