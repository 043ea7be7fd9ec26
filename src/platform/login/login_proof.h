// What an estate server is told in place of the player's secret. Anybody may run one, so the proof counts on
// the server that it was made for, for a few minutes, and whoever gets to see it can't log in elsewhere with
// it.
//
//     const LoginProof proof(credentials, "127.0.0.1:4711");            // the client sends both of its texts
//     const auto proof = LoginProof::read(form["uid"], form["secret"]); // and the server finds them in a
//     form
//
// The name of the player's key is the same on all servers, so he finds his farm again when one has moved.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "platform/login/credentials.h"

namespace wrenholt {

class LoginProof {
public:
    LoginProof(const Credentials& credentials, std::string_view server);
    // Nothing if it is a plain secret.
    static std::optional<LoginProof> read(const std::string& keyName, const std::string& text);

    const std::string& keyName() const { return keyName_; }
    std::string text() const { return content_.write(); }

    bool isRight(const std::function<bool(std::string_view server)>& isHere) const;

    // Before there were proofs, servers were told the secret itself, and kept the digests of it and of the
    // id. A player is still known by them: the start of the id's digest finds him.
    std::string formerIdStart() const;
    bool knowsFormerSecret(std::string_view digest) const;

private:
    LoginProof() = default;

    std::string signedText() const;

    std::string keyName_;
    tessel::Json content_;
};

}  // namespace wrenholt
