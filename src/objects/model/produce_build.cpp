/*
 * Parses a list of names with optional number ranges once, then draws one name from it on each
 * call of choose().
 */
#include "objects/model/produce_build.h"

#include <ranges>

#include "core/time/random_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

std::vector<std::string> split(std::string_view list) {
    std::vector<std::string> parts;
    for (const auto part : std::views::split(list, ','))
        if (!part.empty()) parts.emplace_back(part.begin(), part.end());
    return parts;
}

}  // namespace

ProduceBuild::ProduceBuild(std::string_view text) {
    std::string plain(text);
    std::erase(plain, '"');
    const size_t colon = plain.find(':');
    names_ = split(plain.substr(0, colon));
    if (colon == plain.npos) return;
    for (const std::string& range : split(plain.substr(colon + 1))) {
        // Parts are never empty, so size() - 1 can't wrap around. Without a hyphen the upper end
        // becomes -1, and the range matches nothing.
        const size_t hyphen = std::min(range.find('-'), range.size() - 1);
        ranges_.push_back({tessel::readNumber<int>(range.substr(0, hyphen)).value_or(0),
                           tessel::readNumber<int>(range.substr(hyphen + 1)).value_or(-1)});
    }
    // Names without a range get 0 to -1, which no number meets; surplus ranges are dropped.
    ranges_.resize(names_.size());
}

std::string ProduceBuild::choose() const {
    if (names_.empty()) return {};
    RandomManager& random = RandomManager::instance();
    if (ranges_.empty()) return names_[random.getRandom(0, static_cast<int>(names_.size()) - 1)];
    if (names_.size() == 1) return names_[0];
    // With "birch,oak:0-70,71-95", 80 gives oak and 98 gives nothing.
    const int number = random.getRandom(0, 100);
    for (size_t i = 0; i < names_.size(); i++)
        if (ranges_[i].low <= number && number <= ranges_[i].high) return names_[i];
    return {};
}

}  // namespace wrenholt
