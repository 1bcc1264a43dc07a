#pragma once
#include "engine/camera/Camera.h"
#include "framework/game/IGameLifecycle.h"
#include "questions/display/QuestionDisplay.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// On a camera: while a question is up, what the child plays with stays in sight. It comes to the middle of what the low
/// panel leaves free, however high that is and whichever way the screen is held, and the camera goes back as far as needed:
///
///     - {name: Camera, at: [0, 0, -20], Camera: {}, MovesForQuestions: {sees: Balloon}}
///
/// A camera that draws over another one goes along with it, {with: Camera}. `by` moves anything by a distance of its own.
class MovesForQuestions : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    /// So many times as much is seen, and by how many half heights the camera looks lower.
    struct Framing {
        float wider = 1, lower = 0;
    };

    /// A screen that is turned may give it another place.
    void FindHome();
    /// The upper edge of the question's sheet, from -1 to 1 up the screen; none when there is no low one.
    std::optional<float> PanelTop() const;
    void Frame();
    /// The thing as the camera sees it from its own place.
    Bounds Seen() const;
    /// Half of what it shows from there, as far away as that.
    float HalfHeight(float distance) const;

    Ref<SceneObject> sees;
    /// How much room that gets, in times its own size.
    float room = 1;
    Ref<MovesForQuestions> with;
    /// It never gets lower than this, such as the floor of a room.
    std::optional<float> lowest;
    Vec3 by{0};
    /// With `by`, a camera without perspective shows so many times as much from side to side.
    float wider = 1;
    /// About how long it takes, in seconds.
    float duration = 0.25f;

    Ref<IGameLifecycle> _game;
    Ref<Camera> _camera;
    Ref<Questions::QuestionDisplay> _questions;
    Vec3 _home{0}, _placed{0};
    float _homeWidth = 0, _width = 0;
    bool _isUpright = false, _wasTurned = false;
    /// For which sheet it was framed last, and how far away the thing was.
    float _panelTop = -1, _distance = 0;
    Framing _wanted, _framing;
    /// How much of the way it has gone, from 0 to 1.
    float _part = 0, _speed = 0, _widerSpeed = 0, _lowerSpeed = 0;
    DESCRIBE(MovesForQuestions, (Component), sees, room, with, lowest, by, wider, duration)
};

}
