/*
 * Turns the verdict on each throw into points, a streak, labels and celebration. UpdateStreak has
 * to run before UpdateScore, because the streak it counts is the factor for the points. MissShot
 * counts misses in a row separately and tells the game or moves the player at set counts. The
 * labels are written from the stored totals, and Pop animates them.
 */
#include "games/basketball/score/ScoreBasketball.h"

#include "core/messaging/MessageBroker.h"
#include "core/text/SafeString.h"
#include "engine/animation/Animate.h"
#include "engine/scenes/Scenes.h"
#include "games/basketball/BasketballGame.h"
#include "games/basketball/court/UpdateLocation.h"
#include "games/basketball/score/BasketballAudio.h"
#include "games/basketball/shooting/Shooter.h"

namespace Kelvex::Games::Basketball {

namespace {

std::string Sprite(int number) { return "<sprite=" + std::to_string(number) + ">"; }
/// The digits of a number, as the typeface shows them.
std::string Sprites(float number) {
    // Decimals are cut off, so 12.9 gives sprite 1 and sprite 2. The number must not be negative,
    // since a minus sign has no digit sprite.
    std::string all;
    for (char digit : std::to_string(int(number))) all += Sprite(digit - '0');
    return all;
}
// Sprites 0 to 9 are the digits, so the signs start at 10.
constexpr int Times = 10, Fire = 11, Ball = 12, Colon = 13, Plus = 14;

void SetText(const Ref<Text>& text, const std::string& value) {
    if (text) text->SetText(value);
}

}

void ScoreBasketball::OnStarted() {
    // The sizes are taken before a Pop can change them, since every later streak Pop starts from
    // them. The English streak label is used unchecked and must be set; the one in the other
    // language may be missing.
    startSize = englishLocales.streakScore->Object().LocalScale();
    if (auto& other = otherLocales.streakScoreOtherLocales) otherStreakStartSize = other->Object().LocalScale();
    ShowEnglishStreak(EnglishStreakDisplayKind::Initial);
    ShowOtherStreak();
    ShowScore(0);
    // Fully clear until the first Pop makes them opaque again.
    for (auto& text : {englishLocales.streakScore, englishLocales.amountAdded, otherLocales.streakScoreOtherLocales,
                       otherLocales.amountAddedOtherLocales})
        if (text) text->SetOpacity(0);
}

void ScoreBasketball::UpdateStreak(bool isStreak) {
    auto& shown = englishLocales.streakScore->Object();
    shown.SetActive(isStreak);
    if (!isStreak) {
        isStreaking = false;
        currentStreak = 0;
        ShowEnglishStreak(EnglishStreakDisplayKind::BrokenPlainText);
        ShowOtherStreak();
        return shooter->ShowFire(false);
    }
    // The first basket only counts; the fire, the sound and the popping label start with the
    // second one in a row.
    if (++currentStreak >= 2) {
        isStreaking = true;
        ShowEnglishStreak(EnglishStreakDisplayKind::ActiveSprites);
        ShowOtherStreak();
        Pop(englishLocales.streakScore, startSize, scaleSize * 1.2f, scaleSize);
        Pop(otherLocales.streakScoreOtherLocales, otherStreakStartSize, scaleSize * 1.2f, scaleSize);
        audio->PlayAudio("Streak");
        shooter->ShowFire(true);
    }
    // Sent at the tenth basket in a row and again at each further one, until a miss sets the
    // streak back to 0.
    if (Scenes::ActiveName() == "Basketball" && currentStreak >= ACHIEVEMENT_STREAK)
        Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Basketball 10x Streak"));
}

void ScoreBasketball::UpdateScore(float amountPoints) {
    ++currentScore;
    // With one point per basket, three baskets in a row add 1, 2 and 3, which makes 6. An amount
    // of 0 still counts as a basket and celebrates, but leaves the points as they are.
    float amount = currentStreak * amountPoints;
    multipliedScore += amount;
    ShowScore(amount);
    for (auto& text : {englishLocales.amountAdded, otherLocales.amountAddedOtherLocales}) Pop(text, Vec3(1), Vec3(1.21f), Vec3(1.1f));
    audio->PlayAudio("Success");
    confetti->Restart();
    mascot->SetTrigger("Backflip");
    audio->DelayAudio("Woof", 0.8f);
    // The game gets the new total, not the amount just added.
    basketball->OnShot(int(multipliedScore));
    missCounter = 0;
}

void ScoreBasketball::MissShot() {
    ++missCounter;
    // With 3 and 6, the third miss in a row only tells the game. The sixth also moves the player,
    // and the count starts again from 0. A basket in between clears it too.
    if (missCounter == amountOfMisses) basketball->OnMiss();
    if (missCounter != updateLocationMisses) return;
    location->UpdatePlayerLocation();
    basketball->OnMiss();
    missCounter = 0;
}

// Reads the total from multipliedScore, so that has to be raised before this is called; the amount
// is only what was just added.
void ScoreBasketball::ShowScore(float amount) {
    SetText(englishLocales.score, Sprite(Ball) + Sprite(Colon) + Sprites(multipliedScore));
    SetText(englishLocales.amountAdded, Sprite(Plus) + Sprites(amount));
    SetText(otherLocales.scoreOtherLocales, ::Utils::SafeString::Format(scoreFormat, int(multipliedScore)));
    SetText(otherLocales.amountAddedOtherLocales, "+ " + std::to_string(int(amount)));
}

void ScoreBasketball::ShowEnglishStreak(EnglishStreakDisplayKind kind) {
    using enum EnglishStreakDisplayKind;
    auto text = kind == BrokenPlainText ? "Streak: " + std::to_string(int(currentStreak))
                                        : (kind == Initial ? Sprite(4) : Sprites(currentStreak)) + Sprite(Times) + Sprite(Fire);
    SetText(englishLocales.streakScore, text);
}

void ScoreBasketball::ShowOtherStreak() {
    SetText(otherLocales.streakScoreOtherLocales, ::Utils::SafeString::Format(streakFormat, int(currentStreak)));
}

void ScoreBasketball::Pop(const Ref<Text>& text, Vec3 from, Vec3 over, Vec3 to) {
    if (!text) return;
    auto* object = &text->Object();
    // A Pop that is still running would go on scaling and fading the same text, so it is stopped
    // first.
    Animate::StopAllOf(*text);
    Animate::StopAllOf(*object);
    object->SetLocalScale(from);
    // The last fade left the text in its end colour, so it is made opaque again.
    text->SetColour({1, 1, 1, 1});
    // The steps follow one another: grow, shrink, fade. They hold copies of what they need,
    // because the caller's text reference and these arguments may be gone when a later step
    // starts.
    Sequence()
        .Append([=, grow = scaleTime] { return Animate::Scale(*object, over, grow); })
        .Append([=, shrink = scaleTimeBack] { return Animate::Scale(*object, to, shrink); })
        .Append([text, clear = alpha, fade = alphaTimer] {
            return Animate::Value(*text, &Graphic::GetColour, &Graphic::SetColour, clear, fade);
        })
        .Start(*text);
}

void ScoreBasketball::NextQuestion() { basketball->NextQuestion(); }

void ScoreBasketball::HideUi() {
    for (auto& text : {englishLocales.streakScore, otherLocales.streakScoreOtherLocales})
        if (text) text->Object().SetActive(false);
}

REGISTER_TYPE(EnglishLocaleScoreUi)
REGISTER_TYPE(OtherLocaleScoreUi)
REGISTER_TYPE(ScoreBasketball)

}
