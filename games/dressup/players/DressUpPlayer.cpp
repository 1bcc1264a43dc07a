/*
 * Keeps two records for one avatar on the stage: what it wears, and its points by round and
 * category. Wear and Undress change the first and then dress the model; without a visualiser the
 * record simply waits until OnPlaced applies it. SetScore changes the second and recounts the
 * round's label, whereas the total is handed in through SetTotalScore. SetRoundAmount has to come
 * before SetScore, which drops points for rounds the table does not have.
 */
#include "games/dressup/players/DressUpPlayer.h"

#include <numeric>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/language/ScriptLocalization.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpPlayer)

const std::vector<AvatarItemCategory>& DressUpPlayer::ItemCategories() {
    using enum AvatarItemCategory;
    static const std::vector categories{Headwear, Tops, Bottoms, Feet};
    return categories;
}

void DressUpPlayer::OnCreated() {
    scoreDifference->Object().SetActive(false);
    winnerText->Object().SetActive(false);
    spot->SetActive(false);
    avatar->onPlaced.Add({this, &DressUpPlayer::OnPlaced});
}

void DressUpPlayer::Show(int userId) {
    avatar->Object().SetLocalEuler({0, 180, 0});
    avatar->Object().SetLocalScale(AVATAR_SCALE);
    avatar->Show(userId);
}

void DressUpPlayer::SetIsMine(bool mine, Colour colour) {
    isMine = mine;
    nameBackground->ringColour = colour;
    nameBackground->SetColour(mine ? Colour() : Colour{200 / 255.0f, 128 / 255.0f, 241 / 255.0f, 1});
}

// Points

void DressUpPlayer::SetName(const std::string& name) {
    playerName = name;
    ShowLabel(totalScoreFormat, totalScore);
}

void DressUpPlayer::ShowLabel(const LocalisedText& format, int score) { nameLabel->SetText(playerName + "<br>" + SafeString::Format(format, score)); }

// Overwrites the category's points rather than adding to them, so a hat worth 3 put on after one
// worth 10 leaves 3. With four rounds, theme numbers 0 to 3 are accepted, while -1 and 4 change
// nothing.
void DressUpPlayer::SetScore(AvatarItemCategory category, int score, int themeNumber, int currentThemeNumber, bool provideFeedback) {
    if (themeNumber < 0 || themeNumber >= int(allRoundsCategoryScoreDict.size())) return;
    allRoundsCategoryScoreDict[std::size_t(themeNumber)][category] = score;
    // What comes late counts all the same, but the label is about the present round.
    if (themeNumber != currentThemeNumber) return;
    if (provideFeedback) DisplayScoreDifference(score);
    // Counted afresh from the table, so that what was replaced drops out: 10 for the hat and 3 for
    // the top show 13.
    int sum = 0;
    for (auto& [worn, points] : GetRoundCategoryScoreDict(themeNumber)) sum += points;
    SetRoundScore(sum);
}

void DressUpPlayer::SetRoundScore(int score) {
    roundScore = score;
    ShowLabel(roundScoreFormat, score);
}

// Adds up the table and keeps nothing, so it may be called repeatedly, and points that came late
// for an earlier round are included.
int DressUpPlayer::SumOfRounds() const {
    int sum = 0;
    for (auto& round : allRoundsCategoryScoreDict)
        for (auto& [category, points] : round) sum += points;
    return sum;
}

void DressUpPlayer::SetTotalScore(int score) {
    totalScore = score;
    ShowLabel(totalScoreFormat, score);
    if (isMine && score >= TargetAchievementScore && World::Now().ActiveScene().Name() == "DressUp")
        MessageBroker::Instance().PublishMessage(Message("Reached Target Score in Vure Zadezad"));
}

void DressUpPlayer::DisplayScoreDifference(int score) {
    // Both animations work on the same text, so those of the previous score have to end before
    // opacity and scale are set anew.
    _fading.Stop();
    _punching.Stop();
    auto& text = *scoreDifference;
    text.SetText(std::to_string(score));
    text.Object().SetLocalScale(1);
    text.Object().SetActive(true);
    text.SetOpacity(0);
    // Gives back a function instead of a running animation, so that fading out does not start
    // together with fading in. The captured reference is to the Text itself, which outlives this
    // call.
    auto fade = [&text](float opacity, float seconds) {
        return [&text, opacity, seconds] { return Animate::Value(text, &Graphic::Opacity, &Graphic::SetOpacity, opacity, seconds, {.easing = Easing::Linear}); };
    };
    _fading = Sequence().Append(fade(1, 0.1f)).Append(fade(0, 2)).Start(text);
    _punching = Animate::Punch(text.Object(), Animate::Of::Scale, scorePunchSize, 1, 0);
}

void DressUpPlayer::GameOver(bool isWinner) {
    winnerText->Object().SetActive(isWinner);
    if (!isWinner) return;
    winnerText->SetText(ScriptLocalization::Common::Winner());
    Animate::Punch(winnerText->Object(), Animate::Of::Scale, winnerPunchSize, 2, 0, 0, {.loops = 0});
    AnimatorTriggerResponse("WonGame");
    if (auto visualiser = GetVisualiser()) visualiser->SetBool("Winner", true);
}

void DressUpPlayer::SetAimedAt(bool aimedAt) { spot->SetActive(aimedAt); }

void DressUpPlayer::AnimatorTriggerResponse(const std::string& trigger) {
    if (auto visualiser = GetVisualiser()) visualiser->SetTrigger(trigger);
}

// Clothes

void DressUpPlayer::Wear(const Item& item, const std::string& primaryHex, const std::string& secondaryHex) {
    _worn[item->category] = {item, {item->name, {primaryHex, secondaryHex}}};
    Dress(item.get());
}

void DressUpPlayer::Undress() {
    using enum AvatarItemCategory;
    // The entries stay, with a feature that says "No …", because Dress writes just what is
    // recorded; erasing them would leave the old hat on the model. The null item keeps them out of
    // ReturnDressUpAvatarAssets.
    for (auto& [category, nothing] : {std::pair{Outfits, "No Outfit"}, {Headwear, "No Headwear"}}) _worn[category] = {nullptr, {nothing, {}}};
    Dress(nullptr);
}

// With nothing recorded, the avatar keeps the look it came with.
void DressUpPlayer::OnPlaced() {
    if (!_worn.empty()) Dress(nullptr);
}

void DressUpPlayer::Dress(const Avatar3D::AvatarItemAsset* newAsset) {
    auto visualiser = GetVisualiser();
    if (!visualiser) return;
    auto model = visualiser->CurrentModel();
    // Writes the whole record, not just the newest thing, since a model that has just been placed
    // has none of it yet. Categories without an entry stay as they are.
    for (auto& [category, worn] : _worn) (*model.features)[Avatar3D::NameOf(category)] = worn.feature;
    visualiser->ValidateAndFullyLoadAvatarVisuals(model, newAsset);
}

// The order is that of ItemCategories, not of the map. An outfit is left out even when worn, as it
// is not among those categories.
std::vector<Item> DressUpPlayer::ReturnDressUpAvatarAssets() const {
    std::vector<Item> items;
    for (auto category : ItemCategories())
        if (auto found = _worn.find(category); found != _worn.end() && found->second.item) items.push_back(found->second.item);
    return items;
}

}
