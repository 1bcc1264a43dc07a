#pragma once
#include "core/collections/CollectionLoader.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "online/records/AccountRecords.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// What the app tells of one animal rank.
struct RankIconMapping {
    ::Common::Rank Rank = ::Common::Rank::brown_rat;
    std::string nameFallback, descriptionFallback, populationFallback;
    /// How many must have been earned for it.
    int coins = 0;

    std::string Name() const { return Text("__name", nameFallback); }
    std::string Description() const { return Text("__description", descriptionFallback); }
    /// How many of these animals there are; the first answer is kept.
    const std::string& Population() const;
    /// "brown_rat"
    std::string Code() const;

private:
    std::string Text(const char* suffix, const std::string& fallback) const;
    mutable std::string _population;
    DESCRIBE(RankIconMapping, (), Rank, nameFallback, descriptionFallback, populationFallback, coins)
};

/// All ranks, in their order.
class RankIconMappingContainer : public DataAsset {
public:
    const std::vector<RankIconMapping>& RankIcons() const { return _rankIcons; }

private:
    std::vector<RankIconMapping> _rankIcons;
    DESCRIBE(RankIconMappingContainer, (), _rankIcons)
};

/// One rank in the list of all.
class AnimalRanksListEntry : public Component {
public:
    void SetUp(const RankIconMapping& mapping, AssetRef<Sprite> sprite, int number, bool isPlayerRank);
    const RankIconMapping& Mapping() const { return _mapping; }
    bool IsPlayerRank() const { return _isPlayerRank; }

private:
    Ref<SceneObject> playerRankHighlight;
    Ref<Image> icon;
    Ref<Text> numText, titleText, descriptionText, coinsText, populationText;
    std::string numTextFormat = "#{0}";
    LocalisedText coinsTextFormat{"Vovez/AnimalRanks_CoinsFormat"}, populationTextFormat{"Vovez/AnimalRanks_PopulationFormat"};
    RankIconMapping _mapping;
    bool _isPlayerRank = false;
    DESCRIBE(AnimalRanksListEntry, (Component), playerRankHighlight, icon, numText, titleText, descriptionText, coinsText, populationText,
             numTextFormat, coinsTextFormat, populationTextFormat)
};

/// All animals that one can become, made anew each time it is shown, and scrolled to the learner's own.
class AnimalRanksList : public Component {
public:
    void OnEnabled() override;

private:
    void Fill();
    Routine ScrollTo(Ref<AnimalRanksListEntry> entry);

    AssetRef<RankIconMappingContainer> rankIconMappingContainer;
    Ref<AnimalRanksListEntry> entryTemplate;
    Ref<SceneObject> entriesParent;
    Ref<ScrollView> scrollRect;
    Ref<SceneObject> loadingSpinner;
    Ref<SpriteCollectionLoader> animalRanksLoader;
    DESCRIBE(AnimalRanksList, (Component), rankIconMappingContainer, entryTemplate, entriesParent, scrollRect, loadingSpinner,
             animalRanksLoader)
};

}
