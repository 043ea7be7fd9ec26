/*
 * Builds and checks a signed statement that somebody holds a login's key, without handing over the
 * key. The constructor signs the server's name and the time twice, with the player's key and with
 * one made from the digest of his token. On the other side read() unpacks the JSON and judges
 * nothing, so isRight() has to be asked before the content counts. Both sides take the signed
 * words from signedText() and must agree on them to the letter.
 */
#include "platform/login/login_proof.h"

#include "tessel/base/clock.h"
#include "tessel/data/digests.h"
#include "tessel/storage/secrets.h"
#include "tessel/storage/signing_key.h"

namespace wrenholt {

using tessel::Json;
using tessel::SigningKey;

namespace {

constexpr size_t startLength = 16;  // enough to find one among all, and far too little to guess the rest
// In milliseconds, 300'000 in all. The distance counts in both directions, so a clock that runs
// four minutes ahead still passes, and one that is exactly five minutes off doesn't.
constexpr int64_t longestAge = 5 * 60'000;

// Servers were told the id of the device, so nothing that follows from it is a secret any more.
SigningKey keyOf(const Credentials& credentials) {
    return SigningKey(credentials.method == AuthMethod::device_id
                          ? tessel::Secrets::instance().secretFor("login " + credentials.userID)
                          : credentials.token);
}

}  // namespace

LoginProof::LoginProof(const Credentials& credentials, std::string_view server) {
    const SigningKey key = keyOf(credentials);
    keyName_ = key.name();
    content_ = Json::object({{"server", server}, {"time", tessel::systemUtc()}});
    // Server and time must be in content_ by now, as signedText() reads them from there. Both
    // signatures cover this one text.
    const std::string text = signedText();
    content_.set("signature", key.sign(text));
    content_.set("former_id", tessel::sha256(credentials.userID).substr(0, startLength));
    content_.set("former_signature", SigningKey(tessel::sha256(credentials.token)).sign(text));
}

std::optional<LoginProof> LoginProof::read(const std::string& keyName, const std::string& text) {
    if (!text.starts_with('{')) return {};
    LoginProof proof;
    proof.keyName_ = keyName;
    proof.content_ = Json::parse(text);
    return proof;
}

std::string LoginProof::signedText() const {
    return fmt::format("login {} {}", content_["server"].asText(), content_["time"].asLong());
}

bool LoginProof::isRight(const std::function<bool(std::string_view server)>& isHere) const {
    // The server and the time are the proof's own claims. They count because the signature covers
    // them: whoever alters one no longer has a matching signature.
    return isHere(content_["server"].asText()) &&
           std::abs(tessel::systemUtc() - content_["time"].asLong()) < longestAge &&
           SigningKey::hasSigned(keyName_, signedText(), content_["signature"].asText());
}

std::string LoginProof::formerIdStart() const {
    const std::string start = content_["former_id"].asText();
    // A start of another length comes back empty, because a short one, of three characters say,
    // could fit the ids of many players.
    return start.size() == startLength ? start : "";
}

bool LoginProof::knowsFormerSecret(std::string_view digest) const {
    // The stored digest of the token makes the same key as in the constructor, so the token itself
    // isn't needed. Server and age aren't looked at here, that is the part of isRight().
    return SigningKey::hasSigned(SigningKey(digest).name(), signedText(),
                                 content_["former_signature"].asText());
}

}  // namespace wrenholt
