/*
 * Reads marks out of a text into stretches of one look, and writes the marks for a given look.
 * readMarkup goes through the text once and keeps a stack of the marks still open, each with the
 * look from before it; opened decides whether a mark counts. The parts are byte offsets into the
 * text that was passed in.
 */
#include "tessel/font/markup.h"

#include "tessel/data/html_color.h"
#include "tessel/data/numbers.h"

namespace tessel {
namespace {

// The look after a mark, or nothing if it is none.
std::optional<MarkedPart> opened(std::string_view name, std::string_view value, MarkedPart look) {
    if (name == "b" && value.empty()) {
        look.bold = true;
    } else if (name == "size") {
        const auto size = readNumber<float>(value);
        // Written this way round so that NaN is refused too.
        if (!size || !(*size > 0)) return std::nullopt;
        look.size = size;
    } else if (name == "color") {
        look.color = readHtmlColor(value);
        if (!look.color) return std::nullopt;
    } else {
        return std::nullopt;
    }
    return look;
}

}  // namespace

std::vector<MarkedPart> readMarkup(std::string_view text) {
    struct Open {
        std::string_view name;
        MarkedPart before;  // the look that comes back at the end
    };
    std::vector<MarkedPart> parts;
    std::vector<Open> open;
    MarkedPart look;
    auto endPart = [&](size_t end, size_t next) {
        look.end = end;
        // Two marks side by side leave an empty stretch, which is dropped.
        if (look.begin < end) parts.push_back(look);
        look.begin = next;
    };

    for (size_t place = text.find('<'); place != text.npos; place = text.find('<', place + 1)) {
        const size_t end = text.find('>', place);
        if (end == text.npos) break;
        const std::string_view mark = text.substr(place + 1, end - place - 1);
        if (mark.starts_with('/')) {
            // Only the innermost open mark can end: with size opened inside b, an end mark for b
            // stays text. The search then goes on one byte further, so a stray '<' right before a
            // mark doesn't hide it.
            if (open.empty() || open.back().name != mark.substr(1)) continue;
            endPart(place, end + 1);
            // The saved look still has its old begin; without this, the text before the end mark
            // would be reported twice.
            open.back().before.begin = look.begin;
            look = open.back().before;
            open.pop_back();
        } else {
            const size_t equals = std::min(mark.find('='), mark.size());
            const std::string_view name = mark.substr(0, equals);
            const auto next = opened(name, mark.substr(std::min(equals + 1, mark.size())), look);
            if (!next) continue;
            open.push_back({name, look});
            endPart(place, end + 1);
            look = *next;
            look.begin = end + 1;
        }
        place = end;
    }
    endPart(text.size(), text.size());
    return parts;
}

std::string startMarks(const MarkedPart& look) {
    std::string marks;
    if (look.size) marks += "<size=" + numberText(*look.size) + ">";
    if (look.color) marks += "<color=" + htmlText(*look.color) + ">";
    if (look.bold) marks += "<b>";
    return marks;
}

std::string endMarks(const MarkedPart& look) {
    std::string marks;
    // The reverse order of startMarks, as readMarkup ends only the innermost mark.
    if (look.bold) marks += "</b>";
    if (look.color) marks += "</color>";
    if (look.size) marks += "</size>";
    return marks;
}

std::string escapeMarkup(std::string_view text) {
    // A joiner is never drawn, and no mark starts with one.
    static constexpr std::string_view joiner = "\u2060";
    std::string escaped;
    for (const char byte : text) {
        escaped += byte;
        if (byte == '<') escaped += joiner;
    }
    return escaped;
}

}  // namespace tessel
