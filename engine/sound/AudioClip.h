#pragma once
#include <string>
#include <vector>

#include "engine/describe/Asset.h"

namespace Engine {

/// A sound or tune, kept as its file was: WAV, FLAC, OGG or MP3.
class AudioClip : public Asset {
public:
    /// Throws a ReadError for bytes that hold no sound.
    static std::shared_ptr<AudioClip> Read(std::string name, std::string file);

    /// In seconds.
    float Length() const { return _rate ? float(double(_frames) / _rate) : 0; }
    int Rate() const { return _rate; }
    int Channels() const { return _channels; }
    /// Its samples, channel by channel in turn. Takes a while for a tune; any thread may ask.
    std::vector<std::int16_t> Unpack() const;

private:
    std::string _file;
    std::int64_t _frames = 0;
    int _rate = 0, _channels = 0;
};

}
