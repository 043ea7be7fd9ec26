// What the program remembers from one start to the next: texts under text keys, each in a file of its own in
// the folder it is given. Keys can be any text.
//
// A change is visible at once and reaches the disk with save(), which the engine also calls on pause and
// quit. Whenever the process ends, each key has its last saved text, whole.
#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "tessel/base/service.h"

namespace tessel {

class Preferences : public Service<Preferences> {
public:
    explicit Preferences(std::filesystem::path folder) : folder_(std::move(folder)) {}

    // Nothing for an unknown key.
    std::optional<std::string> get(std::string_view key) const;
    void set(std::string_view key, std::string text);
    void remove(std::string_view key);

    // False if something could not be written. It is kept and tried again next time.
    bool save();

private:
    std::filesystem::path fileOf(std::string_view key) const;
    bool write(std::string_view key, const std::optional<std::string>& text) const;

    std::filesystem::path folder_;
    // What isn't on the disk yet. Nothing stands for a removed text.
    std::map<std::string, std::optional<std::string>, std::less<>> changes_;
};

}  // namespace tessel
