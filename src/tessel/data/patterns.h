// Regular expressions, as Perl knows them, over texts of all scripts: \d and \w take digits and letters of
// any script. Groups may have names.
//
//     static const Pattern size(R"((?'width'\d+)x(?'height'\d+))");
//     if (auto match = size.find(line)) read(match->group("width"), match->group("height"));
//
// Some patterns come from outside: a wrong one, or one that would search without end, finds nothing.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace tessel {

class PatternMatch {
public:
    // The match is group 0. Groups that took no part, and unknown ones, are empty.
    std::string group(size_t number = 0) const;
    std::string group(const char* name) const;

    // In bytes of the text.
    size_t start() const { return start_; }
    size_t end() const { return start_ + groups_[0].size(); }

private:
    friend class Pattern;

    std::shared_ptr<void> code_;
    size_t start_ = 0;
    std::vector<std::string> groups_;
};

class Pattern {
public:
    // A wrong pattern is logged.
    explicit Pattern(std::string_view pattern);

    bool isFoundIn(std::string_view text) const { return find(text).has_value(); }
    // The first match that starts at `start` or after it.
    std::optional<PatternMatch> find(std::string_view text, size_t start = 0) const;
    std::vector<PatternMatch> findAll(std::string_view text) const;
    // Each match becomes what `replacement` makes of it.
    std::string replace(std::string_view text,
                        const std::function<std::string(const PatternMatch&)>& replacement) const;

private:
    std::shared_ptr<void> code_;
};

}  // namespace tessel
