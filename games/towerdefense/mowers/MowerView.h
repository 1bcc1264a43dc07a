#pragma once
#include "engine/animation/Animate.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

/// How a mower looks and feels, and how it is pushed about.
class MowerView : public Component {
public:
    void Idle() { m_AnimatorController->SetTrigger("idle"); }
    void HitDefault() { Show("hit_default", {m_HitParticle}, -1); }
    void HitElectrocute() { Show("hit_electrocute", {m_HitElectrocuteParticle}, -1); }
    void Angry() { Show("angry", {m_RayParticle, m_DarkCloudParticle}, 1); }
    void Tired() { Show("tired", {m_WaterDropParticle}, 1); }

    /// From 0 to 100.
    void UpdateFuelBar(float fuel);
    void ConsumeFuelBar();

    /// By a part of its lane, in half a second.
    void MoveBackWards(float offset);
    /// The same, and onto another lane's height and depth.
    void MoveToLane(float offset, float y, float z);
    bool IsMoving() const { return _move.IsActive(); }
    void StopMoving() { _move.Stop(); }

private:
    static constexpr float MOVE_DURATION = 0.5f;
    /// A mood with its little pictures, before or behind the mower.
    void Show(const char* mood, std::initializer_list<Ref<SpriteRenderer>> particles, int order);

    Ref<Animator> m_AnimatorController;
    Ref<Renderer> m_SpriteRenderer;
    Ref<SpriteRenderer> m_FuelBar;
    Colour m_LowFuelBarColor{1, 0, 0, 1};
    Ref<SpriteRenderer> m_HitParticle, m_HitElectrocuteParticle, m_RayParticle, m_DarkCloudParticle, m_WaterDropParticle;
    Animation _move;
    DESCRIBE(MowerView, (Component), m_AnimatorController, m_SpriteRenderer, m_FuelBar, m_LowFuelBarColor, m_HitParticle,
             m_HitElectrocuteParticle, m_RayParticle, m_DarkCloudParticle, m_WaterDropParticle)
};

}
