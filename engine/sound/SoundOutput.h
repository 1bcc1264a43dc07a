#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/sound/AudioSource.h"

namespace Engine {

/// What is being heard, and the device that it goes to. Only audio sources and the frame loop use it.
class SoundOutput {
public:
    static SoundOutput& Now();
    SoundOutput();
    ~SoundOutput();

    /// Once a frame: moves every sound on and passes changed volumes and pitches to the device.
    void Update();
    /// Silence while the device has put the app to sleep; then all goes on where it was.
    void Sleep(bool asleep);

    enum class Part { Clip, OneShot };
    /// A source has one clip, which a new one replaces, and any number of one-shots.
    void Start(AudioSource& source, AssetRef<AudioClip> clip, Part part, float volume, float delay, float from);
    void Stop(const AudioSource& source);
    bool IsPlaying(const AudioSource& source) const;
    /// Where the source's clip stands; none when it does not play.
    std::optional<float> Position(const AudioSource& source) const;

private:
    struct Voice;
    class Device;
    std::vector<Voice> _voices;
    std::unique_ptr<Device> _device;
};

}
