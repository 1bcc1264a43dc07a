/*
 * Builds the list of ranks each time it is enabled: old entries go, the pictures are awaited, then
 * Fill copies the template once for each mapping and scrolls to the learner's own. A mapping finds
 * its texts by a key made from its rank's code, and has fallbacks for them.
 */
#include "hub/profile/AnimalRanks.h"

#include <charconv>

#include "core/collections/EnumUtil.h"
#include "core/helpers/TransformExtensions.h"
#include "core/helpers/UIExtensions.h"
#include "core/text/SafeString.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

using GamesFramework::Utils::TransformExtensions::DestroyChildren;
using ::Utils::SafeString::Format;

std::string RankIconMapping::Code() const { return GamesFramework::Utils::EnumUtil::NameOf(Rank); }

// For brown_rat and the suffix "__name" the key is "AnimalRanks/brown_rat__name".
std::string RankIconMapping::Text(const char* suffix, const std::string& fallback) const {
    return LocalisedText{"AnimalRanks/" + Code() + suffix, fallback}.Text();
}

const std::string& RankIconMapping::Population() const {
    if (!_population.empty()) return _population;
    _population = Text("__population", "");
    int number = 0;
    auto* end = _population.data() + _population.size();
    // Only text that is a whole number to its very end is regrouped: 12000 becomes 12,000 where
    // commas part the thousands, while "7 million" or a number too big for an int stays as
    // written.
    auto read = std::from_chars(_population.data(), end, number);
    if (read.ec == std::errc() && read.ptr == end) _population = Engine::Format("{0:n0}", {number});
    if (_population.empty()) _population = populationFallback;
    return _population;
}

void AnimalRanksListEntry::SetUp(const RankIconMapping& mapping, AssetRef<Sprite> sprite, int number, bool isPlayerRank) {
    _mapping = mapping;
    _isPlayerRank = isPlayerRank;
    playerRankHighlight->SetActive(isPlayerRank);
    icon->SetSprite(sprite);
    numText->SetText(Format(numTextFormat, number));
    titleText->SetText(mapping.Name());
    descriptionText->SetText(mapping.Description());
    coinsText->SetText(Format(coinsTextFormat, Engine::Format("{0:n0}", {mapping.coins})));
    populationText->SetText(Format(populationTextFormat, mapping.Population()));
}

void AnimalRanksList::OnEnabled() {
    DestroyChildren(*entriesParent);
    if (!animalRanksLoader->Collection) loadingSpinner->SetActive(true);
    animalRanksLoader->OnCollectionLoaded({this, &AnimalRanksList::Fill});
}

void AnimalRanksList::Fill() {
    // It may have been shown more than once while the pictures were on their way.
    DestroyChildren(*entriesParent);
    loadingSpinner->SetActive(false);
    auto user = ::Common::User::Current();
    Ref<AnimalRanksListEntry> own;
    int number = 0;
    for (auto& mapping : rankIconMappingContainer->RankIcons()) {
        auto& entry = Copy(entryTemplate, entriesParent.Get());
        // Names are compared here, not codes. Without a user no entry is marked and nothing
        // scrolls.
        bool isOwn = user && user->RankDisplayName() == mapping.Name();
        entry.SetUp(mapping, animalRanksLoader->Collection->GetSprite(mapping.Code()), ++number, isOwn);
        if (isOwn) own = entry;
    }
    if (own && IsLive()) StartRoutine(*this, ScrollTo(own));
}

Routine AnimalRanksList::ScrollTo(Ref<AnimalRanksListEntry> entry) {
    // The new entries get two frames to be laid out before their place is read. Meanwhile another
    // Fill may have destroyed this one, hence the test before scrolling.
    co_await NextFrame();
    co_await NextFrame();
    if (entry) UIExtensions::ScrollToCenter(scrollRect, *Rectangle::Of(entry->Object()));
}

REGISTER_TYPE(RankIconMapping)
REGISTER_TYPE(RankIconMappingContainer)
REGISTER_TYPE(AnimalRanksListEntry)
REGISTER_TYPE(AnimalRanksList)

}
