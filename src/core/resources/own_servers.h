// The game's own servers, and what they want to be told in the addresses of files.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"

namespace wrenholt {

// Servers that hold the same files. An address always names the first one, so that it stays the same for as
// long as the game runs. Where a file really comes from is decided when it is fetched: from the server that
// was the last to deliver one, and after a failure from the next.
class ServerList {
public:
    // Base addresses: "https://files.example/assets/".
    void set(std::vector<std::string> servers);

    const std::string& first() const { return servers_.front(); }
    size_t size() const { return servers_.size(); }
    bool has(std::string_view url) const { return !first().empty() && url.starts_with(first()); }

    size_t current() const { return current_; }
    void setCurrent(size_t server) { current_ = server % size(); }
    // The address of the same file on another server. Counting goes round and round.
    std::string on(size_t server, std::string_view url) const;

private:
    std::vector<std::string> servers_{""};
    size_t current_ = 0;
};

// TODO(core/config): set the lists when the loader's parameters are there or change, and the revision of the
// assets with the other revisions.
// TODO(platform/wrappers): set the analytics id.
class OwnServers : public Singleton<OwnServers> {
public:
    ServerList configServers;
    ServerList staticServers;
    std::string gameServer;

    std::string assetRevision = "none1";
    std::string analyticsID;

    // The list that an address belongs to, if it does.
    ServerList* listOf(std::string_view url);
    bool has(std::string_view url) {
        return listOf(url) || (!gameServer.empty() && url.starts_with(gameServer));
    }
};

}  // namespace wrenholt
