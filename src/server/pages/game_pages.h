// What the game asks its server. The Session says whether a request is listened to, the Turn plays it.
#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "server/newcomers.h"
#include "server/played_game.h"

namespace wrenholt {

class Players;
class Session;
struct GameRequest;

class GamePages {
public:
    GamePages(std::filesystem::path files, ServerOptions options)
        : files_(std::move(files)), options_(std::move(options)) {}

    // The answer, or nothing as long as commands are left. Then the request has to come again, but others may
    // come first.
    std::optional<std::string> process(Players& players, GameRequest& request);
    // Reads the definitions of everything, which the first request would do else.
    void prepare();
    // In place of an answer: the client keeps its commands, and shows the player this text.
    static std::string notice(const std::string& text);

private:
    void enterGame(Players& players, Session& session, GameRequest& request) const;

    std::filesystem::path files_;
    ServerOptions options_;
    Newcomers newcomers_;
    std::optional<PlayedGame> game_;  // from the first request on
};

}  // namespace wrenholt
