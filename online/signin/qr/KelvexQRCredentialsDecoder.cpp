/*
 * Cuts a card's text at its two marks, turns both parts from Base64 and reports the outcome
 * through events.
 */
#include "online/signin/qr/KelvexQRCredentialsDecoder.h"

#include "engine/text/Base64.h"

namespace Kelvex::Login::QR {

std::optional<std::string> KelvexQRCredentialsDecoder::Base64Decode(std::string_view text) {
    return text.empty() ? std::nullopt : std::optional(FromBase64(text));
}

void KelvexQRCredentialsDecoder::Decode(std::string payload) {
    if (payload.empty()) return onDecodeFailed(QRDecodeFailReason::StringNullOrEmpty);
    std::string_view text = payload;
    // Without a "?" the search for "#" begins at the end and finds nothing, so one check of `cut`
    // covers both marks. In "?bWlh#bW9vbg==" `query` is 0 and `cut` is 5, which gives "bWlh" and
    // "bW9vbg==".
    auto query = text.find('?'), cut = text.find('#', std::min(query, text.size()));
    if (cut == text.npos) return onDecodeFailed(QRDecodeFailReason::InvalidCode);
    auto username = Base64Decode(text.substr(query + 1, cut - query - 1)), password = Base64Decode(text.substr(cut + 1));
    if (!username || !password) return onDecodeFailed(QRDecodeFailReason::InvalidCode);
    onDecodeSuccess(*username, *password);
}

REGISTER_TYPE(KelvexQRCredentialsDecoder)

}
