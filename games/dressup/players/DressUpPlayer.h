#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/ui/Image.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::DressUp {
using namespace Engine;
using Avatar3D::AvatarItemCategory;
using Item = AssetRef<Avatar3D::AvatarItemAsset>;

/// One of those on the stage: an avatar, with its name and points above. What it wears holds also before the avatar has come.
class DressUpPlayer : public Component {
public:
    static constexpr float AVATAR_SCALE = 1.5f;
    static constexpr int TargetAchievementScore = 125;
    /// What counts, in the order in which it is counted.
    static const std::vector<AvatarItemCategory>& ItemCategories();
    using CategoryScores = std::map<AvatarItemCategory, int>;

    /// Whoever plays; 0 and below are computers.
    void Show(int userId);
    void SetName(const std::string& name);
    void SetIsMine(bool mine, Colour colour);
    bool IsMine() const { return isMine; }

    // Points
    void SetRoundAmount(int rounds) { allRoundsCategoryScoreDict.assign(std::size_t(std::max(rounds, 0)), {}); }
    /// The latest thing of a category is what counts there.
    void SetScore(AvatarItemCategory category, int score, int themeNumber, int currentThemeNumber, bool provideFeedback);
    const CategoryScores& GetRoundCategoryScoreDict(int themeNumber) const { return allRoundsCategoryScoreDict.at(std::size_t(themeNumber)); }
    int RoundScore() const { return roundScore; }
    void SetRoundScore(int score);
    int TotalScore() const { return totalScore; }
    /// Tells of a feat when it is the child's own.
    void SetTotalScore(int score);
    /// Of all rounds so far.
    int SumOfRounds() const;

    // Clothes
    void Wear(const Item& item, const std::string& primaryHex, const std::string& secondaryHex);
    /// Takes off hat and costume.
    void Undress();
    /// What it wears of the things that count.
    std::vector<Item> ReturnDressUpAvatarAssets() const;
    Ref<Avatar3D::AvatarVisualiser> GetVisualiser() const { return avatar->Avatar(); }

    void AnimatorTriggerResponse(const std::string& trigger);
    void GameOver(bool isWinner);
    /// Something is held over it.
    void SetAimedAt(bool aimedAt);

    void OnCreated() override;

private:
    struct Worn {
        Item item;
        Avatar3D::AvatarFeature feature;
    };
    void ShowLabel(const LocalisedText& format, int score);
    void DisplayScoreDifference(int score);
    void Dress(const Avatar3D::AvatarItemAsset* newAsset);
    void OnPlaced();

    Ref<Avatar3D::PlacedAvatar> avatar;
    Ref<Text> nameLabel, scoreDifference, winnerText;
    Ref<Plate> nameBackground;
    /// Lights up at its feet.
    Ref<SceneObject> spot;
    Vec3 scorePunchSize{1.2f}, winnerPunchSize{0.7f};
    /// {0} is the score.
    LocalisedText roundScoreFormat, totalScoreFormat;

    std::string playerName;
    bool isMine = false;
    int roundScore = 0, totalScore = 0;
    /// By round.
    std::vector<CategoryScores> allRoundsCategoryScoreDict;
    std::map<AvatarItemCategory, Worn> _worn;
    Animation _fading, _punching;
    DESCRIBE(DressUpPlayer, (Component), avatar, nameLabel, scoreDifference, winnerText, nameBackground, spot, scorePunchSize, winnerPunchSize,
             roundScoreFormat, totalScoreFormat)
};

}
