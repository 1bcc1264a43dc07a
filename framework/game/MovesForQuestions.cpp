#include "framework/game/MovesForQuestions.h"

#include "engine/maths/Numbers.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Common {

void MovesForQuestions::OnStarted() {
    _game = World::Now().Find<IGameLifecycle>();
    _home = Object().LocalPosition();
    _camera = Object().Find<Camera>();
    if (_camera) _homeWidth = _camera->leastWidth;
}

void MovesForQuestions::OnFrame() {
    if (!_game) return;
    bool isAside = _game->IsQuestionTime() && !_game->FinishedPlaying();
    _part = Follow(_part, isAside ? 1 : 0, _speed, duration, Time::RealStep());
    Object().SetLocalPosition(_home + by * _part);
    if (!_camera || !_camera->orthographic) return;
    float shown = std::max(_homeWidth, 2 * _camera->halfHeight * _camera->Aspect());
    _camera->leastWidth = _part > 0 ? std::lerp(shown, shown * wider, _part) : _homeWidth;
}

REGISTER_TYPE(MovesForQuestions)

}
