// What the game asks its server: takes the commands of a player, plays them, and answers how things stand.
//
// A client that gets no answer sends the same commands again, with others behind them; it can't know whether
// they arrived. So every answer brings a new session key, and of what comes again under an old one only the
// new commands count.
#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "server/played_game.h"

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class LoginPages;
class Players;

class GamePages {
public:
    GamePages(const LoginPages& login, Players& players, std::filesystem::path files, ServerOptions options)
        : login_(login), players_(players), files_(std::move(files)), options_(std::move(options)) {}

    std::string process(const tessel::HttpRequest& request);

private:
    struct Request;

    std::string playAndAnswer(tessel::Json& player, const Request& request, int64_t now, size_t known,
                              const std::string& nextKey);

    const LoginPages& login_;
    Players& players_;
    std::filesystem::path files_;
    ServerOptions options_;
    std::optional<PlayedGame> game_;  // from the first request on
};

}  // namespace wrenholt
