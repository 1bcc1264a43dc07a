/*
 * Makes, reads, shapes and writes sounds. PlayTune turns notes written as text into a MIDI file,
 * has fluidsynth play it into a WAV file and reads that back as Samples. Samples keeps its
 * channels interleaved, one value for each channel in every frame, so cuts have to fall between
 * whole frames. The methods that cut, fade or set the loudness change the values in place, and
 * WriteOgg encodes them in memory. What can't be read, written or played is thrown as a ReadError.
 */
#include "tools/pack/Sounds.h"

#include <sndfile.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <sstream>

#include "tools/pack/Sources.h"

namespace Pack {

using Engine::ReadError;

namespace {

// The names of the instruments are read from the same font that fluidsynth plays, so the numbers
// fit.
const std::string soundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
constexpr int ticksPerBeat = 480;

// An open memory file, as libsndfile wants it.
struct Memory {
    std::string bytes;
    sf_count_t at = 0;
};
// In the order that the library expects: length, seek, read, write, tell. Reading gives nothing,
// as the memory is only written to.
SF_VIRTUAL_IO memoryCalls = {
    [](void* m) { return sf_count_t(static_cast<Memory*>(m)->bytes.size()); },
    [](sf_count_t offset, int whence, void* m) {
        auto& memory = *static_cast<Memory*>(m);
        return memory.at = offset + (whence == SEEK_CUR ? memory.at : whence == SEEK_END ? sf_count_t(memory.bytes.size()) : 0);
    },
    [](void*, sf_count_t, void*) { return sf_count_t(0); },
    [](const void* data, sf_count_t count, void* m) {
        auto& memory = *static_cast<Memory*>(m);
        // Grows only when the end is passed; writing further back replaces what is there.
        if (memory.at + count > sf_count_t(memory.bytes.size())) memory.bytes.resize(memory.at + count);
        std::memcpy(memory.bytes.data() + memory.at, data, count);
        memory.at += count;
        return count;
    },
    [](void* m) { return static_cast<Memory*>(m)->at; },
};

/// The numbers of the instruments by their names in lower case, read from the list inside the sound font.
const std::map<std::string, int>& Instruments() {
    static const auto instruments = [] {
        std::map<std::string, int> numbers;
        std::ifstream file(soundFont, std::ios::binary);
        // The list of instruments follows the samples, which make up the bulk of a sound font, so
        // the last megabyte is enough to search. Without the file the text is empty, and so is the
        // map.
        file.seekg(-1 << 20, std::ios::end);
        std::string end(std::istreambuf_iterator<char>(file), {});
        auto at = end.find("phdr");
        if (at == end.npos) return numbers;
        std::uint32_t length = 0;
        std::memcpy(&length, end.data() + at + 4, 4);
        // Each row has 38 bytes: 20 for the name, then two each for number and bank. A name that
        // fills its 20 bytes has no zero at the end, hence strnlen.
        for (std::size_t row = at + 8; row + 38 <= at + 8 + length; row += 38) {
            std::uint16_t number = 0, bank = 0;
            std::memcpy(&number, end.data() + row + 20, 2);
            std::memcpy(&bank, end.data() + row + 22, 2);
            std::string name(end.c_str() + row, strnlen(end.c_str() + row, 20));
            for (char& letter : name) letter = char(std::tolower(letter));
            // WriteVoice sends no bank, so only instruments of bank 0 can be reached by their
            // number.
            if (bank == 0) numbers[name] = number;
        }
        return numbers;
    }();
    return instruments;
}

// The place of a letter in `names` is its distance from C in semitones, and the blanks are the
// black keys. F#5 is 5 + 1 in octave 5, so 12 * 6 + 6 = 78; C4 is 60.
int NoteNumber(const std::string& note) {
    static const std::string names = "C D EF G A B";
    std::size_t at = 0;
    auto step = note.empty() ? names.npos : names.find(char(std::toupper(note[at++])));
    int number = int(step);
    // Signs add up, so C##4 is the same as D4. After them exactly one digit must be left.
    for (; at < note.size() && (note[at] == '#' || note[at] == 'b'); ++at) number += note[at] == '#' ? 1 : -1;
    if (step == names.npos || at + 1 != note.size() || !std::isdigit(static_cast<unsigned char>(note[at])))
        throw ReadError("there is no note '" + note + "'; write C4, F#5 or Bb3");
    return 12 * (note[at] - '0' + 1) + number;
}

struct Track {
    std::string bytes;
    int last = 0;
    // An event starts with the ticks since the one before, seven bits to a byte, highest first,
    // and all bytes but the last have the top bit set: 480 becomes 0x83 0x60. Ticks must not go
    // backwards, or the unsigned difference wraps round.
    void Put(int tick, std::initializer_list<int> event) {
        unsigned wait = unsigned(tick - std::exchange(last, tick));
        std::string length(1, char(wait & 127));
        while (wait >>= 7) length.insert(length.begin(), char(128 | (wait & 127)));
        bytes += length;
        for (int byte : event) bytes += char(byte);
    }
};

/// One instrument's part; gives its length in ticks.
int WriteVoice(Track& track, int channel, int instrument, const std::string& notes) {
    // Words are chords with an optional length in beats, and `-` is a rest. `C4+E4:2 -:1 G4`
    // sounds the chord from tick 0, G4 from 1440, and gives 1920.
    struct Event {
        int tick, status, note;
    };
    std::vector<Event> events;
    int now = 0;
    std::istringstream words(notes);
    for (std::string word; words >> word;) {
        auto colon = word.find(':');
        float beats = colon == word.npos ? 1 : std::strtof(word.c_str() + colon + 1, nullptr);
        // Written this way round it also refuses NaN; text that is no number reads as 0 and is
        // refused too.
        if (!(beats > 0)) throw ReadError("'" + word + "' has no length");
        int end = now + int(std::lround(beats * ticksPerBeat));
        std::istringstream chord(word.substr(0, colon));
        for (std::string note; std::getline(chord, note, '+');)
            if (note != "-") {
                events.push_back({now, 0x90, NoteNumber(note)});
                // Let go a little early, so that the same note can be struck again at once.
                events.push_back({end - 5, 0x80, NoteNumber(note)});
            }
        now = end;
    }
    // A chord is listed note by note, each start with its end, but Put needs the ticks in rising
    // order.
    std::stable_sort(events.begin(), events.end(), [](auto& a, auto& b) { return a.tick < b.tick; });
    track.Put(0, {0xC0 | channel, instrument});
    for (auto& event : events) track.Put(event.tick, {event.status | channel, event.note, 96});
    return now;
}

std::string Beats(int ticks) {
    std::ostringstream beats;
    beats << double(ticks) / ticksPerBeat;
    return beats.str();
}

// MIDI files want the highest byte first: 480 in two bytes is 0x01 0xE0.
std::string BigEndian(std::uint32_t number, int bytes) {
    std::string text;
    while (bytes-- > 0) text += char(number >> 8 * bytes);
    return text;
}

}

Samples Samples::Read(const std::string& path) {
    SF_INFO info{};
    auto* file = sf_open(path.c_str(), SFM_READ, &info);
    if (!file) throw ReadError("can't read the sound " + path);
    Samples samples{std::vector<float>(std::size_t(info.frames) * info.channels), info.samplerate, info.channels};
    sf_readf_float(file, samples.values.data(), info.frames);
    sf_close(file);
    return samples;
}

namespace {

/// The library numbers every stream at random. Without that the same sound is always the same file, and nobody has to
/// fetch it again.
void TakeNumberAway(std::string& ogg) {
    constexpr std::size_t number = 14, checksum = 22, segments = 26;
    auto byte = [&](std::size_t at) { return std::uint8_t(ogg[at]); };
    for (std::size_t page = 0, end; page + segments < ogg.size(); page = end) {
        // A page is a header of 27 bytes, whose last is the number of segments, then one length
        // for each segment, then the segments themselves.
        end = page + segments + 1 + byte(page + segments);
        for (std::size_t i = 1; i <= byte(page + segments); ++i) end += byte(page + segments + i);
        // The checksum covers the whole page with its own field at zero, so it is cleared before
        // the sum and filled in afterwards, lowest byte first.
        ogg.replace(page + number, 4, 4, '\0').replace(page + checksum, 4, 4, '\0');
        std::uint32_t sum = 0;
        for (std::size_t at = page; at < end; ++at) {
            sum ^= std::uint32_t(byte(at)) << 24;
            for (int bit = 0; bit < 8; ++bit) sum = sum << 1 ^ (sum >> 31 ? 0x04c11db7 : 0);
        }
        for (int i = 0; i < 4; ++i) ogg[page + checksum + i] = char(sum >> 8 * i);
    }
}

}

std::string Samples::WriteOgg(double quality) const {
    SF_INFO info{};
    info.samplerate = rate;
    info.channels = channels;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    Memory memory;
    auto* file = sf_open_virtual(&memoryCalls, SFM_WRITE, &info, &memory);
    if (!file) throw ReadError(std::string("can't write a sound: ") + sf_strerror(nullptr));
    // Has to come before the first frames are written.
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // In pieces: the encoder keeps a whole one on its stack.
    const sf_count_t frames = sf_count_t(values.size()) / channels;
    for (sf_count_t at = 0; at < frames; at += 4096)
        sf_writef_float(file, values.data() + at * channels, std::min<sf_count_t>(4096, frames - at));
    // Closing writes out what the encoder still holds; only then are all pages there to be
    // renumbered.
    sf_close(file);
    TakeNumberAway(memory.bytes);
    return memory.bytes;
}

// Times outside the sound are moved to its ends, and a length of 0 or less means up to the end.
// Seconds become whole frames before they are multiplied by the channels, or left and right could
// change places.
void Samples::KeepSeconds(float from, float length) {
    auto frame = [&](float seconds) {
        return std::min(std::size_t(std::max(0.0f, seconds) * float(rate)) * channels, values.size());
    };
    std::size_t start = frame(from), end = length > 0 ? frame(from + length) : values.size();
    values = {values.begin() + std::ptrdiff_t(start), values.begin() + std::ptrdiff_t(end)};
}

namespace {

/// Lets through what the ear makes much of (the K-weighting of ITU-R BS.1770).
class Ear {
public:
    explicit Ear(float rate) {
        // What the head adds to high tones, then what is lost of the lowest.
        double k = std::tan(M_PI * 1681.97445 / rate), q = 0.70717524, high = 1.58486470, middle = 1.25872093;
        double whole = 1 + k / q + k * k;
        _head = {(high + middle * k / q + k * k) / whole, 2 * (k * k - high) / whole, (high - middle * k / q + k * k) / whole,
                 2 * (k * k - 1) / whole, (1 - k / q + k * k) / whole};
        k = std::tan(M_PI * 38.1354709 / rate), q = 0.50032704, whole = 1 + k / q + k * k;
        _low = {1, -2, 1, 2 * (k * k - 1) / whole, (1 - k / q + k * k) / whole};
    }
    double Hear(double value) { return _low.Next(_head.Next(value)); }

private:
    // The b weigh what comes in, the a what went out; `first` and `second` carry the past over to
    // the next value. Each channel therefore needs an Ear of its own.
    struct Filter {
        double b0, b1, b2, a1, a2, first = 0, second = 0;
        double Next(double in) {
            double out = b0 * in + first;
            first = b1 * in - a1 * out + second;
            second = b2 * in - a2 * out;
            return out;
        }
    };
    Filter _head, _low;
};

}

float Samples::Loudness() const {
    // The ear takes what comes within 0.4 seconds together.
    std::size_t frames = values.size() / channels, window = std::size_t(0.4f * float(rate));
    std::vector<double> power(frames + 1);
    for (int channel = 0; channel < channels; ++channel) {
        Ear ear{float(rate)};
        for (std::size_t i = 0; i < frames; ++i) {
            double heard = ear.Hear(values[i * channels + channel]);
            power[i + 1] += heard * heard;
        }
    }
    // From here on power[i] is the sum over the first i frames, and the difference of two entries
    // is the energy between them.
    std::partial_sum(power.begin(), power.end(), power.begin());
    // A sound shorter than the window is still divided by the whole window: a tone of 0.1 seconds
    // comes out about 6 dB below the same tone held for 0.4. The floor of 1e-10 keeps silence from
    // reaching the logarithm of 0.
    double most = power[std::min(frames, window)];
    for (std::size_t end = window; end <= frames; ++end) most = std::max(most, power[end] - power[end - window]);
    return float(-0.691 + 10 * std::log10(std::max(most / double(window), 1e-10)));
}

float Samples::Peak() const {
    float peak = 0;
    for (float value : values) peak = std::max(peak, std::abs(value));
    return peak;
}

void Samples::SetLoudness(float loudness) {
    constexpr float highest = 0.95f;
    float peak = Peak();
    if (peak == 0) return;
    // The peak has the last word: from -22 to -16 asks for a factor of about 2, but a peak of 0.6
    // allows only 0.95 / 0.6 = 1.58. Silence has left above, before the division.
    float louder = std::min(std::pow(10.0f, (loudness - Loudness()) / 20), highest / peak);
    for (float& value : values) value *= louder;
}

// Counts from the back, so the very last value becomes 0; a sound shorter than the time fades over
// its whole length.
void Samples::FadeOut(float seconds) {
    std::size_t length = std::min(values.size(), std::size_t(seconds * float(rate)) * channels);
    for (std::size_t i = 0; i < length; ++i) values[values.size() - 1 - i] *= float(i) / float(length);
}

// The sound begins where it first reaches a quarter of its peak. Silent or empty sounds are found
// to begin at 0 and stay as they are.
void Samples::TrimStart() {
    auto heard = std::ranges::find_if(values, [least = Peak() / 4](float value) { return std::abs(value) >= least; });
    // A few milliseconds lead up to it: cut off hard, it would click.
    std::size_t rise = std::size_t(0.003f * float(rate)) * channels, at = std::size_t(heard - values.begin()) / channels * channels;
    if (at <= rise) return;
    values.erase(values.begin(), values.begin() + std::ptrdiff_t(at - rise));
    for (std::size_t i = 0; i < rise; ++i) values[i] *= float(i) / float(rise);
}

// Rounds up to a whole frame, so that the quieter channel is cut no earlier than the louder one.
// Nothing is left of a silent sound.
void Samples::TrimEnd() {
    std::size_t end = values.size();
    while (end > 0 && std::abs(values[end - 1]) < 0.002f) --end;
    values.resize((end + channels - 1) / channels * channels);
}

// Blends the last third into the first and cuts it off: 9 seconds become 6. The new start is the
// value that followed the new end, so the seam is not heard. The squares of the two weights add up
// to 1, which keeps the power even while unlike sounds cross.
void Samples::CloseRound() {
    std::size_t over = values.size() / channels / 3 * channels, end = values.size() - over;
    for (std::size_t i = 0; i < over; ++i) {
        float part = float(i) / float(over);
        values[i] = values[i] * std::sqrt(part) + values[end + i] * std::sqrt(1 - part);
    }
    values.resize(end);
}

Samples PlayTune(const Node& voices, float beatsPerMinute, bool repeats) {
    std::vector<Track> tracks(1);
    // Microseconds for a beat, sent as three bytes: 120 beats a minute give 500000, or 07 A1 20.
    auto perBeat = std::uint32_t(60'000'000 / beatsPerMinute);
    tracks[0].Put(0, {0xFF, 0x51, 3, int(perBeat >> 16 & 255), int(perBeat >> 8 & 255), int(perBeat & 255)});
    int length = 0;
    for (auto& [name, notes] : voices.members) {
        auto found = Instruments().find(name);
        if (found == Instruments().end()) {
            std::vector<std::string> names;
            for (auto& [instrument, number] : Instruments()) names.push_back(instrument);
            throw ReadError("there is no instrument " + name + Suggest(name, names));
        }
        // Channel 9 is the drums'.
        int channel = int(tracks.size()) - 1;
        // The first track holds only the tempo, so the first voice gets channel 0.
        tracks.emplace_back();
        int own = WriteVoice(tracks.back(), channel + (channel >= 9), found->second, notes.Text());
        // Thirds of a beat do not add up exactly.
        if (repeats && length > 0 && std::abs(own - length) > ticksPerBeat / 8)
            throw ReadError(voices.members[0].first + " plays " + Beats(length) + " beats, " + name + " " + Beats(own) +
                            ": they would not go round together");
        length = std::max(length, own);
    }
    // Time for the last notes to fade.
    for (auto& track : tracks) track.Put(std::max(track.last, length + 4 * ticksPerBeat), {0xFF, 0x2F, 0});

    // The header has 6 bytes: format 1, whose tracks play at the same time, the number of tracks
    // and the ticks in a beat.
    std::string midi = "MThd" + BigEndian(6, 4) + BigEndian(1, 2) + BigEndian(tracks.size(), 2) + BigEndian(ticksPerBeat, 2);
    for (auto& track : tracks) midi += "MTrk" + BigEndian(track.bytes.size(), 4) + track.bytes;
    auto folder = (std::filesystem::temp_directory_path() / "tune-XXXXXX").string();
    // mkdtemp puts the real name into `folder` itself, so the paths are made after it.
    if (!mkdtemp(folder.data())) throw ReadError("can't write to " + folder);
    auto written = folder + "/tune.mid", played = folder + "/tune.wav";
    // The stream is closed at the end of this statement, so the file is complete before fluidsynth
    // opens it.
    std::ofstream(written, std::ios::binary) << midi;
    // It reads only the instruments of this tune, and has no threads that wait busily.
    auto command = "OMP_NUM_THREADS=1 fluidsynth -o synth.dynamic-sample-loading=1 -q -n -i -g 0.6 -r 44100 -F '" + played +
                   "' '" + soundFont + "' '" + written + "' >/dev/null 2>&1";
    if (std::system(command.c_str()) != 0) throw ReadError("fluidsynth can't play the tune");
    auto samples = Samples::Read(played);
    std::filesystem::remove_all(folder);
    if (repeats) {
        // From ticks to values: 8 beats at 120 a minute are 4 seconds, at 44100 Hz 176400 frames
        // and in stereo 352800 values.
        auto end = std::size_t(double(length) / ticksPerBeat * 60 / beatsPerMinute * samples.rate) * samples.channels;
        // What rings on after the last beat is added to the start, where it would be heard when
        // the tune comes round. The tune then keeps its exact length, which TrimEnd would spoil.
        for (std::size_t i = end; i < samples.values.size() && i - end < end; ++i) samples.values[i - end] += samples.values[i];
        samples.values.resize(std::min(end, samples.values.size()));
    } else {
        samples.TrimEnd();
    }
    return samples;
}

std::map<std::string, std::string> FreeSamples() {
    // The package's list of licences has a paragraph for each file.
    std::istringstream list(ReadWhole("/usr/share/doc/sonic-pi-samples/copyright"));
    std::map<std::string, std::string> free;
    std::string file;
    for (std::string line; std::getline(list, line);) {
        // Remembered until the licence of the same paragraph comes; only CC0 lets the file into
        // the map.
        if (line.starts_with("Files:")) file = line.substr(6);
        if (line != "License: CC0") continue;
        auto from = file.find("etc/samples/"), end = file.find(".flac");
        if (from != file.npos && end != file.npos) {
            // The name is what stands between the folder, 12 letters long, and the ending; the
            // installed file lies in another folder under the same name.
            auto name = file.substr(from + 12, end - from - 12);
            free[name] = "/usr/share/sonic-pi/samples/" + name + ".flac";
        }
    }
    return free;
}

}
