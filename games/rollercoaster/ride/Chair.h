#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "core/effects/ComboNotice.h"
#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/physics/PhysicsHooks.h"
#include "framework/kit/path/DollyController.h"

namespace Kelvex::Games::RollerCoaster {
using namespace Engine;

class RollerCoasterGame;
class TargetMissDetector;

/// The seat: the child's own avatar sits in it, steers it across the track and hits targets with it. Its parent rides
/// along the track.
class Chair : public Component, public ITriggerBegin {
public:
    void OnCreated() override;
    void OnStarted() override { OnDollyTransformChange({}); }
    void OnFrame() override;
    void OnTriggerBegin(Contact& contact) override;

    int Score() const { return _score; }
    int MaxCombo() const { return _maxCombo; }
    int Misses() const { return _misses; }
    bool AvatarLoaded() const { return _avatarLoaded; }

private:
    void OnMiss();
    void OnDollyTransformChange(const GamesFramework::Manager::TransformSystem&);
    void OnRiderSeated();
    /// From -0.5 at the left edge to 0.5 at the right one.
    float Steering();
    void SetScore(int score);
    void SetStreak(int streak);
    void Cheer();

    Ref<RollerCoasterGame> _game;
    Ref<Text> _scoreText, _streakIndicator;
    Ref<Avatar3D::PlacedAvatar> _rider;
    Ref<GamesFramework::Stage::DollyController> _dolly;
    /// It steers half as far to both sides.
    float _trackWidth = 3;
    float _sensitivity = 2;
    /// In one frame.
    float _maxXMove = 0.3f;
    Ref<TargetMissDetector> _missDetector;
    Ref<Kelvex::Common::Effects::ComboNotice> _comboNotice;
    /// Hits in a row from one cheer to the next.
    int _streakGap = 10;
    std::vector<Localization::LocalizedMessage> _streakMessages;
    /// In seconds.
    float _dollyStartOffset = 0.1f;

    bool _avatarLoaded = false;
    int _score = 0, _maxCombo = 0, _streak = 0, _misses = 0;
    std::string _comboTextFormat;
    /// What steers: the pointer once it moves, keys once one is held.
    bool _byKeys = false;
    float _keySteering = 0;
    Vec2 _pointer{0};
    DESCRIBE(Chair, (Component), _game, _scoreText, _rider, _dolly, _trackWidth, _sensitivity,
             _maxXMove, _streakIndicator, _missDetector, _comboNotice, _streakGap, _streakMessages, _dollyStartOffset)
};

}
