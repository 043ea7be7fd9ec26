/*
 * Moves addresses between servers that hold the same files, and finds the list an address belongs
 * to.
 */
#include "core/resources/own_servers.h"

namespace wrenholt {

void ServerList::set(std::vector<std::string> servers) {
    // Ignoring an empty list keeps first() and the modulo by size() valid.
    if (servers.empty() || servers == servers_) return;
    servers_ = std::move(servers);
    current_ = 0;
}

std::string ServerList::on(size_t server, std::string_view url) const {
    // With three servers, number 4 means index 1.
    return servers_[server % size()] + std::string(url.substr(first().size()));
}

ServerList* OwnServers::listOf(std::string_view url) {
    for (ServerList* list : {&staticServers, &configServers})
        if (list->has(url)) return list;
    return nullptr;
}

}  // namespace wrenholt
