// Where the game's servers are, and a few switches. At first they come from the build's settings; the loader
// file, which is fetched at every start, may change them.
//
//     const std::string url = StaticConfig::instance().LOADER_PARAMS.gameServerUrl() +
//     "api/confirm_purchase";
//
// Servers are written without the protocol: "//game.example/", and so are the pages that belong to them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/config/server_selector.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct LoaderParams {
    ServerSelector configServers;
    ServerSelector gameServers;
    ServerSelector authServers;
    ServerSelector staticServers;
    ServerSelector chatServers;  // whole addresses, with their protocol
    // "OLD>NEW": what to put in place of a piece of the address of a player's photo.
    std::vector<std::string> staticProxyServers;

    std::string httpProtocol = "https:";
    std::string appID;
    std::string publicLink;
    std::string activeABTestKey = "current_test";
    bool saveDataConfigToLocalStore = false;

    // The loader file, or the build's settings. Texts and lists that they lack stay as they were.
    void update(const tessel::Json& data);

    // One server for everything, spoken to without encryption: the one that the client starts itself, on this
    // machine, when the build names none. "127.0.0.1:4711".
    void useOwnServer(std::string_view host);
    // The same for one that somebody else may run. What it tells of the game stays there: nothing of it is
    // kept for the next start, which may be on another one.
    void visitServer(std::string_view host);
    // The host that one of them was given, whatever the server itself has told of others since. Else empty.
    const std::string& estateServer() const { return estateServer_; }
    bool isVisitor() const { return isVisitor_; }
    bool isServerOnThisMachine() const {
        return gameServers.selected().find("//127.0.0.1:") != std::string::npos;
    }
    bool hasServers() const { return !configServers.serverList().empty(); }

    // Of the servers that are selected at this moment. All end with a slash.
    std::string configServerUrl() const { return httpProtocol + configServers.selected(); }
    std::string gameServerUrl() const { return httpProtocol + gameServers.selected(); }
    std::string authServerUrl() const { return httpProtocol + authServers.selected(); }
    std::string staticServerUrl() const { return httpProtocol + staticServers.selected(); }
    std::string topUrl() const { return httpProtocol + topAddress_; }

private:
    std::string topAddress_;
    std::string estateServer_;
    bool isVisitor_ = false;
};

}  // namespace wrenholt
