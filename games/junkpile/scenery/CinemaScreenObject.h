#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "core/timer/Timer.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::Junkpile {
using namespace Engine;

/// A screen in the scenery on which pictures change.
class CinemaScreenObject : public KelvexGameObject {
public:
    void StartPlaying() { ChangeMovie(); }
    void ChangeMovie();
    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr float MOVIE_DURATION = 8;
    std::vector<AssetRef<Sprite>> Movies;
    Ref<SpriteRenderer> _spriteRenderer;
    /// Moves the screen, if it has one. Pictures are shown at its own size, and stand still.
    Ref<Animator> _animator;
    Vec3 _movieScale{1};
    Common::Timer _timer;
    DESCRIBE(CinemaScreenObject, (KelvexGameObject), Movies, _spriteRenderer)
};

}
