/*
 * Holds one random key, loaded from a file or made there, and uses it to encrypt, decrypt and
 * derive secrets. encrypt() packs nonce, encrypted bytes and tag into one base64 text, and
 * decrypt() takes the same layout apart. Both need the same key, so texts are lost to whoever
 * loses the key file.
 */
#include "tessel/storage/secrets.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/storage/files.h"

namespace tessel {

namespace {

// AES-256-GCM. An encrypted text is the nonce, the text's bytes and the tag that proves them.
constexpr int keySize = 32, nonceSize = 12, tagSize = 16;

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

unsigned char* bytesOf(std::string& text, size_t start = 0) {
    return reinterpret_cast<unsigned char*>(text.data()) + start;
}
const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

std::string randomBytes(int count) {
    std::string result(count, '\0');
    if (RAND_bytes(bytesOf(result), count) != 1) throw ApplicationError("The system gives no random numbers");
    return result;
}

}  // namespace

Secrets::Secrets(const std::filesystem::path& keyFile) {
    // Made in any case: it is the first content if there is no file yet, the replacement for a
    // damaged one, and the stand-by if neither can be stored.
    std::string newKey = randomBytes(keySize);
    std::optional<std::string> stored = readOrMakeFile(keyFile, newKey);
    if (stored && stored->size() != keySize) {
        const std::string aside = keyFile.native() + ".damaged";
        logError("The key in {} is damaged: it is kept as {}, and a new one takes its place",
                 keyFile.native(), aside);
        std::error_code error;
        std::filesystem::rename(keyFile, aside, error);
        // Without the rename the damaged file would still be in the way, so no second try is made
        // then.
        stored = error ? std::nullopt : readOrMakeFile(keyFile, newKey);
    }
    // A key that can't be read now may be readable next time, so it stays; until then a passing one serves.
    key_ = stored.value_or(newKey);
}

bool Secrets::isKey(const std::filesystem::path& keyFile) {
    // Unlike the constructor, this makes no file. One that is missing or can't be read counts as
    // empty and so fails the size check.
    return readFile(keyFile).value_or("").size() == keySize;
}

std::string Secrets::encrypt(std::string_view text) const {
    // GCM must not use a nonce twice with one key, so each text gets a fresh one. It needn't be
    // secret and travels in front.
    std::string result = randomBytes(nonceSize);
    // GCM adds no padding: a text of 5 bytes takes 12 + 5 + 16 = 33 bytes before base64.
    result.resize(nonceSize + text.size() + tagSize);
    Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    // The tag exists only after the final step, so it is fetched last.
    bool worked =
        EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytesOf(std::string_view(key_)),
                           bytesOf(result)) &&
        EVP_EncryptUpdate(cipher.get(), bytesOf(result, nonceSize), &length, bytesOf(text), text.size()) &&
        EVP_EncryptFinal_ex(cipher.get(), bytesOf(result, nonceSize + length), &length) &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, tagSize,
                            bytesOf(result, nonceSize + text.size()));
    if (!worked) throw ApplicationError("Can't encrypt a text");
    return toBase64(result);
}

std::optional<std::string> Secrets::decrypt(std::string_view encrypted) const {
    std::optional<std::string> data = fromBase64(encrypted);
    // 28 bytes are an empty text; with fewer, the size below would wrap around.
    if (!data || data->size() < nonceSize + tagSize) return std::nullopt;

    std::string result(data->size() - nonceSize - tagSize, '\0');
    Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    int length = 0;
    // The tag has to be set before the final step, which compares it. Until that has succeeded,
    // the bytes in `result` are unproven and must not be given out.
    bool worked =
        EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytesOf(std::string_view(key_)),
                           bytesOf(*data)) &&
        EVP_DecryptUpdate(cipher.get(), bytesOf(result), &length, bytesOf(*data, nonceSize), result.size()) &&
        EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, tagSize,
                            bytesOf(*data, data->size() - tagSize)) &&
        EVP_DecryptFinal_ex(cipher.get(), bytesOf(result, length), &length) > 0;
    if (!worked) return std::nullopt;
    return result;
}

std::string Secrets::secretFor(std::string_view purpose) const {
    // The key comes first and stays the same for the life of this object, so different purposes
    // always give different inputs to the digest.
    return sha256(key_ + std::string(purpose));
}

}  // namespace tessel
