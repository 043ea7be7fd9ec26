// A stand-in for the game's servers, for this machine only. The client can't tell it from the real ones: it
// has the same files at the same addresses. Most are made by the build; what changes from request to request
// is a page, which a function makes.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <mutex>
#include <string>

#include "server/game_pages.h"
#include "server/login_pages.h"
#include "server/players.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

class EstateServer {
public:
    // Serves the files below the first folder, and never any other. Keeps its players in the second one.
    EstateServer(std::filesystem::path files, std::filesystem::path players, ServerOptions options = {});

    std::string host() const;  // "127.0.0.1:4711"

private:
    // Makes the body of an answer. Pages are made one at a time, so they may share what they know.
    using Page = std::function<std::string(const tessel::HttpRequest& request)>;

    bool answer(const tessel::HttpRequest& request, tessel::HttpConnection& connection);
    std::string make(const Page& page, const tessel::HttpRequest& request);
    bool sendFile(const tessel::HttpRequest& request, tessel::HttpConnection& connection) const;
    std::string loaderFile() const;

    std::filesystem::path files_;
    ServerOptions options_;
    Players players_;
    LoginPages loginPages_{players_};
    GamePages gamePages_{loginPages_, players_, files_, options_};
    std::map<std::string, Page> pages_;  // by their paths
    std::mutex turn_;
    tessel::HttpListener listener_;
};

}  // namespace wrenholt
