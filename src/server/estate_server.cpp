#include "server/estate_server.h"

#include <fstream>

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

EstateServer::EstateServer(std::filesystem::path files, std::filesystem::path players, ServerOptions options)
    : files_(std::move(files)),
      options_(std::move(options)),
      players_(std::move(players)),
      pages_{
          {"/assets/tilvane/config/loader.qzgp.prod.json", [this](auto&) { return loaderFile(); }},
          {"/auth/login", [this](auto& request) { return loginPages_.login(request); }},
          {"/auth/admin_login", [this](auto&) { return loginPages_.adminLogin(); }},
          {"/auth/check", [this](auto& request) { return loginPages_.check(request); }},
          {"/auth/bind", [this](auto& request) { return loginPages_.bind(request); }},
          {"/auth/update_credentials",
           [this](auto& request) { return loginPages_.updateCredentials(request); }},
          {"/process", [this](auto& request) { return gamePages_.process(request); }},
          {"/process_action", [this](auto& request) { return gamePages_.process(request); }},
          {"/get_user_data", [this](auto& request) { return gamePages_.process(request); }},
      },
      listener_([this](auto& request, auto& connection) { return answer(request, connection); }) {}

std::string EstateServer::host() const {
    return fmt::format("127.0.0.1:{}", listener_.port());
}

bool EstateServer::answer(const HttpRequest& request, HttpConnection& connection) {
    const auto page = pages_.find(request.path);
    if (page == pages_.end()) return sendFile(request, connection);
    const std::string body = make(page->second, request);
    return connection.send(answerHead(200, body.size())) &&
           (request.method == "HEAD" || connection.send(body));
}

std::string EstateServer::make(const Page& page, const HttpRequest& request) {
    std::lock_guard lock(turn_);
    return page(request);
}

bool EstateServer::sendFile(const HttpRequest& request, HttpConnection& connection) const {
    if (request.method != "GET" && request.method != "HEAD") return connection.send(answerHead(405, 0));
    const std::filesystem::path place = placeOf(files_, request.path);
    std::error_code error;
    const uint64_t size = std::filesystem::file_size(place, error);
    std::ifstream file(place, std::ios::binary);
    if (error || !file) return connection.send(answerHead(404, 0));
    return connection.send(answerHead(200, size)) &&
           (request.method == "HEAD" || send(file, size, connection));
}

// Tells the client where all the servers are: here.
std::string EstateServer::loaderFile() const {
    const std::string place = fmt::format("//{}/", host());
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
