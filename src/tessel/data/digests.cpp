/*
 * Hashes bytes in one call to zlib or OpenSSL; md5() and sha256() differ just in the algorithm
 * they hand to digest(), which spells the result in hexadecimal.
 */
#include "tessel/data/digests.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <zlib.h>

namespace tessel {
namespace {

std::string digest(std::string_view data, const EVP_MD* kind) {
    // Room for the longest digest OpenSSL has; length then tells how many bytes were filled, 16
    // for MD5 and 32 for SHA-256.
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned int length = 0;
    EVP_Digest(data.data(), data.size(), digest, &length, kind, nullptr);
    std::string result;
    for (unsigned int i = 0; i < length; ++i)
        result += fmt::format("{:02x}", digest[i]);
    return result;
}

}  // namespace

uint32_t crc32(std::string_view data, uint32_t before) {
    // crc32_z takes the length as a size_t, where zlib's plain crc32 takes a narrower uInt.
    return static_cast<uint32_t>(crc32_z(before, reinterpret_cast<const Bytef*>(data.data()), data.size()));
}

std::string md5(std::string_view data) {
    return digest(data, EVP_md5());
}

std::string sha256(std::string_view data) {
    return digest(data, EVP_sha256());
}

}  // namespace tessel
