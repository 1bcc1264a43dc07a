/*
 * Reads sound files that lie in memory, through libsndfile's virtual input. Read opens a file just
 * to check it and note its length, rate and channels, and the clip keeps the packed bytes. Unpack
 * opens them again each time and turns them into 16-bit samples.
 */
#include "engine/sound/AudioClip.h"

#include <sndfile.h>

#include <cstring>

#include "engine/content/Assets.h"

namespace Engine {

namespace {

/// In seconds. A damaged file may promise years, and more than any memory holds.
constexpr sf_count_t longest = 600;

/// A sound file in memory, as the library wants to read it.
struct SoundFile {
    // Only referred to, so the string must outlive this.
    const std::string& bytes;
    sf_count_t at = 0;
    SF_INFO info{};
    SNDFILE* file = nullptr;

    explicit SoundFile(const std::string& b) : bytes(b) {
        // One table serves all files, since the state comes in through self.
        static SF_VIRTUAL_IO reading{
            [](void* self) { return sf_count_t(static_cast<SoundFile*>(self)->bytes.size()); },
            [](sf_count_t offset, int from, void* self) {
                auto& f = *static_cast<SoundFile*>(self);
                auto size = sf_count_t(f.bytes.size());
                // Kept between 0 and the size, so that the read below never counts a negative
                // rest.
                f.at = std::clamp(offset + (from == SEEK_CUR ? f.at : from == SEEK_END ? size : 0), sf_count_t(0), size);
                return f.at;
            },
            [](void* to, sf_count_t count, void* self) {
                auto& f = *static_cast<SoundFile*>(self);
                count = std::min(count, sf_count_t(f.bytes.size()) - f.at);
                std::memcpy(to, f.bytes.data() + f.at, count);
                f.at += count;
                return count;
            },
            [](const void*, sf_count_t, void*) { return sf_count_t(0); },
            [](void* self) { return static_cast<SoundFile*>(self)->at; }};
        // The library keeps this pointer, so the struct must stay where it is until the file is
        // closed.
        file = sf_open_virtual(&reading, SFM_READ, &info, this);
    }
    ~SoundFile() {
        if (file) sf_close(file);
    }
};

}

std::shared_ptr<AudioClip> AudioClip::Read(std::string name, std::string file) {
    auto clip = std::make_shared<AudioClip>();
    clip->name = std::move(name);
    clip->_file = std::move(file);
    // Reads the clip's own copy, since the argument has been moved from.
    SoundFile sound(clip->_file);
    if (!sound.file) throw ReadError(clip->name + " is no sound: " + sf_strerror(nullptr));
    // The rate counts as 48,000 at most, which allows 28,800,000 frames: 600 seconds at that rate,
    // but 300 at 96,000.
    if (sound.info.frames > longest * std::clamp(sound.info.samplerate, 1, 48'000)) throw ReadError(clip->name + " is cut off or too long");
    if (sound.info.channels > 2) throw ReadError(clip->name + " has more than two channels");
    clip->_frames = sound.info.frames;
    clip->_rate = sound.info.samplerate;
    clip->_channels = sound.info.channels;
    return clip;
}

std::vector<std::int16_t> AudioClip::Unpack() const {
    std::vector<std::int16_t> samples;
    SoundFile sound(_file);
    if (!sound.file) return samples;
    samples.reserve(_frames * _channels);
    // Room for 4096 frames, each with one value per channel. Values beyond 1 are cut before they
    // become integers, which would otherwise overflow.
    std::vector<float> some(4096 * _channels);
    while (auto read = sf_readf_float(sound.file, some.data(), 4096))
        for (sf_count_t i = 0; i < read * _channels; ++i)
            samples.push_back(std::int16_t(std::clamp(some[i], -1.0f, 1.0f) * 32767));
    return samples;
}

REGISTER_LOADER(AudioClip, "sound", [](const AssetFile& file) -> std::shared_ptr<Asset> {
    return AudioClip::Read(file.name, std::string(file.bytes.begin(), file.bytes.end()));
})

}
