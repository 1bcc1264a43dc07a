/*
 * Checks that music is back at full volume after a reader is hidden, whether its fade or its voice
 * was interrupted, and whether Hide was called or the object was just switched off.
 */
#include "questions/display/ReadAloud.h"

#include "core/audio/SimpleMixer.h"
#include "core/audio/SimpleMixerSource.h"
#include "engine/ui/tests/UiFixture.h"
#include "questions/media/QuestionMediaCache.h"

namespace {

using namespace Kelvex::Questions;
using namespace Kelvex::Audio;

/// Two seconds of silence.
std::shared_ptr<AudioClip> Voice() {
    // One byte a sample on one channel: 16000 bytes at 8000 a second last two seconds.
    constexpr std::uint32_t rate = 8000, size = 2 * rate;
    // Takes the value's lowest bytes first, as a WAV file wants them; this relies on a
    // little-endian machine.
    auto number = [](std::uint32_t value, int bytes) { return std::string(reinterpret_cast<const char*>(&value), std::size_t(bytes)); };
    // The RIFF length counts what follows it: 4 bytes for "WAVE", 24 for the format chunk, 8 for
    // the data header, then the samples, here 16036. In unsigned 8-bit sound 0x80 is the middle,
    // hence silence.
    return AudioClip::Read("voice", "RIFF" + number(36 + size, 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) + number(rate, 4) +
                                        number(rate, 4) + number(1, 2) + number(8, 2) + "data" + number(size, 4) + std::string(size, '\x80'));
}

struct ReadAloudTest : UiTest {};

TEST_F(ReadAloudTest, HiddenHalfWayTheMusicIsBack) {
    auto& band = SceneObject::Create("band");
    band.Add<AudioSource>();
    auto& music = Add<SimpleMixerSource>(band, {{"Channel", "Music"}});
    SimpleMixer::Instance().EnableAudioForNonSpellingGame();
    With<Button>("speak", *canvas, {50, 50});
    With<Toggle>("auto", *canvas, {50, 50});
    With<Image>("icon", *canvas, {50, 50});
    auto& reader = With<ReadAloud>("reader", *canvas, {50, 50}, {{"_button", "speak"}, {"_toggle", "auto"}, {"_icon", "icon"}});
    // Put in the cache under the path that SetContent asks for, so nothing is downloaded.
    QuestionAudioCache::Instance().CacheMedia("voice", Voice());
    // While the music still fades out, and while the voice speaks; with the question, or with the whole game
    for (auto [after, hides] : {std::pair{0.2f, true}, {1.0f, true}, {1.0f, false}}) {
        reader.SetContent("voice");
        reader.Show();
        // Called directly, so the test does not depend on the autoplay setting.
        reader.Play();
        // The fade takes 0.5 seconds: 0.2 falls inside it, and 1.0 is half a second into the
        // voice.
        Pass(after);
        EXPECT_LT(music.ActualVolume(), 0.9f);
        if (hides) reader.Hide();
        // In the last case this alone has to end the quiet, by way of OnDisabled.
        reader.Object().SetActive(false);
        // Enough for the slowest way back: 0.6 seconds until the first fade is surely over, then
        // 0.5 to fade in.
        Pass(2);
        EXPECT_EQ(music.ActualVolume(), 1) << after << hides;
    }
}

}
