#include "server/estate_server.h"

#include <fstream>

#include "server/pages/login_pages.h"
#include "server/pages/portal_pages.h"
#include "server/pages/store_pages.h"
#include "server/pages/suggestions_page.h"
#include "server/pages/tops_page.h"
#include "server/players.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/data/json.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Where a path leads, or nowhere if it would lead out of the folder.
std::filesystem::path placeOf(const std::filesystem::path& folder, const std::string& path) {
    const std::string name = percentDecoded(path);
    const std::filesystem::path steps = name;
    if (std::ranges::find(steps, "..") != steps.end() || name.find('\0') != std::string::npos) return {};
    return folder.native() + name;
}

// Only the desktop's bundles are made, and they serve every platform.
std::string withDesktopBundles(std::string path) {
    constexpr std::string_view bundles = "/bundles/tilvane/";
    if (path.find(bundles) == path.npos) return path;
    const size_t platform = path.find(bundles) + bundles.size();
    return path.replace(platform, path.find('/', platform) - platform, "standalon");
}

// Piece by piece, as a file may be larger than the memory.
bool send(std::ifstream& file, uint64_t size, HttpConnection& connection) {
    std::string piece;
    for (; size > 0; size -= piece.size()) {
        piece.resize(std::min<uint64_t>(size, 1 << 18));
        if (!file.read(piece.data(), static_cast<std::streamsize>(piece.size()))) return false;
        if (!connection.send(piece)) return false;
    }
    return true;
}

}  // namespace

EstateServer::EstateServer(std::filesystem::path files, std::filesystem::path players,
                           const ServerOptions& options)
    : files_(std::move(files)),
      players_(std::move(players)),
      gamePages_(files_, options),
      pages_(allPages()),
      chat_(files_, options, std::bind_front(&EstateServer::transact, this)),
      listener_([this](auto& request, auto& connection) { return answer(request, connection); }) {}

std::map<std::string, EstateServer::Page> EstateServer::allPages() {
    const Page game{std::bind_front(&GamePages::process, &gamePages_), GamePages::notice};
    std::map<std::string, Page> pages = {
        {"/auth/login", {LoginPages::login, LoginPages::notice}},
        {"/auth/admin_login", {LoginPages::adminLogin, LoginPages::notice}},
        {"/auth/check", {LoginPages::check, LoginPages::notice}},
        {"/auth/bind", {LoginPages::bind, LoginPages::notice}},
        {"/auth/update_credentials", {LoginPages::updateCredentials, LoginPages::notice}},
        {"/api/stand_in/paid", {PortalPages::paid, LoginPages::notice}},
        {"/api/yg/yg_callback", {PortalPages::confirmYg, LoginPages::notice}},
        {"/api/fd/confirm_purchase", {PortalPages::confirmFd, LoginPages::notice}},
        {"/api/dr/request_proxy", {PortalPages::proxyDr, LoginPages::notice}},
        {"/assets/tilvane/top_data/invitable_neighbours.xml.gz", {suggestionsPage, GamePages::notice}},
        {std::string(TOPS_PATH), {topsPage, GamePages::notice}},
        {"/process", game},
        {"/process_action", game},
        {"/get_user_data", game},
    };
    for (const auto& [path, page] : storePages())
        pages[path] = {page, LoginPages::notice};
    return pages;
}

std::string EstateServer::host() const {
    return fmt::format("127.0.0.1:{}", listener_.port());
}

bool EstateServer::answer(const HttpRequest& request, HttpConnection& connection) {
    if (request.path == "/socket.io/") return chat_.welcome(request, connection);
    const auto page =
        pages_.find(request.path.starts_with(TOPS_PATH) ? std::string(TOPS_PATH) : request.path);
    const bool isLoaderFile = request.path == "/assets/tilvane/config/loader.qzgp.prod.json";
    if (page == pages_.end() && !isLoaderFile) return sendFile(request, connection);
    const std::string body = isLoaderFile ? loaderFile(request.header("Host")) : make(page->second, request);
    return connection.send(answerHead(200, body.size())) &&
           (request.method == "HEAD" || connection.send(body));
}

std::string EstateServer::make(const Page& page, const HttpRequest& request) {
    try {
        std::string body;
        transact([&](Players& players) { body = page.make(players, request); });
        return body;
    } catch (const FileTrouble& trouble) {
        logError("{}", trouble.what());
        return page.notice(trouble.notice);
    }
}

void EstateServer::transact(const std::function<void(Players&)>& step) {
    std::lock_guard lock(turn_);
    Players players(players_, std::exchange(soundAt_, {}));
    step(players);
    players.commit();
    soundAt_ = std::filesystem::last_write_time(players.file());
    for (const Notice& notice : players.notices)
        chat_.tell(notice);
}

bool EstateServer::sendFile(const HttpRequest& request, HttpConnection& connection) const {
    if (request.method != "GET" && request.method != "HEAD") return connection.send(answerHead(405, 0));
    const std::filesystem::path place = placeOf(files_, withDesktopBundles(request.path));
    std::error_code error;
    const uint64_t size = std::filesystem::file_size(place, error);
    std::ifstream file(place, std::ios::binary);
    if (error || !file) return connection.send(answerHead(404, 0));
    return connection.send(answerHead(200, size)) &&
           (request.method == "HEAD" || send(file, size, connection));
}

// Tells the client where all the servers are: where it has asked.
std::string EstateServer::loaderFile(const std::string& host) {
    const std::string place = fmt::format("//{}/", host);
    const std::string chat = "ws:" + place + "socket.io/?EIO=4&transport=websocket";
    return Json::object({{"https", false},
                         {"save_data_config_to_local_store", true},
                         {"top_url", place},
                         {"app_id", ""},
                         {"activeabtestkey", "current_test"},
                         {"config_servers", Json::array({place})},
                         {"game_servers", Json::array({place})},
                         {"auth_servers", Json::array({place + "auth/"})},
                         {"static_servers", Json::array({place + "assets/"})},
                         {"chat_servers", Json::array({chat})}})
        .write();
}

}  // namespace wrenholt
