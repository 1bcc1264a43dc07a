#pragma once
#include "core/clock/CountdownClock.h"
#include "engine/routines/Routine.h"
#include "engine/ui/Canvas.h"
#include "framework/game/Game.h"
#include "games/towerdefense/players/TowerDefensePlayerInfo.h"

namespace Multiplayer {
class MultiplayerPlayerManager;
}

namespace Kelvex::Games::TowerDefense {

class ItemController;
class ItemsSpawner;
class LanesController;
class MowersSpawner;
class TowerDefenseBotController;
class TowerDefenseMultiplayerGame;

/// Guarding flowers, alone against the computer or with up to three others. Each right answer brings a thing: it stops a
/// mower, or becomes points in the basket. Mowers that get through cost points.
class TowerDefenseGame : public Common::Game {
public:
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Common::Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Common::Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Common::Answer& answer) override;

    // From the lobby
    void AddPlayer(int userId, const std::string& nickName, int playerIndex, const Network::PlayerRef& player);
    void UpdatePlayer(int userId, const std::string& nickName, int playerIndex);
    /// Who leaves during the match keeps lane, basket and score.
    void RemovePlayer(int playerIndex);
    void AddBot(const std::string& nickName, int playerIndex);
    void StartMatch();

private:
    static constexpr int ACHIEVEMENT_SCORE = 50;
    /// So many questions are followed by a hint.
    static constexpr int HINTS = 3;

    TowerDefensePlayerInfo* Find(int playerIndex);
    void Initialize();
    void AskQuestion();
    void FinishQuestions();
    Routine WaitUntilItemIsDroped();
    void ShowHint(bool shown);
    void CountdownExpired() { FinishGame(); }
    void FinishGame();
    int ScoreOf(int playerIndex) const;

    /// In seconds.
    float m_TimeOut = 240;
    Ref<ItemsSpawner> m_ItemsSpawner;
    Ref<MowersSpawner> m_MowersSpawner;
    Ref<LanesController> m_LanesController;
    /// Each beside the lane of its index.
    std::vector<Ref<StorageController>> m_Storages;
    Ref<Kelvex::Common::UI::CountdownClock> m_CountdownClock;
    /// Hidden behind questions.
    Ref<Canvas> m_QuestionsScoreCanvas;
    Ref<TowerDefenseMultiplayerGame> _multiplayer;
    Ref<Multiplayer::MultiplayerPlayerManager> _players;
    Ref<TowerDefenseBotController> m_BotController;
    /// An entry for each place.
    std::vector<TowerDefensePlayerInfo> m_PlayersInfo;
    Ref<SceneObject> m_HowToPlayLabel;

    int mLocalPlayerIndex = 0;
    /// The computer's place; -1 without one.
    int mBotIndex = -1;
    bool mPlaying = false;
    int mQuestionsAsked = 0;
    /// What the child has to put somewhere before the next question comes.
    Ref<ItemController> mItem;
    DESCRIBE(TowerDefenseGame, (Game), m_TimeOut, m_ItemsSpawner, m_MowersSpawner, m_LanesController, m_Storages, m_CountdownClock,
             m_QuestionsScoreCanvas, _multiplayer, _players, m_BotController, m_PlayersInfo, m_HowToPlayLabel)
};

}
