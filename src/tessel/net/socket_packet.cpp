/*
 * Translates between packets and their text with one table of codes, searched by prefix in read()
 * and by kind in write(). An event "say" with the value 5 is 42["say",5] on the wire.
 */
#include "tessel/net/socket_packet.h"

namespace tessel {
namespace {

using Kind = SocketPacket::Kind;

struct Code {
    std::string_view text;
    Kind kind;
};

// No code begins another, so their order doesn't matter to read().
constexpr Code codes[] = {
    {"0", Kind::greeting},   {"1", Kind::closing},       {"2", Kind::ping},     {"3", Kind::pong},
    {"40", Kind::connected}, {"41", Kind::disconnected}, {"44", Kind::refused}, {"42", Kind::event},
};

}  // namespace

SocketPacket SocketPacket::read(std::string_view text) {
    for (const auto& [code, kind] : codes) {
        if (!text.starts_with(code)) continue;
        text.remove_prefix(code.size());
        if (text.starts_with('/')) return {};  // another namespace
        const bool hasData = kind == Kind::greeting || kind == Kind::connected;
        if (kind != Kind::event) return {kind, "", hasData && !text.empty() ? Json::parse(text) : Json()};

        // Before its arguments there may be a number, with which the sender wants to hear that it has
        // arrived.
        text.remove_prefix(std::min(text.find_first_not_of("0123456789"), text.size()));
        // Of 4217["say",5] the digits 17 are gone by now; if nothing but digits followed the code,
        // the text is empty.
        const Json arguments = Json::parse(text);
        if (!arguments[0].isText()) return {};
        // Further arguments are dropped.
        return {kind, arguments[0].asText(), arguments[1]};
    }
    return {};
}

std::string SocketPacket::write() const {
    const auto code = std::ranges::find(codes, kind, &Code::kind);
    std::string text(code == std::end(codes) ? "" : code->text);
    // Without a value the array holds the name alone: 42["say"].
    if (kind == Kind::event)
        text += (data.exists() ? Json::array({name, data}) : Json::array({name})).write();
    else if (data.exists())
        text += data.write();
    return text;
}

}  // namespace tessel
