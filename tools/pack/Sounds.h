#pragma once
#include <string>
#include <vector>

#include "tools/pack/Node.h"

namespace Pack {

/// Sound as numbers from -1 to 1, channel by channel in turn.
struct Samples {
    std::vector<float> values;
    int rate = 44100, channels = 1;

    static Samples Read(const std::string& path);
    /// The quality goes from 0 to 1.
    std::string WriteOgg(double quality = 0.4) const;
    void KeepSeconds(float from, float length);
    /// How loud it seems to the ear at its loudest place, in decibels; a full tone of 1 kHz has -3.
    float Loudness() const;
    /// Makes it seem so loud, or as loud as it can be without distortion.
    void SetLoudness(float loudness);
    void FadeOut(float seconds);
    /// Cuts off what is hardly heard at the beginning, so that it sounds together with what it belongs to.
    void TrimStart();
    /// Cuts off the silence at the end.
    void TrimEnd();
    /// Fades its last third into its beginning, so that it can go round and round.
    void CloseRound();
    float Seconds() const { return float(values.size()) / float(rate * channels); }
    float Peak() const;
};

/// Plays a tune that is written as notes, instrument by instrument:
///
///     {marimba: C5 E5 G5:2 - C5+E5+G5:4, glockenspiel: ...}
///
/// A note is its name and octave and, behind a colon, its beats (1 unless told); "-" is a rest, "+" joins the
/// notes of a chord. Throws a ReadError that says what is wrong. A tune that repeats ends exactly on its last
/// beat, with what still rings laid over its start; its instruments have to play equally long.
Samples PlayTune(const Node& voices, float beatsPerMinute, bool repeats);

/// The samples that may be used freely, by name, with their files.
std::map<std::string, std::string> FreeSamples();

}
