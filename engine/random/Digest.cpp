/*
 * Computes digests with OpenSSL and a checksum with zlib; both text digests share one helper that
 * differs only in the algorithm passed in.
 */
#include "engine/random/Digest.h"

#include <openssl/evp.h>
#include <zlib.h>

namespace Engine {

namespace {

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr);
    std::string text;
    // High half of the byte first, and always two digits: 15 becomes "0f".
    for (unsigned i = 0; i < size; ++i) text += {"0123456789abcdef"[digest[i] >> 4], "0123456789abcdef"[digest[i] & 15]};
    return text;
}

}

std::string Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }
std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }

std::uint32_t Crc32(std::string_view bytes) {
    return std::uint32_t(crc32_z(0, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size()));
}

}
