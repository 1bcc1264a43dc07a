#pragma once
#include "framework/leaderboards/RadioButtonArray.h"
#include "framework/together/EndScoreboard.h"
#include "online/records/GameMetadata.h"

namespace Kelvex::Leaderboard {
using Synchronisation::LeaderboardResponse;

/// Where a leaderboard stands, for the metrics.
enum class LeaderboardLocation { Unassigned, GameLaunchScreen, GameEndScreen };
DESCRIBE_ENUM(LeaderboardLocation, Unassigned, GameLaunchScreen, GameEndScreen)
std::string ToMetricString(LeaderboardLocation location);

/// The best scores of a game: of everybody, of the school and of friends, each on a tab of its own.
class LeaderboardPanel : public Component {
public:
    /// Asks for all three boards.
    void Initialise(const GamesFramework::Common::GameMetadata& game);
    /// Shows the tab that is chosen.
    virtual void SwitchLeaderboard();

protected:
    enum class RequestState { Waiting, Received, Failed };
    static constexpr int boards = 3;

    virtual void ReceiveWorldLeaderboard(const LeaderboardResponse& board) { Receive(_worldBoardIndex, board); }
    virtual void FailWorldLeaderboard(int, const std::string&) { Fail(_worldBoardIndex); }
    virtual void ReceiveSchoolLeaderboard(const LeaderboardResponse& board) { Receive(_schoolBoardIndex, board); }
    virtual void FailSchoolLeaderboard(int, const std::string&) { Fail(_schoolBoardIndex); }
    virtual void ReceiveFriendsLeaderBoard(const LeaderboardResponse& board) { Receive(_friendBoardIndex, board); }
    virtual void FailFriendsLeaderboard(int, const std::string&) { Fail(_friendBoardIndex); }
    virtual void PopulateLeaderboard(int boardIndex);
    /// What else a row shows.
    virtual void Decorate(EndScreen::PlayerScoreElement&, int, int, bool) {}

    Ref<SceneObject> _loadingTemplate, _noScoresTemplate, _contentPanel;
    Ref<EndScreen::PlayerScoreElement> _playerScoreTemplate, _playerScoreMineTemplate;
    int _maximumEntries = 10;
    Ref<RadioButtonArray> _leaderboardSelector;
    int _worldBoardIndex = 0, _schoolBoardIndex = 1, _friendBoardIndex = 2;
    /// A copy: the game's own may go while an answer is awaited.
    std::optional<GamesFramework::Common::GameMetadata> _game;

private:
    void Receive(int index, const LeaderboardResponse& board);
    void Fail(int index);
    void Add(const Ref<SceneObject>& notice);
    void ShowIfCurrent(int index);

    std::array<LeaderboardResponse, boards> _leaderboards;
    std::array<RequestState, boards> _leaderboardRequestStates{};
    DESCRIBE(LeaderboardPanel, (Component), _loadingTemplate, _noScoresTemplate, _contentPanel, _playerScoreTemplate,
             _playerScoreMineTemplate, _maximumEntries, _leaderboardSelector, _worldBoardIndex, _schoolBoardIndex,
             _friendBoardIndex, SwitchLeaderboard)
};

/// The one that launch screen and end screen use. It opens on the board that says most to the child: friends, then school,
/// then everybody.
class LeaderboardPanel_V2 : public LeaderboardPanel {
public:
    Event<const LeaderboardResponse&> onWorldLeaderboardReceived, onSchoolLeaderboardReceived, onFriendsLeaderboardReceived;
    Event<int, const std::string&> onWorldLeaderboardFailed, onSchoolLeaderboardFailed, onFriendsLeaderboardFailed;

    void OnLeaderboardOpenedByUser() const { Report("open"); }
    void OnLeaderboardClosedByUser() const { Report("close"); }
    void ProcessSelectedTabMetric(int tabIndex) const;
    void SwitchLeaderboard() override;
    void OnStarted() override;

protected:
    void ReceiveWorldLeaderboard(const LeaderboardResponse& board) override;
    void FailWorldLeaderboard(int code, const std::string& message) override;
    void ReceiveSchoolLeaderboard(const LeaderboardResponse& board) override;
    void FailSchoolLeaderboard(int code, const std::string& message) override;
    void ReceiveFriendsLeaderBoard(const LeaderboardResponse& board) override;
    void FailFriendsLeaderboard(int code, const std::string& message) override;
    void Decorate(EndScreen::PlayerScoreElement& row, int place, int count, bool isOwn) override;

private:
    void Propose(int boardIndex);
    std::string TabName(int boardIndex) const;
    void Report(const std::string& event) const;

    Colour startColour, endColour, ownColour;
    /// Taken in turns, so that the rows look scattered.
    std::vector<float> posOffsets{0}, rotOffsets{0};
    LeaderboardLocation leaderboardLocation = LeaderboardLocation::Unassigned;
    std::string _mostRelevantTabName;
    DESCRIBE(LeaderboardPanel_V2, (LeaderboardPanel), startColour, endColour, ownColour, posOffsets, rotOffsets, leaderboardLocation)
};

/// Says of which month the leaderboard is.
class MonthlyLeaderboardButton : public Component {
public:
    void OnEnabled() override;

private:
    Ref<Text> leaderboardText;
    DESCRIBE(MonthlyLeaderboardButton, (Component), leaderboardText)
};

}
