/*
 * Plays sounds as voices that move with the real clock, while OpenAL only makes them heard, so
 * that without a device they run on and end just the same. Start adds a voice; Update moves each
 * one on, drops those that are over and hands the rest to the Device, which gives a voice an
 * OpenAL source once its clip is unpacked. The buffers belong to the clips and are shared by their
 * voices. A voice that runs out is played to its end, one that is stopped is cut off.
 */
#include "engine/sound/SoundOutput.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <chrono>
#include <future>

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/sound/AudioMixer.h"
#include "engine/time/Time.h"

namespace Engine {

namespace {
ProcessWide<SoundOutput> output;
// In seconds. Longer clips are unpacked on another thread, the others on the spot.
constexpr float longClip = 3;
}

/// One sound that is being played. It moves with the app's real clock, heard or not.
struct SoundOutput::Voice {
    Ref<AudioSource> source;
    AssetRef<AudioClip> clip;
    Part part = Part::Clip;
    float volume = 1;
    /// Where it stood at that time; a time still to come is its start.
    double position = 0, at = 0;
    // Its OpenAL source, or 0 while it has none.
    ALuint heard = 0;

    // One-shots play once even if their source loops.
    bool Loops() const { return part == Part::Clip && source && source->loop; }
    // From position 2 at time 10, a pitch of 1.5 reaches 5 at time 12, which is 1 in a looping
    // clip of 4 seconds. Before its start a voice stands still. A length of 0 is left out because
    // fmod would give no number.
    double PositionAt(double now) const {
        double reached = position + std::max(0.0, now - at) * (source ? source->pitch : 1);
        return Loops() && clip->Length() > 0 ? std::fmod(reached, clip->Length()) : reached;
    }
    bool IsOverAt(double now) const { return !source || (!Loops() && PositionAt(now) >= clip->Length()); }
};

/// The sound card, with the clips that it has been given.
class SoundOutput::Device {
public:
    // Without a context the voices are never given to OpenAL, and the rest of the class checks for
    // that.
    Device() {
        // Under a test's clock sound would come out in shreds.
        if (Time::IsDriven()) return;
        _device = alcOpenDevice(nullptr);
        _context = _device ? alcCreateContext(_device, nullptr) : nullptr;
        if (!_context || !alcMakeContextCurrent(_context)) Log::Fault("No sound device: the app is silent");
    }
    ~Device() {
        if (_context) {
            // A context must not be current when it is destroyed, and a device closes only after
            // its contexts are gone.
            alcMakeContextCurrent(nullptr);
            alcDestroyContext(_context);
        }
        if (_device) alcCloseDevice(_device);
    }

    /// The device goes on by itself while the app does not.
    void Sleep(bool asleep) {
        if (!_device || !alcIsExtensionPresent(_device, "ALC_SOFT_pause_device")) return;
        auto* change = reinterpret_cast<void (*)(ALCdevice*)>(
            alcGetProcAddress(_device, asleep ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT"));
        if (change) change(_device);
    }

    /// Brings a voice to the ears, as soon as its samples are there.
    void Hear(Voice& voice, double now) {
        if (!_context || now < voice.at) return;
        if (!voice.heard) {
            // While there is no buffer the voice's clock runs on, and the next Update tries again.
            ALuint buffer = BufferOf(voice.clip);
            if (!buffer) return;
            alGenSources(1, &voice.heard);
            // The device may have no source left; the voice goes on unheard and tries again.
            if (alGetError() != AL_NO_ERROR) {
                voice.heard = 0;
                return;
            }
            alSourcei(voice.heard, AL_BUFFER, ALint(buffer));
            alSourcei(voice.heard, AL_SOURCE_RELATIVE, AL_TRUE);
            // A voice that had to wait 0.3 seconds for its samples joins in at 0.3. A lag of up to
            // 0.05 is ignored, so that the clip's beginning is not cut off.
            if (double position = voice.PositionAt(now); position > 0.05) alSourcef(voice.heard, AL_SEC_OFFSET, float(position));
            Adjust(voice);
            alSourcePlay(voice.heard);
        }
        // Done in every Update, so that changes to volume, pitch, looping and mixer levels are
        // heard at once.
        Adjust(voice);
    }

    void Silence(Voice& voice) {
        if (voice.heard) alDeleteSources(1, &voice.heard);
        voice.heard = 0;
    }
    /// The device may be a little behind the clock: it plays the last bit out.
    void LetEnd(Voice& voice) {
        // The clip is held along with the source, so that Tidy does not delete a buffer that is
        // still playing.
        if (voice.heard) _ending.emplace_back(std::exchange(voice.heard, 0), voice.clip);
    }

    /// Lets go of what has ended and of clips that nobody holds any more.
    void Tidy() {
        // Sources go before buffers, because OpenAL does not delete a buffer that a source still
        // uses. The state starts as stopped, so a source that can't be asked is dropped too.
        std::erase_if(_ending, [](auto& ending) {
            ALint state = AL_STOPPED;
            alGetSourcei(ending.first, AL_SOURCE_STATE, &state);
            if (state == AL_STOPPED) alDeleteSources(1, &ending.first);
            return state == AL_STOPPED;
        });
        std::erase_if(_given, [](auto& entry) {
            if (!entry.second.clip.expired()) return false;
            if (entry.second.buffer) alDeleteBuffers(1, &entry.second.buffer);
            return true;
        });
    }

private:
    // A clip's way from samples to buffer. The weak pointer lets the clip go when nobody else
    // holds it.
    struct Given {
        std::weak_ptr<const AudioClip> clip;
        std::future<std::vector<std::int16_t>> samples;
        ALuint buffer = 0;
    };

    void Adjust(const Voice& voice) {
        auto& source = *voice.source;
        // The three factors multiply: 0.5 for the shot, 0.8 for the source and 0.5 from the mixer
        // give 0.2.
        alSourcef(voice.heard, AL_GAIN, std::max(0.0f, voice.volume * source.volume * AudioMixer::Factor(source.group)));
        // OpenAL takes only a pitch above 0.
        alSourcef(voice.heard, AL_PITCH, std::max(0.01f, source.pitch));
        alSourcei(voice.heard, AL_LOOPING, voice.Loops());
    }

    /// 0 while a long clip is still being unpacked on another thread.
    ALuint BufferOf(const AssetRef<AudioClip>& clip) {
        auto& given = _given[clip.get()];
        if (given.buffer) return given.buffer;
        if (!given.samples.valid()) {
            given.clip = clip;
            auto when = clip->Length() > longClip ? std::launch::async : std::launch::deferred;
            given.samples = std::async(when, [clip] { return clip->Unpack(); });
        }
        // Only a thread still at work gives a timeout. A short clip's task is deferred, so it
        // passes here and is unpacked by get() below, on this thread.
        if (given.samples.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return 0;
        auto samples = given.samples.get();
        alGenBuffers(1, &given.buffer);
        alBufferData(given.buffer, clip->Channels() == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                     ALsizei(samples.size() * 2), clip->Rate());
        return given.buffer;
    }

    ALCdevice* _device = nullptr;
    ALCcontext* _context = nullptr;
    std::map<const AudioClip*, Given> _given;
    std::vector<std::pair<ALuint, AssetRef<AudioClip>>> _ending;
};

SoundOutput& SoundOutput::Now() { return *output; }
SoundOutput::SoundOutput() = default;
SoundOutput::~SoundOutput() = default;

// The device is opened with the first sound, so wherever there is a voice there is a _device. A
// new clip replaces the source's old one, while one-shots pile up.
void SoundOutput::Start(AudioSource& source, AssetRef<AudioClip> clip, Part part, float volume, float delay, float from) {
    if (!_device) _device = std::make_unique<Device>();
    if (part == Part::Clip)
        std::erase_if(_voices, [&](Voice& voice) {
            if (voice.source != &source || voice.part != Part::Clip) return false;
            _device->Silence(voice);
            return true;
        });
    // A delay puts the start into the future; until then the voice stands at from.
    _voices.push_back({source, std::move(clip), part, volume, from, Time::RealSeconds() + std::max(0.0f, delay)});
}

void SoundOutput::Stop(const AudioSource& source) {
    std::erase_if(_voices, [&](Voice& voice) {
        if (voice.source != &source) return false;
        _device->Silence(voice);
        return true;
    });
}

bool SoundOutput::IsPlaying(const AudioSource& source) const {
    return std::any_of(_voices.begin(), _voices.end(), [&](auto& voice) {
        // A voice may be over before the next Update removes it, so the clock is asked as well.
        return voice.source == &source && !voice.IsOverAt(Time::RealSeconds());
    });
}

// One-shots have no say here; nothing is given when the clip neither plays nor waits.
std::optional<float> SoundOutput::Position(const AudioSource& source) const {
    double now = Time::RealSeconds();
    for (auto& voice : _voices)
        if (voice.source == &source && voice.part == Part::Clip && !voice.IsOverAt(now))
            return float(voice.PositionAt(now));
    return {};
}

void SoundOutput::Sleep(bool asleep) {
    if (_device) _device->Sleep(asleep);
}

void SoundOutput::Update() {
    if (!_device) return;
    double now = Time::RealSeconds();
    std::erase_if(_voices, [&](Voice& voice) {
        if (!voice.source) return _device->Silence(voice), true;
        if (voice.IsOverAt(now)) return _device->LetEnd(voice), true;
        if (now > voice.at) {
            // Moves the starting point up to now, so that a new pitch counts only from here on.
            // Otherwise a change from 1 to 2 after 10 seconds would jump to 20.
            voice.position = voice.PositionAt(now);
            voice.at = now;
        }
        // One that can't be played is left out, and the others go on.
        if (Guard("sound", voice.source.Get(), [&] { _device->Hear(voice, now); })) return false;
        // Its OpenAL source has to be deleted here, since nothing else knows of it once the voice
        // is gone.
        return _device->Silence(voice), true;
    });
    _device->Tidy();
}

}
