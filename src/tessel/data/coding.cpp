/*
 * Turns bytes into text and back. Base64 goes through OpenSSL's block functions, with the sizes
 * and the filling worked out here, since those count in whole groups only. Percent codes are
 * written and read byte by byte, and ids are random bytes with a few fixed bits.
 */
#include "tessel/data/coding.h"

#include <algorithm>
#include <charconv>
#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include "tessel/base/errors.h"

namespace tessel {

namespace {

bool isAsciiLetterOrDigit(char letter) {
    // Sets the bit that tells lower case from upper in ASCII, so one range covers both.
    char lower = letter | 0x20;
    return (lower >= 'a' && lower <= 'z') || (letter >= '0' && letter <= '9');
}

}  // namespace

std::string toBase64(std::string_view data) {
    // Each group of three bytes, even a started one, gives four letters: 4 bytes give (4 + 2) / 3
    // * 4 = 8.
    std::string result((data.size() + 2) / 3 * 4, '\0');
    // It writes one byte more: the zero that every std::string ends with.
    EVP_EncodeBlock(reinterpret_cast<unsigned char*>(result.data()),
                    reinterpret_cast<const unsigned char*>(data.data()), static_cast<int>(data.size()));
    return result;
}

std::optional<std::string> fromBase64(std::string_view text) {
    std::string letters(text);
    std::erase_if(letters, [](char letter) {
        return std::string_view(" \t\r\n").find(letter) != std::string_view::npos;
    });
    // Counts from the first "=" to the end. Without one, find gives npos, which min turns into the
    // size, so the filling is 0.
    size_t filling = letters.size() - std::min(letters.find('='), letters.size());
    // "AB=C" also counts 2 here, but ends in a letter and is refused.
    if (filling > 2 || (filling && letters.back() != '=')) return std::nullopt;

    std::string result(letters.size() / 4 * 3, '\0');
    int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(result.data()),
                               reinterpret_cast<const unsigned char*>(letters.data()),
                               static_cast<int>(letters.size()));
    if (size < 0) return std::nullopt;
    // The decoder counts filling as zero bytes: "TQ==" gives 3, and 3 - 2 leaves the one real
    // byte.
    result.resize(size - filling);
    return result;
}

std::string percentEncoded(std::string_view text, std::string_view kept) {
    constexpr std::string_view digits = "0123456789ABCDEF";
    std::string result;
    for (char letter : text) {
        if (isAsciiLetterOrDigit(letter) || kept.find(letter) != kept.npos) {
            result += letter;
        } else {
            // A negative char would give a negative index below.
            auto byte = static_cast<unsigned char>(letter);
            result += {'%', digits[byte >> 4], digits[byte & 15]};
        }
    }
    return result;
}

std::string percentDecoded(std::string_view text) {
    std::string result;
    for (size_t at = 0; at < text.size(); ++at) {
        uint8_t byte = 0;
        const char* digits = text.data() + at + 1;
        // Both digits must be inside the text and both must be read: "%4G" stops after the 4 and
        // stays as it is.
        if (text[at] == '%' && at + 2 < text.size() &&
            std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            result += static_cast<char>(byte);
            at += 2;
        } else {
            result += text[at];
        }
    }
    return result;
}

std::string makeGuid() {
    unsigned char bytes[16];
    if (RAND_bytes(bytes, sizeof bytes) != 1) throw ApplicationError("The system gives no random numbers");
    bytes[6] = (bytes[6] & 0x0F) | 0x40;  // version 4: random
    // The top two bits become 10, which marks the usual variant: this digit is 8, 9, a or b.
    bytes[8] = (bytes[8] & 0x3F) | 0x80;
    std::string result;
    for (size_t i = 0; i < sizeof bytes; ++i) {
        if (i == 4 || i == 6 || i == 8 || i == 10) result += '-';
        result += fmt::format("{:02x}", bytes[i]);
    }
    return result;
}

}  // namespace tessel
