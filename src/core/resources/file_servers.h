// The servers that hold the game's files, all of a list the same ones. An address names the selected server,
// so that it stays the same for as long as the game runs. Where the file really comes from is decided when it
// is fetched: from the server that was the last to deliver one, and after a failure from the next.
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "core/config/loader_params.h"
#include "core/startup/singleton.h"

namespace wrenholt {

class FileServers {
public:
    explicit FileServers(ServerSelector LoaderParams::*servers) : servers_(servers) {}

    // Null for an address on any other server.
    static FileServers* find(std::string_view url);
    // Whether it is an address on one of the game's own servers, of these or another kind.
    static bool areOwn(std::string_view url);

    size_t size() const { return selector().serverList().size(); }
    // The address of the same file on another server. Counting goes round and round.
    std::string on(size_t server, std::string_view url) const;

    size_t lastToDeliver = 0;  // counted from the selected one

private:
    const ServerSelector& selector() const;
    std::string baseUrl(size_t server) const;

    ServerSelector LoaderParams::*servers_;
};

}  // namespace wrenholt
