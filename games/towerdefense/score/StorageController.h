#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/physics/FlatColliders.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

/// Name, face and points of one player.
class PlayerScoreUI : public Component {
public:
    void Init(const std::string& nickname, int userId, int score);
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }
    void SetNickname(const std::string& nickname) { m_NickNameLabel->SetText(nickname); }
    void UpdateScore(int score) { m_ScoreLabel->SetText(std::to_string(score)); }
    /// The last change, above 0 with a plus.
    void SetScore(int change);
    void SetPortraitSprite(const AssetRef<Sprite>& face);

    void OnCreated() override;

private:
    void SetShown(bool shown);
    /// Of a learner; the computer's comes by chance.
    void LoadPortrait(int userId);

    Ref<Text> m_NickNameLabel, m_ScoreLabel, m_IncommingScore;
    Ref<SpriteRenderer> m_portrait;
    Colour positiveScoreColor{0.15f, 0.64f, 0.3f, 1}, negativeScoreColor{0.95f, 0.31f, 0.41f, 1};
    /// In the world, wherever the storage stands.
    Vec3 portraitLossyScale{1};
    DESCRIBE(PlayerScoreUI, (Component), m_NickNameLabel, m_ScoreLabel, m_IncommingScore, m_portrait, positiveScoreColor,
             negativeScoreColor)
};

/// The basket beside a lawn. Things in the own one become points.
class StorageController : public Component {
public:
    void Initialize(const std::string& nickname, int userId);
    void UpdateNickname(const std::string& nickname) { m_ScoreUI->SetNickname(nickname); }
    /// Shows a new score and what has changed.
    void DropOnStorage(int score, int change);
    void UpdateScore(int score) { m_ScoreUI->UpdateScore(score); }
    void Highlight(bool on);
    void EnableCollider(bool on) { m_BoxCollider2D->SetOn(on); }
    /// Where the computer's things appear.
    SceneObject& DropPoint() const { return *m_DropPoint; }

    void OnCreated() override;

private:
    Routine Celebrate();

    Ref<PlayerScoreUI> m_ScoreUI;
    Ref<SceneObject> m_DropPoint;
    Ref<FlatCollider> m_BoxCollider2D;
    Ref<SceneObject> m_HighlightFX, m_OnDroItemFX;
    /// For points that are added.
    std::vector<Ref<SceneObject>> stars;
    Ref<AudioSource> mAudioSource;
    DESCRIBE(StorageController, (Component), m_ScoreUI, m_DropPoint, m_BoxCollider2D, m_HighlightFX, m_OnDroItemFX, stars)
};

}
