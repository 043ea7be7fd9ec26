// Servers that all do the same. Each device has its own order of them, always the same one, so that the
// players spread over all; after a failure it goes on to the next, round and round.
#pragma once

#include <string>
#include <vector>

namespace wrenholt {

class ServerSelector {
public:
    ServerSelector() = default;
    ServerSelector(std::vector<std::string> servers) : serverList_(std::move(servers)) {}

    // An empty list is a mistake of whoever wrote it, and changes nothing.
    void update(std::vector<std::string> servers);

    // Empty if there is no server.
    std::string selected() const;
    void selectNext();

    const std::vector<std::string>& serverList() const { return serverList_; }

private:
    void buildPriorities() const;

    std::vector<std::string> serverList_;
    // Places in the list, the selected server's first. Made on first use, when the device is known.
    mutable std::vector<size_t> priorityList_;
};

}  // namespace wrenholt
