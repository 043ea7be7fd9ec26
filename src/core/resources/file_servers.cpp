/*
 * Recognizes addresses on the game's servers and moves them from one server to another. The base
 * address of the selected server, number 0, is what find() compares with and what on() replaces;
 * other servers are counted from there.
 */
#include "core/resources/file_servers.h"

#include "core/config/static_config.h"

namespace wrenholt {
namespace {

const LoaderParams& params() {
    return StaticConfig::instance().LOADER_PARAMS;
}

struct AllFileServers : Singleton<AllFileServers> {
    // The static servers' addresses may begin like those of the others.
    std::array<FileServers, 2> lists{FileServers(&LoaderParams::staticServers),
                                     FileServers(&LoaderParams::configServers)};
};

bool isOn(const std::string& baseUrl, std::string_view url) {
    // Without the closing slash, a base ending in "cdn" would also match a server called "cdn2".
    return baseUrl.ends_with('/') && url.starts_with(baseUrl);
}

}  // namespace

FileServers* FileServers::find(std::string_view url) {
    for (FileServers& servers : AllFileServers::instance().lists)
        if (isOn(servers.baseUrl(0), url)) return &servers;
    return nullptr;
}

bool FileServers::areOwn(std::string_view url) {
    return find(url) || isOn(params().gameServerUrl(), url);
}

std::string FileServers::on(size_t server, std::string_view url) const {
    // The address must begin with the base of this list, as it does when find() has returned the
    // list for it.
    return baseUrl(server) + std::string(url.substr(baseUrl(0).size()));
}

const ServerSelector& FileServers::selector() const {
    return params().*servers_;
}

std::string FileServers::baseUrl(size_t server) const {
    // Turns a copy, so the selected server stays as it is. With three servers, number 4 turns
    // once; the lower limit of 1 avoids dividing by zero for an empty list.
    ServerSelector turned = selector();
    for (size_t i = 0; i < server % std::max<size_t>(size(), 1); i++)
        turned.selectNext();
    return params().httpProtocol + turned.selected();
}

}  // namespace wrenholt
