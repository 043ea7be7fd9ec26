/*
 * Signs texts with Ed25519 and checks such signatures. The constructor derives the private key
 * from a secret, name() gives out the public half, and hasSigned() needs nothing but that name,
 * the text and the signature. Names and signatures are raw bytes of fixed size, passed around as
 * base64.
 */
#include "tessel/storage/signing_key.h"

#include <openssl/evp.h>

#include "tessel/base/errors.h"
#include "tessel/data/coding.h"

namespace tessel {
namespace {

// Ed25519.
constexpr size_t nameSize = 32, signatureSize = 64;

using Signing = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

const unsigned char* rawBytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

SigningKey::SigningKey(std::string_view secret) {
    unsigned char seed[EVP_MAX_MD_SIZE];
    unsigned int size = 0;
    // Ed25519 takes a seed of exactly 32 bytes. SHA-256 gives that many for a secret of any
    // length, and the same ones each time.
    EVP_Digest(secret.data(), secret.size(), seed, &size, EVP_sha256(), nullptr);
    // The pointer is kept as void with its own deleter, so the header needs nothing of OpenSSL.
    key_ = {EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, seed, size), EVP_PKEY_free};
    if (!key_) throw ApplicationError("Can't make a key");
}

std::string SigningKey::name() const {
    std::string name(nameSize, '\0');
    // Goes in as the room there is and comes back as the bytes written.
    size_t size = nameSize;
    EVP_PKEY_get_raw_public_key(static_cast<EVP_PKEY*>(key_.get()),
                                reinterpret_cast<unsigned char*>(name.data()), &size);
    return toBase64(name);
}

std::string SigningKey::sign(std::string_view text) const {
    const Signing signing(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    std::string signature(signatureSize, '\0');
    size_t size = signatureSize;
    // No digest is named because Ed25519 does its own hashing; OpenSSL also wants the whole text
    // in one call here, not in pieces.
    const bool worked = EVP_DigestSignInit(signing.get(), nullptr, nullptr, nullptr,
                                           static_cast<EVP_PKEY*>(key_.get())) == 1 &&
                        EVP_DigestSign(signing.get(), reinterpret_cast<unsigned char*>(signature.data()),
                                       &size, rawBytes(text), text.size()) == 1;
    if (!worked) throw ApplicationError("Can't sign a text");
    return toBase64(signature);
}

bool SigningKey::hasSigned(std::string_view name, std::string_view text, std::string_view signature) {
    const std::string bytes = fromBase64(name).value_or(""), proof = fromBase64(signature).value_or("");
    if (bytes.size() != nameSize || proof.size() != signatureSize) return false;
    // 32 bytes fill 43 base64 characters with 2 bits to spare, so a lenient decoder could accept
    // several spellings of one key. Only the one that name() gives passes.
    if (toBase64(bytes) != name) return false;  // a key has one name
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, rawBytes(bytes), bytes.size()), EVP_PKEY_free);
    const Signing checking(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // Compared with 1 because OpenSSL reports some errors as negative numbers, which would count
    // as true.
    return key && EVP_DigestVerifyInit(checking.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(checking.get(), rawBytes(proof), proof.size(), rawBytes(text), text.size()) == 1;
}

}  // namespace tessel
