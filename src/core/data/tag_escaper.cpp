/*
 * Swaps special characters for entities and back, with both directions reading the same table.
 * Each makes a single pass and appends to a new text, so what it has written is never looked at
 * again.
 */
#include "core/data/tag_escaper.h"

namespace wrenholt {
namespace {

struct EscapedChar {
    char character;
    std::string_view entity;
};

// The servers write a backspace as "&nbsp;".
constexpr EscapedChar ESCAPED_CHARS[] = {
    {'"', "&quot;"}, {'\'', "&apos;"}, {'&', "&amp;"}, {'<', "&lt;"}, {'>', "&gt;"}, {'\b', "&nbsp;"},
};

}  // namespace

std::string TagEscaper::encode(std::string_view text) {
    std::string result;
    for (char character : text) {
        // Looking at source characters only keeps the "&" of a new entity from being escaped too:
        // "<" gives "&lt;", not "&amp;lt;".
        auto known = std::ranges::find(ESCAPED_CHARS, character, &EscapedChar::character);
        if (known != std::end(ESCAPED_CHARS))
            result += known->entity;
        else
            result += character;
    }
    return result;
}

std::string TagEscaper::decode(std::string_view text) {
    std::string result;
    while (!text.empty()) {
        // Without another "&" the whole rest is plain.
        size_t plain = std::min(text.find('&'), text.size());
        result += text.substr(0, plain);
        text.remove_prefix(plain);
        if (text.empty()) break;
        auto known = std::ranges::find_if(
            ESCAPED_CHARS, [&](const EscapedChar& escaped) { return text.starts_with(escaped.entity); });
        bool isKnown = known != std::end(ESCAPED_CHARS);
        // An "&" that starts no known entity is copied alone, and reading goes on right behind it,
        // so "&copy;" comes out whole. "&amp;lt;" gives "&lt;", since the decoded "&" is already
        // behind.
        result += isKnown ? known->character : '&';
        text.remove_prefix(isKnown ? known->entity.size() : 1);
    }
    return result;
}

}  // namespace wrenholt
