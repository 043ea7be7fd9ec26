// Proves who has written a text, without telling anybody the secret that it takes: whoever knows the key's
// name can check a signature, and make none.
//
//     const SigningKey key(secret);                      // the same secret gives the same key
//     send(key.name(), text, key.sign(text));
//     if (SigningKey::hasSigned(name, text, signature)) ...
#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace tessel {

class SigningKey {
public:
    explicit SigningKey(std::string_view secret);

    // Both in base64.
    std::string name() const;
    std::string sign(std::string_view text) const;

    static bool hasSigned(std::string_view name, std::string_view text, std::string_view signature);

private:
    std::shared_ptr<void> key_;
};

}  // namespace tessel
