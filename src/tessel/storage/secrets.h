// Encrypts what must not lie about in the open, such as a login, with a key that only this installation has.
// The key is made on first use, in a file that only its owner can read. A damaged one is set aside.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "tessel/base/service.h"

namespace tessel {

class Secrets : public Service<Secrets> {
public:
    explicit Secrets(const std::filesystem::path& keyFile);
    // Whether there is one that can be used.
    static bool isKey(const std::filesystem::path& keyFile);

    // Letters and digits only, different ones each time.
    std::string encrypt(std::string_view text) const;
    // Nothing for what another installation encrypted, somebody changed, or never was encrypted.
    std::optional<std::string> decrypt(std::string_view encrypted) const;

    // A secret of this installation for one purpose, always the same. It tells nothing about any other.
    std::string secretFor(std::string_view purpose) const;

private:
    std::string key_;
};

}  // namespace tessel
