/*
 * Searches UTF-8 texts with PCRE2. A Pattern compiles its expression once and shares the compiled
 * code with its matches, which need it to find groups by name. findAll repeats find from the end
 * of each match, and replace builds its text from what findAll gave. If compiling failed, code_
 * stays null and every search finds nothing.
 */
#include "tessel/data/patterns.h"

// Must come before pcre2.h, which chooses its functions by it.
#define PCRE2_CODE_UNIT_WIDTH 8
#include <pcre2.h>

#include "tessel/base/log.h"

namespace tessel {

namespace {

// Enough for any sensible search, and over in some hundredths of a second.
constexpr uint32_t mostSteps = 1'000'000;
constexpr uint32_t mostKilobytes = 20'000;

auto* codeOf(const std::shared_ptr<void>& code) {
    return static_cast<const pcre2_code*>(code.get());
}

auto patternBytes(std::string_view text) {
    return reinterpret_cast<PCRE2_SPTR>(text.data());
}

// Passing either limit makes pcre2_match end with a negative code, which find logs and treats as
// no match.
std::unique_ptr<pcre2_match_context, decltype(&pcre2_match_context_free)> makeLimits() {
    pcre2_match_context* limits = pcre2_match_context_create(nullptr);
    pcre2_set_match_limit(limits, mostSteps);
    pcre2_set_heap_limit(limits, mostKilobytes);
    return {limits, pcre2_match_context_free};
}

}  // namespace

Pattern::Pattern(std::string_view pattern) {
    int error = 0;
    size_t place = 0;
    // Broken UTF-8 in a text doesn't stop the search, and \C is refused because it could split a
    // character.
    constexpr uint32_t options = PCRE2_UTF | PCRE2_UCP | PCRE2_MATCH_INVALID_UTF | PCRE2_NEVER_BACKSLASH_C;
    pcre2_code* code = pcre2_compile(patternBytes(pattern), pattern.size(), options, &error, &place, nullptr);
    if (code) {
        // The deleter has to be given along, as a void pointer can't tell how to free the code. It
        // runs when the last Pattern or PatternMatch lets go.
        code_ =
            std::shared_ptr<void>(code, [](void* old) { pcre2_code_free(static_cast<pcre2_code*>(old)); });
        return;
    }
    PCRE2_UCHAR problem[256] = "";
    pcre2_get_error_message(error, problem, sizeof problem);
    logWarning("The pattern {:.200} is wrong at {}: {}", pattern, place,
               reinterpret_cast<const char*>(problem));
}

std::optional<PatternMatch> Pattern::find(std::string_view text, size_t start) const {
    // A start equal to the size is allowed, since an empty match can lie at the very end.
    if (!code_ || start > text.size()) return std::nullopt;
    std::unique_ptr<pcre2_match_data, decltype(&pcre2_match_data_free)> data(
        pcre2_match_data_create_from_pattern(codeOf(code_), nullptr), pcre2_match_data_free);
    // A positive count is one more than the highest group that took part. Groups behind it never
    // get into groups_, and group() answers them with an empty text.
    int count =
        pcre2_match(codeOf(code_), patternBytes(text), text.size(), start, 0, data.get(), makeLimits().get());
    if (count < 0) {
        if (count != PCRE2_ERROR_NOMATCH) logWarning("A search for a pattern was given up, code {}", count);
        return std::nullopt;
    }
    const size_t* bounds = pcre2_get_ovector_pointer(data.get());
    PatternMatch match;
    match.code_ = code_;
    match.start_ = bounds[0];
    for (int i = 0; i < count; ++i) {
        size_t from = bounds[2 * i], to = bounds[2 * i + 1];
        match.groups_.emplace_back(from == PCRE2_UNSET || to < from ? std::string_view()
                                                                    : text.substr(from, to - from));
    }
    return match;
}

std::vector<PatternMatch> Pattern::findAll(std::string_view text) const {
    std::vector<PatternMatch> matches;
    for (auto match = find(text); match;) {
        // Both are worked out before the match is moved away, because end() needs its groups.
        size_t next = match->end();
        bool isEmpty = next == match->start();
        matches.push_back(std::move(*match));
        // Past an empty match the search goes on with the next character, not within it.
        if (isEmpty) ++next;
        // Bytes of the form 10xxxxxx continue a character: after an empty match before a two-byte
        // letter at 0, next becomes 2.
        while (isEmpty && next < text.size() && (text[next] & 0xC0) == 0x80)
            ++next;
        // After an empty match at the end of the text, next is size() + 1; find gives nothing for
        // that, which ends the loop.
        match = find(text, next);
    }
    return matches;
}

std::string Pattern::replace(std::string_view text,
                             const std::function<std::string(const PatternMatch&)>& replacement) const {
    std::string result;
    size_t done = 0;
    for (const PatternMatch& match : findAll(text)) {
        // `done` is the end of the last match, so the text between two matches is copied
        // unchanged.
        result += text.substr(done, match.start() - done);
        result += replacement(match);
        done = match.end();
    }
    return result += text.substr(done);
}

std::string PatternMatch::group(size_t number) const {
    return number < groups_.size() ? groups_[number] : std::string();
}

std::string PatternMatch::group(const char* name) const {
    int number = pcre2_substring_number_from_name(codeOf(code_), reinterpret_cast<PCRE2_SPTR>(name));
    return number < 0 ? std::string() : group(static_cast<size_t>(number));
}

}  // namespace tessel
