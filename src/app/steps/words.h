// The words of one line of steps, taken one after the other. Blanks between quotes part nothing, and a # that
// begins a word begins a comment. Whatever is missing or doesn't fit throws ArgumentError.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace wrenholt {

class Words {
public:
    explicit Words(std::string_view line);

    bool empty() const { return next_ == words_.size(); }
    // With its quotes. The one that is only looked at is empty at the end of the line.
    std::string word();
    std::string_view peek() const;
    // Whether this word came next.
    bool take(std::string_view word);
    float number();
    // 90, 90s, 15m, 2h or 7d.
    double seconds();
    // All that is left, as one text without quotes.
    std::string rest();
    // All that is left, as NAME=VALUE. The values keep their quotes.
    std::vector<std::pair<std::string, std::string>> pairs();

    [[noreturn]] void refuse() const;

private:
    std::string line_;
    std::vector<std::string> words_;
    size_t next_ = 0;
};

std::string unquoted(std::string_view word);

}  // namespace wrenholt
