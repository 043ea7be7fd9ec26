/*
 * Keeps changed texts in memory until save() writes each to its own file. get() looks at the
 * changes first and at the disk only for keys without one, so a removal that isn't saved yet
 * already hides the old file.
 */
#include "tessel/storage/preferences.h"

#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/storage/files.h"

namespace tessel {

std::optional<std::string> Preferences::get(std::string_view key) const {
    auto change = changes_.find(key);
    return change != changes_.end() ? change->second : readFile(fileOf(key));
}

void Preferences::set(std::string_view key, std::string text) {
    changes_.insert_or_assign(std::string(key), std::move(text));
}

void Preferences::remove(std::string_view key) {
    changes_.insert_or_assign(std::string(key), std::nullopt);
}

bool Preferences::save() {
    // Drops the changes that were written; those that failed stay for the next call.
    std::erase_if(changes_, [this](const auto& change) { return write(change.first, change.second); });
    return changes_.empty();
}

bool Preferences::write(std::string_view key, const std::optional<std::string>& text) const {
    if (text) return writeFile(fileOf(key), *text);
    std::error_code error;
    // Removing a file that isn't there sets no error, so it counts as done.
    std::filesystem::remove(fileOf(key), error);
    if (error) logError("Can't remove the preference {}: {}", key, error.message());
    return !error;
}

std::filesystem::path Preferences::fileOf(std::string_view key) const {
    // Longer names than the system allows end with a digest instead.
    constexpr size_t longestName = 200;
    std::string name = percentEncoded(key);
    // The digest covers the whole key, so long keys with the same first 200 characters still get
    // different files.
    if (name.size() > longestName) name = name.substr(0, longestName) + '+' + md5(key);
    return folder_ / (name + ".txt");
}

}  // namespace tessel
