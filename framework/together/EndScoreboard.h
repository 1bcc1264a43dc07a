#pragma once
#include <map>

#include "engine/describe/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// The table of all players of a match, which fills while they play and stands on the end screen.
namespace EndScreen {
using namespace Engine;

/// One player's row; leaderboards have such rows too.
class PlayerScoreElement : public Component {
public:
    /// None until a score has come.
    std::optional<float> Score;

    static std::string NoScoreText();
    void SetName(const std::string& name) { _name->SetText(name); }
    void SetStillPlaying(const std::string& text);
    /// Nobody plays in a row that was never filled.
    bool StillPlaying() const { return _stillPlayingText && _score->GetText() == *_stillPlayingText; }
    void SetAvatar(int userId);
    void SetIsLocal(int userId);
    bool IsLocalPlayer() const { return _isLocalPlayer; }
    void SetDnf() { _score->SetText(NoScoreText()); }
    void SetUnknown() { _score->SetTerm("Together/NoNews"); }
    void SetScore(float value, const std::string& text);
    void SetRank(int rank);
    void RemoveRank();
    /// Moves it along itself and tilts it.
    void SetOffsets(float position, float degrees);
    void SetColour(Colour colour);
    /// Round the face, for one of a match.
    void SetPlayerColour(Colour colour);

private:
    Ref<Image> _rankIcon, _avatarIcon;
    Ref<Graphic> _rankBar, _background, _playerRing;
    Ref<Text> _name, _score;
    /// By rank; the last ones serve for all others.
    std::vector<AssetRef<Sprite>> _rankIcons;
    std::vector<Colour> _rankColours;
    std::optional<std::string> _stillPlayingText;
    bool _isLocalPlayer = false;
    DESCRIBE(PlayerScoreElement, (Component), _rankIcon, _rankBar, _avatarIcon, _name, _score, _rankIcons, _rankColours, _background, _playerRing)
};

class MultiplayerGameEndScoreboard : public Component {
public:
    static constexpr int DID_NOT_FINISH_SCORE = -1, MAX_NUMBER_OF_PLAYERS = 4;

    /// The scene's; it may be hidden.
    static Ref<MultiplayerGameEndScoreboard> Instance();
    /// A computer opponent has the id -1.
    void AddPlayer(const std::string& name, int slot, int userId);
    /// For games: into the scene's table.
    static void AddBot(int slot);
    void UpdatePlayerName(const std::string& name, int slot) { Row(slot).SetName(name); }
    void UpdatePlayer(int slot, float value, const std::string& scoreText);
    void DnfPlayer(int slot);
    /// Whether this one finishes will never be known here.
    void LosePlayer(int slot);
    void RemovePlayer(int slot) { Row(slot).Object().SetActive(false); }
    /// Who left, or whose line is lost: no score will stand here.
    bool IsOut(int slot) { return !Row(slot).Score && !Row(slot).StillPlaying(); }
    /// From score to place, the highest first.
    std::map<float, int, std::greater<float>> ReturnPlacesForScores() const;
    PlayerScoreElement& Row(int slot);

private:
    /// Puts the rows in order.
    void Rank();
    std::string DefaultScoreText() const;

    Ref<SceneObject> _scoreElementsParent;
    Ref<PlayerScoreElement> _scoreElementTemplate;
    /// By slot.
    std::vector<Ref<PlayerScoreElement>> _scoreElements;
    DESCRIBE(MultiplayerGameEndScoreboard, (Component), _scoreElementsParent, _scoreElementTemplate)
};

}

namespace Multiplayer {
using EndScoreboard = EndScreen::MultiplayerGameEndScoreboard;
}
