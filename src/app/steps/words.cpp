/*
 * Cuts a line into words once, in the constructor, and then hands them out by moving next_
 * forward. The readers get their words through word(), so a missing one ends in refuse(), which
 * names the whole line. Quotes stay on a word until unquoted() removes them, so a later reader can
 * still tell the text "5" from the number 5.
 */
#include "app/steps/words.h"

#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

Words::Words(std::string_view line) : line_(tessel::trimmed(line)) {
    bool isQuoted = false, isInWord = false;
    // The line: tap "Buy now" # twice, gives the words tap and "Buy now". BuyButton#2 stays whole,
    // because its # doesn't begin the word.
    for (const char letter : line_) {
        if (!isQuoted && (letter == ' ' || letter == '\t')) {
            isInWord = false;
            continue;
        }
        if (!isInWord && letter == '#') break;
        if (!std::exchange(isInWord, true)) words_.emplace_back();
        // A quote may also open inside a word, so text="Buy now" is one word that pairs() can
        // split.
        if (letter == '"') isQuoted = !isQuoted;
        words_.back() += letter;
    }
    if (isQuoted) refuse();
}

std::string Words::word() {
    if (empty()) refuse();
    return words_[next_++];
}

std::string_view Words::peek() const {
    return empty() ? std::string_view() : words_[next_];
}

bool Words::take(std::string_view word) {
    // The word asked for must not be empty: at the end of the line it would equal what peek()
    // gives, and next_ would pass the end.
    if (peek() != word) return false;
    next_++;
    return true;
}

float Words::number() {
    const std::optional<float> number = tessel::readNumber<float>(word());
    if (!number) refuse();
    return *number;
}

double Words::seconds() {
    static constexpr std::pair<char, double> units[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    std::string text = word();
    // 2h gives 2 * 3600 = 7200, and a bare 90 counts as seconds. back() is allowed, since a word
    // has at least one letter.
    const auto unit = std::ranges::find(units, text.back(), &std::pair<char, double>::first);
    if (unit != std::end(units)) text.pop_back();
    const std::optional<double> number = tessel::readNumber<double>(text);
    if (!number || *number < 0) refuse();
    return *number * (unit == std::end(units) ? 1 : unit->second);
}

// Needs at least one word. Blanks between words shrink to one, those inside quotes stay.
std::string Words::rest() {
    std::string text = unquoted(word());
    while (!empty())
        text += " " + unquoted(word());
    return text;
}

std::vector<std::pair<std::string, std::string>> Words::pairs() {
    std::vector<std::pair<std::string, std::string>> pairs;
    while (!empty()) {
        const std::string pair = word();
        // Only the first sign parts, so a=b=c gives a the value b=c. KEY= has an empty value, but
        // =5 is refused.
        const size_t sign = pair.find('=');
        if (sign == 0 || sign == pair.npos) refuse();
        pairs.emplace_back(pair.substr(0, sign), pair.substr(sign + 1));
    }
    return pairs;
}

void Words::refuse() const {
    throw tessel::ArgumentError("Not a step: " + line_);
}

std::string unquoted(std::string_view word) {
    // The size is checked so that a lone quote isn't taken for both its beginning and its end.
    const bool isQuoted = word.size() >= 2 && word.front() == '"' && word.back() == '"';
    return std::string(isQuoted ? word.substr(1, word.size() - 2) : word);
}

}  // namespace wrenholt
