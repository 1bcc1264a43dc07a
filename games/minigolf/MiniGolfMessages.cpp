/*
 * Reacts to mini golf events with a results popup, play hints, a dog and fireworks. Each class
 * subscribes on MiniGolfEvents, so that object must exist before their start-up methods run. A
 * logged hole result opens the popup, and after the final hole a second screen follows, whose
 * event sets off the fireworks. The popup's timed steps form a chain in which each step stores the
 * following one in _next, so there is one handle to stop. Hints appear once after a correct
 * answer's lockout, and the instructions log decides whether the text is shown as well.
 */
#include "games/minigolf/MiniGolfMessages.h"

#include "core/build/MobilePlatformDetector.h"
#include "core/instructions/InstructionsLogManager.h"
#include "core/language/KelvexLocalizationHelpers.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "games/minigolf/MiniGolfScore.h"
#include "online/user/User.h"

using namespace Engine;
using namespace Kelvex::Games::MiniGolf;
using Kelvex::Localization::KelvexLocalizationHelpers;

void MiniGolfMessageDisplay::OnStarted() {
    panel->SetActive(false);
    MiniGolfEvents::Instance().onCourseResultsLogged.Add({this, &MiniGolfMessageDisplay::DisplayEndOfRoundMessage});
}

void MiniGolfMessageDisplay::DisplayEndOfRoundMessage(const Entry& entry) {
    // Drops whichever step is still waiting, so that a late Hide from the hole before cannot close
    // the new popup.
    _next.Stop();
    // The callbacks capture the entry by copy, because the reference points into the score
    // manager's vector, which may move when the next hole is added. With the default delays and a
    // display time of D seconds, the result shows at 0.2, hides at 0.2 + D, and the final screen
    // comes at 0.7 + D.
    _next = Animate::Call(*this, showResultsDelay, {this, [this, entry] {
                                                        Show(entry, false);
                                                        _next = Animate::Call(*this, SHOW_COURSE_MESSAGE_DURATION, {this, [this, entry] {
                                                                                                                        Hide();
                                                                                                                        if (entry.IsFinalHole) DisplayEndOfGameMessage(entry);
                                                                                                                    }});
                                                    }});
}

// Takes its own copy, since the argument belongs to the callback that is still running while _next
// is overwritten here.
void MiniGolfMessageDisplay::DisplayEndOfGameMessage(Entry entry) {
    _next = Animate::Call(*this, endOfGameMessageDelay, {this, [this, entry] {
                                                             // Lights the fireworks through
                                                             // MiniGolfDecorativeKelvexManager.
                                                             MiniGolfEvents::Instance().onEndOfGameMessageShown();
                                                             Show(entry, true);
                                                             if (endOfGameAudioSource) endOfGameAudioSource->Play();
                                                             _next = Animate::Call(*this, SHOW_COURSE_MESSAGE_DURATION, {this, &MiniGolfMessageDisplay::Hide});
                                                         }});
}

void MiniGolfMessageDisplay::Show(const Entry& entry, bool isFinalScreen) {
    auto score = World::Now().Find<MiniGolfScoreManager>();
    // The final screen gives the total of all holes; without a score manager it falls back to the
    // last hole's points.
    int points = isFinalScreen && score ? score->Results().TotalScore() : entry.Score;
    performanceText->SetText(PerformanceText(entry, isFinalScreen));
    // All formats get the same five arguments in this order, so a change here touches every
    // template. The distance from par loses its sign because the chosen format already says under
    // or over: 2 shots on par 4 and 6 shots on par 4 both pass 2. On the final screen the shots
    // and par are still those of the last hole.
    scoringText->SetText(Utils::SafeString::Format(ScoringFormat(entry, isFinalScreen), points, KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("points", points),
                                                   std::abs(entry.ShotsTaken - entry.Par), entry.ShotsTaken,
                                                   KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("shots", entry.ShotsTaken)));
    // Comes last, so the panel never appears with the texts of the hole before.
    panel->SetActive(true);
}

void MiniGolfMessageDisplay::Hide() { panel->SetActive(false); }

std::string MiniGolfMessageDisplay::PerformanceText(const Entry& entry, bool isFinalScreen) const {
    if (isFinalScreen) return endOfGamePerformanceText.Text();
    if (!entry.ReachedGoal) return performanceFailureMessage.Text();
    // Indexed by the number of shots, hence the doubled "One" for index 0. Three shots give the
    // key "Minigolf/Popup_HoleIn_Three"; five or more are past the end and get the fallback.
    constexpr const char* words[] = {"One", "One", "Two", "Three", "Four"};
    if (entry.ShotsTaken >= int(std::size(words))) return performanceFallbackMessage.Text();
    return Utils::SafeString::Format(performanceTextFormat, Language::Now().Text(std::string("Minigolf/Popup_HoleIn_") + words[entry.ShotsTaken]));
}

// Returns a reference to one of this component's own fields, so nothing is copied. The order of
// the tests matters: a single shot must be caught before the comparison with par, or on par 3 it
// would read as merely under par.
const LocalisedText& MiniGolfMessageDisplay::ScoringFormat(const Entry& entry, bool isFinalScreen) const {
    if (isFinalScreen) return endOfGameScoringMessageFormat;
    if (!entry.ReachedGoal) return didNotFinishMessageFormat;
    if (entry.ShotsTaken == 1) return holeInOneMessageFormat;
    return entry.ShotsTaken < entry.Par ? underParMessageFormat : entry.ShotsTaken == entry.Par ? onParMessageFormat : overParMessageFormat;
}

void DecorativeKelvex::Backflip() {
    constexpr float seconds = 0.7f;
    Animate::Jump(*body, body->Position(), 2.4f, 1, seconds);
    // The turn lasts as long as the jump, so the body lands upright. Setting the angle back to
    // zero lets the next flip start from the same pose instead of from -360.
    Animate::LocalEuler(*body, {-360, 0, 0}, seconds, {.easing = Easing::InOutQuad, .onComplete = {this, [this] { body->SetLocalEuler({0, 0, 0}); }}});
}

/// Once a second at most.
void DecorativeKelvex::Bark() {
    // Contacts and holed balls share this timer. A refused bark leaves it alone, so steady contact
    // cannot put off the next bark for ever.
    if (Time::Seconds() - _lastBark < 1) return;
    _lastBark = Time::Seconds();
    audioSource->PlayOneShot(barkClip);
    Animate::Punch(*body, Animate::Of::Scale, {0.1f, 0.16f, 0.1f}, 0.3f);
}

void DecorativeKelvex::OnContactBegin(Contact& contact) {
    if (contact.other && contact.other->Object().Tag() == PLAYER) Bark();
}

REGISTER_TYPE(MiniGolfMessageDisplay)
REGISTER_TYPE(DecorativeKelvex)

namespace Kelvex::Games::MiniGolf {

namespace InstructionsLog = ::Common::Components::Instructions::InstructionsLogManager;

namespace {
// With nobody signed in, the log is read and written under -1.
int LearnerId() {
    auto user = ::Common::User::Current();
    return user ? user->Id : -1;
}
}

void MiniGolfHintManager::OnCreated() {
    hintTextParent->SetActive(false);
    hintCone->SetActive(false);
}

void MiniGolfHintManager::OnStarted() {
    auto& events = MiniGolfEvents::Instance();
    events.onCorrectAnswerLockoutEnded.Add({this, &MiniGolfHintManager::OnCorrectAnswerLockoutEnded});
    // Raised once the pull is long enough to count, not at the first press.
    events.onBeginDrag.Add({this, [this] { hintCone->SetActive(false); }});
    events.onBallHit.Add({this, [this](const MiniGolfBallHitInfo&) { hintTextParent->SetActive(false); }});
    // From so many points on a child knows how.
    constexpr int mastery = 10;
    // Comes when the game is completed. Two holes on par, at 5 points each, are just enough. The
    // scene name and user must match those in OnCorrectAnswerLockoutEnded, or the text would never
    // stop appearing.
    events.onResultsPropagated.Add({this, [](const MiniGolfCourseResultsContainer& results) {
                                        if (results.TotalScore() >= mastery) InstructionsLog::UpdateInstructionsLog(Scenes::ActiveName(), LearnerId());
                                    }});
}

void MiniGolfHintManager::OnCorrectAnswerLockoutEnded() {
    // Lets only the first call through, however many questions are answered.
    if (std::exchange(_displayedHint, true)) return;
    // Stands before the log is asked, so experienced players get the cone too, but not the text.
    hintCone->SetActive(true);
    if (InstructionsLog::UserHasSeenBefore(Scenes::ActiveName(), LearnerId())) return;
    hintText->SetTerm((Utils::MobilePlatformDetector::IsMobilePlatform() ? mobileHintText : desktopHintText).term);
    hintTextParent->SetActive(true);
    constexpr float readingTime = 12;
    // May fire after a shot has already hidden the text; hiding it twice does no harm, and it is
    // not shown a second time.
    Animate::Call(*this, readingTime, {this, [this] { hintTextParent->SetActive(false); }});
}

void MiniGolfDecorativeKelvexManager::OnCreated() {
    auto& events = MiniGolfEvents::Instance();
    events.onCourseStarted.Add({this, [this](const MiniGolfCourseModel&, bool) { SetPosition(); }});
    events.onBallStopped.Add({this, [this](MiniGolfBallController&, bool reachedHole) {
                                  if (!reachedHole) return;
                                  decorativeKelvex->Backflip();
                                  decorativeKelvex->Bark();
                              }});
    events.onEndOfGameMessageShown.Add({this, [this] {
                                            for (auto& firework : fireworks) firework->Object().SetActive(true);
                                        }});
}

void MiniGolfDecorativeKelvexManager::SetPosition() {
    auto& course = courseManager->CurrentCourse();
    // Falls back to the default place when there is no course yet or the course names no place of
    // its own.
    auto place = course && course->KelvexPlace() ? course->KelvexPlace() : defaultPosTf;
    Object().SetPosition(place->Position());
    Object().SetLocalEuler(place->LocalEuler());
}

REGISTER_TYPE(MiniGolfHintManager)
REGISTER_TYPE(MiniGolfDecorativeKelvexManager)

}
