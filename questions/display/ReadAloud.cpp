/*
 * Speaks clips from the media cache. ReadAloud fades other sound out, plays its clip and gives the
 * sound back: _audioState tells which stage it is in, _audioTimer bridges the fade, and OnFrame
 * drives that timer and notices when the clip is over. SetContent must choose the clip before Show
 * or Play can use it. QuestionAudio is simpler: it plays on a press, leaves the mixer alone and
 * changes its button's picture meanwhile.
 */
#include "questions/display/ReadAloud.h"

#include "core/audio/SimpleMixer.h"
#include "core/tasks/PersistentTaskRunner.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"
#include "questions/media/QuestionMediaCache.h"
#include "questions/session/RemoteQuestionManager.h"

namespace Kelvex::Questions {

using Audio::SimpleMixer;
using ::Common::User;

namespace {
/// How often sounds have been made quiet: whoever wants them back late must be the last one.
ProcessWide<int> quietTimes;
}

void ReadAloud::SetUp() {
    // Other methods call this too, as they may run before OnCreated. The flag is set first because
    // SetAutoplay below calls SetUp again, which would otherwise recurse without end and add the
    // listeners twice.
    if (std::exchange(_initialized, true)) return;
    _button->SetInteractable(false);
    _button->onClick.Add({this, &ReadAloud::Play});
    _toggle->onChanged.Add({this, &ReadAloud::SetAutoplay});
    SetAutoplay(ShouldAutoplay());
}

bool ReadAloud::ShouldAutoplay() {
    auto user = User::Current();
    return user && user->Settings && user->Settings->autoplay_read_aloud;
}

void ReadAloud::ShowAutoplay(bool on) {
    _toggle->SetSilently(on);
    _icon->SetSprite(on ? _replay : _muted);
}

void ReadAloud::SetAutoplay(bool on) {
    SetUp();
    ShowAutoplay(on);
    auto user = User::Current();
    // Without a user or settings only the look of the switch changes.
    if (!user || !user->Settings) return;
    // Changed locally before the request, so ShouldAutoplay follows at once; a failed request is
    // logged and does not undo it.
    user->Settings->autoplay_read_aloud = on;
    ::Synchronisation::WebAPI::UpdateUserSettings({}, [](int status, const std::string& message, const std::string& body) {
        Log::Error(Format("[SettingsPanelController] Failed to update user settings: ({0}) | {1} | {2}", {status, message, body}));
    });
}

void ReadAloud::SetContent(const std::string& audioPath) {
    SetUp();
    _clip = audioPath.empty() ? nullptr : QuestionAudioCache::Instance().GetMedia(audioPath);
    _button->SetInteractable(_clip != nullptr);
    Object().SetActive(_clip != nullptr);
}

void ReadAloud::Show() {
    SetUp();
    // Each way of answering has a switch of its own.
    if (User::Current()) ShowAutoplay(ShouldAutoplay());
    // A question without a voice ends a quiet that the one before may have left.
    if (_clip && ShouldAutoplay()) Play();
    else if (!_clip) EndQuiet();
}

void ReadAloud::Hide() {
    SetUp();
    // Cleared first, or a fade still under way would start the clip after the question is gone.
    _audioTimer.ClearAllEvents();
    Stop();
    EndQuiet();
}

void ReadAloud::EndQuiet() {
    if (!IsQuiet()) return;
    // Has to be read before the state is reset, since it decides whether the sound can return at
    // once or must wait.
    bool fades = _audioState == AudioState::FadingNonQuestionAudioOut;
    _audioState = AudioState::None;
    if (!fades) return SimpleMixer::Instance().FadeInNonQuestionAudio(_audioTransitionTime);
    // The mixer takes no new fade before the one that runs is over.
    constexpr float spare = 0.1f;
    // Hidden 0.2 seconds into a fade, this waits 0.6 seconds by default. If a Play in between
    // raises the count from 1 to 2, the task still holds 1 and leaves the new quiet alone. It
    // captures values and not this, so it does not need the component to live that long.
    Core::Tasks::PersistentTaskRunner::WaitForSeconds(_audioTransitionTime + spare, [time = *quietTimes, length = _audioTransitionTime] {
        if (time == *quietTimes) SimpleMixer::Instance().FadeInNonQuestionAudio(length);
    });
}

void ReadAloud::Play() {
    SetUp();
    if (!_clip) Log::Error("[ReadAloud] Clip could not be played. Clip: ");
    // Already quiet, so no second fade: the clip starts at once. Without clearing the timer, a
    // fade still running would start it again at its end.
    if (IsQuiet()) {
        _audioTimer.ClearAllEvents();
        return PlayCurrentClip();
    }
    _audioState = AudioState::FadingNonQuestionAudioOut;
    // Outdates any return of the sound that EndQuiet has still pending, also one from another
    // ReadAloud, as the count is shared.
    ++*quietTimes;
    SimpleMixer::Instance().FadeOutNonQuestionAudio(_audioTransitionTime);
    _audioTimer.AddEvent(_audioTransitionTime, {this, &ReadAloud::PlayCurrentClip});
}

void ReadAloud::PlayCurrentClip() {
    Stop();
    Log::Info("In PlayCurrentClip()");
    auto questions = World::Now().Find<Synchronisation::RemoteQuestionManager>();
    // No voice over the spam warning: the clip does not start and the state stays as it was.
    if (questions && questions->SpamWarningScreen() && questions->SpamWarningScreen()->IsActiveInScene()) return;
    _audioState = AudioState::Playing;
    if (_clip) Object().Find<AudioSource>()->PlayOneShot(_clip);
}

void ReadAloud::Stop() { Object().Find<AudioSource>()->Stop(); }

void ReadAloud::OnFrame() {
    _audioTimer.Tick(Time::Step());
    // The state matters here: during the fade the source is silent too, and without that check the
    // quiet would end before the clip began.
    if (_audioState == AudioState::Playing && !Object().Find<AudioSource>()->IsPlaying()) EndQuiet();
}

void QuestionAudio::OnCreated() { _audioButton->onClick.Add({this, &QuestionAudio::PlayAudio}); }

void QuestionAudio::PrepareAudio(const std::string& audioPath) {
    _clip = audioPath.empty() ? nullptr : QuestionAudioCache::Instance().GetMedia(audioPath);
    _audioButton->SetInteractable(true);
    // A word that is only shown has no voice, and no button for it.
    _audioButton->Object().SetActive(_clip != nullptr);
}

void QuestionAudio::PlayAudio() {
    if (!_clip) return Log::Error("[QuestionAudio]: Could not play question audio. Clip: ");
    StopAudio();
    Object().Find<AudioSource>()->PlayOneShot(_clip);
}

void QuestionAudio::StopAudio() { Object().Find<AudioSource>()->Stop(); }

void QuestionAudio::OnFrame() {
    auto& pictures = _buttonPlayingBackgrounds;
    // An empty list counts as not speaking, which also keeps the remainder below from dividing by
    // zero. At 7.9 seconds with three pictures, 7 % 3 = 1 shows the second.
    bool speaks = !pictures.empty() && Object().Find<AudioSource>()->IsPlaying();
    _backgroundImage->SetSprite(speaks ? pictures[std::size_t(Time::Seconds()) % pictures.size()] : _buttonReadyBackground);
}

REGISTER_TYPE(ReadAloud)
REGISTER_TYPE(QuestionAudio)

}
