/*
 * Checks and issues signed tickets in the form of JSON Web Tokens. Check verifies the signature
 * over the encoded text and then hands the text to Believe, which reads the payload without regard
 * to the signature. TicketSigner builds the same form with its private key, and its PublicKey is
 * what the constructor of Tickets takes. Both keep their key through Hold, which ties it to
 * OpenSSL's release function.
 */
#include "rooms/Tickets.h"

#include <openssl/evp.h>

#include <nlohmann/json.hpp>
#include <stdexcept>

namespace Rooms {

namespace {

using Json = nlohmann::json;
// The alphabet for URLs, as tokens use it. There is no "=" in it, so FromBase64 turns padded text
// down.
constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

std::string ToBase64(std::string_view bytes) {
    std::string text;
    unsigned bits = 0;
    int count = 0;
    // Each byte adds 8 bits, and each 6 give a digit. The byte 255 gives 63, "_", and its last two
    // bits, filled up with zeros, give 48, "w".
    for (unsigned char byte : bytes)
        for (bits = bits << 8 | byte, count += 8; count >= 6; count -= 6) text += digits[bits >> (count - 6) & 63];
    if (count) text += digits[bits << (6 - count) & 63];
    return text;
}

/// Empty for a text that is no base64.
std::string FromBase64(std::string_view text) {
    std::string bytes;
    unsigned bits = 0;
    int count = 0;
    for (char letter : text) {
        auto digit = digits.find(letter);
        if (digit == digits.npos) return "";
        bits = bits << 6 | unsigned(digit);
        // The way back: "_w" is 63 and 48, together 4080 in 12 bits; shifted right by 4 that is
        // 255. The bits left over are dropped.
        if ((count += 6) >= 8) bytes += char(bits >> (count -= 8));
    }
    return bytes;
}

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

Key Hold(EVP_PKEY* key) {
    if (!key) throw std::invalid_argument("not a key for tickets");
    return {key, EVP_PKEY_free};
}

using Digest = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

bool IsSigned(std::string_view text, std::string_view signature, const Key& key) {
    Digest digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // No digest is named because Ed25519 does its own hashing and takes the text in one piece.
    // Errors are negative, hence the comparison with 1.
    return EVP_DigestVerifyInit(digest.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(digest.get(), Bytes(signature), signature.size(), Bytes(text), text.size()) == 1;
}

}

Tickets::Tickets(std::string_view publicKey) {
    auto raw = FromBase64(publicKey);
    _key = Hold(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, Bytes(raw), raw.size()));
}

// A ticket is header.payload.signature; the header is not ours to believe.

Ticket Tickets::Check(std::string_view text, double now) const {
    // The signature covers everything before the last dot, still encoded.
    auto second = text.rfind('.');
    if (second == text.npos || !IsSigned(text.substr(0, second), FromBase64(text.substr(second + 1)), _key))
        return {.state = Ticket::Invalid};
    return Believe(text, now);
}

Ticket Tickets::Believe(std::string_view text, double now) {
    Ticket ticket{.state = Ticket::Invalid};
    auto second = text.rfind('.'), first = text.find('.');
    // Equal when there is one dot or none.
    if (first == second) return ticket;
    // Broken JSON gives a discarded value instead of an exception; at() then throws below, and the
    // ticket stays Invalid.
    auto payload = Json::parse(FromBase64(text.substr(first + 1, second - first - 1)), nullptr, false);
    try {
        if (payload.at("aud") != "rooms") return ticket;
        ticket.user = payload.at("sub").get<std::string>();
        ticket.organisation = payload.value("organisation_id", 0);
        // Set last, so a missing or mistyped field before it leaves the ticket Invalid. A ticket
        // that expires exactly now is Expired.
        ticket.state = payload.at("exp").get<double>() > now ? Ticket::Good : Ticket::Expired;
    } catch (const Json::exception&) {
    }
    return ticket;
}

TicketSigner::TicketSigner() : _key(Hold(EVP_PKEY_Q_keygen(nullptr, nullptr, "ED25519"))) {}

std::string TicketSigner::PublicKey() const {
    // Ed25519 has public keys of 32 bytes and signatures of 64, so both buffers have a fixed size.
    std::string raw(32, '\0');
    auto size = raw.size();
    EVP_PKEY_get_raw_public_key(_key.get(), reinterpret_cast<unsigned char*>(raw.data()), &size);
    return ToBase64(raw);
}

std::string TicketSigner::Sign(const Ticket& ticket, double expires) const {
    Json payload{{"aud", "rooms"},
                 {"sub", ticket.user},
                 {"organisation_id", ticket.organisation},
                 {"exp", std::int64_t(expires)}};
    auto text = ToBase64(R"({"alg":"EdDSA","typ":"JWT"})") + "." + ToBase64(payload.dump());
    std::string signature(64, '\0');
    auto* bytes = reinterpret_cast<unsigned char*>(signature.data());
    auto size = signature.size();
    Digest digest(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    if (EVP_DigestSignInit(digest.get(), nullptr, nullptr, nullptr, _key.get()) != 1 ||
        EVP_DigestSign(digest.get(), bytes, &size, Bytes(text), text.size()) != 1)
        throw std::runtime_error("a ticket could not be signed");
    return text + "." + ToBase64(signature);
}

}
