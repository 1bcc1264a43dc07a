/*
 * Checks the card's text from both ends: hand-made texts go through the decoder, and the cards
 * that the school's server prints are read back from their pictures. The decoder's events are
 * collected and compared with what is expected.
 */
#include <gtest/gtest.h>
#include <httplib.h>

#include "engine/device/QrCode.h"
#include "engine/drawing/Picture.h"
#include "engine/text/Base64.h"
#include "online/signin/qr/KelvexQRCredentialsDecoder.h"
#include "school/School.h"

namespace Kelvex::Login::QR {

// "refused 0" stands for StringNullOrEmpty, "refused 1" for InvalidCode, and "unreadable" for an
// exception. A "#" before the "?" doesn't count, and an empty part is refused. Of two question
// marks the second falls into the name, where it is no Base64. A password may itself hold "#" and
// "?", since Base64 uses neither.
TEST(CardTest, HoldsNameAndPassword) {
    using Engine::ToBase64;
    struct Case { std::string text, outcome; };
    for (auto& [text, outcome] : {
             Case{"?" + ToBase64("mia") + "#" + ToBase64("moon"), "mia moon"},
             {"https://www.kelvex.example/qr?" + ToBase64("Siân ŵ") + "#" + ToBase64("pâs#?"), "Siân ŵ pâs#?"},
             {"", "refused 0"},
             {"abc", "refused 1"},
             {"#" + ToBase64("moon") + "?", "refused 1"},
             {"x?abc", "refused 1"},
             {"?#" + ToBase64("moon"), "refused 1"},
             {"?" + ToBase64("mia") + "#", "refused 1"},
             {"x??" + ToBase64("mia") + "#" + ToBase64("moon"), "unreadable"},
             {"?bWl#bW9vbg==", "unreadable"},
             {"?bWlh#bW9vbg=", "unreadable"}}) {
        std::string heard;
        KelvexQRCredentialsDecoder decoder;
        // Both handlers append, so a second event for the same text would show up as a wrong
        // outcome.
        decoder.onDecodeSuccess.Add([&](std::string name, std::string password) { heard += name + " " + password; });
        decoder.onDecodeFailed.Add([&](QRDecodeFailReason reason) { heard += "refused " + std::to_string(int(reason)); });
        try {
            decoder.Decode(text);
        } catch (const std::exception& error) {
            heard += "unreadable";
            // The error's text may end up in a log, so it must not give away the password.
            EXPECT_EQ(std::string(error.what()).find("moon"), std::string::npos);
        }
        EXPECT_EQ(heard, outcome) << text;
    }
}

TEST(CardTest, TheSchoolPrintsOneForEachPupil) {
    School::Server school;
    auto page = httplib::Client("127.0.0.1", school.Port()).Get("/cards");
    ASSERT_TRUE(page);
    std::vector<std::string> names;
    KelvexQRCredentialsDecoder decoder;
    decoder.onDecodeSuccess.Add([&](std::string name, std::string) { names.push_back(name); });
    const std::string start = "base64,";
    // The pictures stand in the page itself as Base64, up to the closing quote. Moving `at` past
    // the marker makes the next search find the following picture.
    for (auto at = page->body.find(start); at != std::string::npos; at = page->body.find(start, at)) {
        at += start.size();
        auto png = Engine::FromBase64(std::string_view(page->body).substr(at, page->body.find('\'', at) - at));
        // A picture without a readable code gives an empty text, which the decoder refuses, so its
        // name is missing from the list below.
        decoder.Decode(ReadQrCode(Picture::Decode({reinterpret_cast<const std::uint8_t*>(png.data()), png.size()})).value_or(""));
    }
    EXPECT_EQ(names, (std::vector<std::string>{"sa12", "mia", "gwen", "noah", "zara", "le34"}));
}

}
