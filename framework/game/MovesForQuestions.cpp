#include "framework/game/MovesForQuestions.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Numbers.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace Kelvex::Games::Common {

void MovesForQuestions::OnStarted() {
    _game = World::Now().Find<IGameLifecycle>();
    _home = _placed = Object().LocalPosition();
    _camera = Object().Find<Camera>();
    if (_camera) _homeWidth = _width = _camera->leastWidth, _isUpright = _camera->Aspect() < 1;
}

void MovesForQuestions::FindHome() {
    // While it isn't aside, the game moves it as it likes.
    if (_part == 0) _home = Object().LocalPosition();
    if (!_camera) return;
    if (_camera->leastWidth != _width) _homeWidth = _camera->leastWidth;
    // Its new place comes in the same frame or right after it.
    bool isTurned = _isUpright != (_camera->Aspect() < 1);
    if ((isTurned || _wasTurned) && Object().LocalPosition() != _placed) _home = Object().LocalPosition();
    if (isTurned) _isUpright = !_isUpright, _panelTop = -1;
    _wasTurned = isTurned;
}

void MovesForQuestions::OnFrame() {
    if (!_game) return;
    FindHome();
    // A question that was hidden and comes back does not begin another question time.
    bool isAsked = _game->IsQuestionTime() || (_questions && PanelTop());
    bool isAside = isAsked && !_game->FinishedPlaying();
    _part = Follow(_part, isAside ? 1 : 0, _speed, duration, Time::RealStep());
    if (!isAside && _part < 1e-3f) _part = _speed = 0;
    Vec3 aside = by;
    float shown = wider;
    if (_camera && (sees || with)) {
        if (with) {
            _framing = with->_framing;
            _distance = _camera->SubjectDistance();
        } else {
            if (isAside) Frame();
            _framing.wider = Follow(_framing.wider, _wanted.wider, _widerSpeed, duration, Time::RealStep());
            _framing.lower = Follow(_framing.lower, _wanted.lower, _lowerSpeed, duration, Time::RealStep());
        }
        shown = _framing.wider;
        float back = _camera->orthographic ? 0 : _distance * (shown - 1);
        aside = Object().LocalRotation() * Vec3(0, -_framing.lower * HalfHeight(_distance) * shown, -back);
    }
    _placed = _home + aside * _part;
    if (lowest) _placed.y = std::max(_placed.y, *lowest);
    Object().SetLocalPosition(_placed);
    if (!_camera || !_camera->orthographic) return;
    float usual = 2 * HalfHeight(0) * _camera->Aspect();
    _camera->leastWidth = _width = _part > 0 ? std::lerp(usual, usual * shown, _part) : _homeWidth;
}

float MovesForQuestions::HalfHeight(float distance) const {
    if (_camera->orthographic) return _camera->HalfHeightFor(_homeWidth);
    return std::tan(glm::radians(_camera->FieldOfView() / 2)) * distance;
}

std::optional<float> MovesForQuestions::PanelTop() const {
    float highest = 0, whole = float(Screen::Now().Size().y);
    for (auto& plate : _questions->Object().FindAllBelow<Plate>())
        if (plate->look == PlateLook::Panel) highest = std::max(highest, plate->Box().WorldCorners()[1].y);
    // One that leaves less than a third covers the game.
    if (highest <= 0 || highest > whole * 0.67f) return {};
    return highest / whole * 2 - 1;
}

Bounds MovesForQuestions::Seen() const {
    auto parent = Object().Parent();
    Vec3 eye = parent ? parent->PointToWorld(_home) : _home;
    Quat turn = glm::inverse(Object().Rotation());
    std::vector<Vec3> corners;
    for (auto& renderer : sees->FindAllBelow<Renderer>()) {
        // Sparks fly where they like.
        if (dynamic_cast<ParticleSystem*>(renderer.Get())) continue;
        auto box = renderer->WorldBounds();
        for (int i = 0; i < 8; ++i) corners.push_back(turn * (box.centre + box.size * (Vec3(i & 1, i >> 1 & 1, i >> 2) - 0.5f) - eye));
    }
    return Bounds::Around(corners);
}

void MovesForQuestions::Frame() {
    if (!_questions) _questions = World::Now().Find<Questions::QuestionDisplay>();
    auto top = _questions ? PanelTop() : std::nullopt;
    if (!top) return;
    auto thing = Seen();
    if (thing.size == Vec3(0)) return;
    float half = HalfHeight(thing.centre.z), side = std::max(std::abs(thing.Min().x), std::abs(thing.Max().x)) / _camera->Aspect();
    // In units of the interface. Upright, the buttons and counters take the whole upper edge.
    constexpr float air = 14, buttons = 112;
    float unit = 2 * Canvas::PixelsAUnit() / float(Screen::Now().Size().y);
    float floor = *top + air * unit, ceiling = 1 - (_isUpright ? buttons : air) * unit;
    Framing framing;
    framing.wider = std::max({1.0f, room * thing.size.y / (ceiling - floor) / half, room * side / half});
    framing.lower = (floor + ceiling) / 2 - thing.centre.y / (half * framing.wider);
    // What only bobs up and down is left to do so.
    constexpr float bobs = 0.08f;
    if (*top == _panelTop && std::abs(framing.lower - _wanted.lower) < bobs && std::abs(framing.wider / _wanted.wider - 1) < bobs) return;
    // The first time there is no way to go.
    if (_wanted.lower == 0) _framing = framing;
    _wanted = framing;
    _panelTop = *top;
    _distance = thing.centre.z;
}

REGISTER_TYPE(MovesForQuestions)

}
