#include "server/estate_server.h"

#include <fstream>

#include "server/calendar.h"
#include "server/client_time.h"
#include "server/game_request.h"
#include "server/pages/portal_pages.h"
#include "server/pages/store_pages.h"
#include "server/pages/suggestions_page.h"
#include "server/pages/tops_page.h"
#include "server/players.h"
#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/data/json.h"
#include "tessel/storage/files.h"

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

constexpr size_t longestGameForm = size_t(4) << 20;  // of one who has played for hours without a network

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
      folder_(std::move(players)),
      knownAs_(options.knownAs),
      loginPages_(std::bind_front(&EstateServer::isCalled, this)),
      hasOwnClock_(options.ownClock),
      gamePages_(files_, options),
      pages_(allPages()),
      chat_(options, std::bind_front(&EstateServer::transactForChat, this)),
      listener_([this](auto& request, auto& connection) { return answer(request, connection); },
                {.longestBody = longestGameForm,
                 .longestBodyFor = std::bind_front(&EstateServer::longestForm, this),
                 .mostUnfinished = 16 * longestGameForm},
                options.port) {}

// For a form of a few fields.
EstateServer::Read EstateServer::reading(MakePage make) {
    return [make = std::move(make)](const HttpRequest& request) {
        return Question{"", [&](Players& players) { return make(players, request); }};
    };
}

EstateServer::Pages EstateServer::allPages() {
    const auto read = [this](const HttpRequest& form) {
        GameRequest request(form);
        std::string key = request.authKey;
        return Question{std::move(key), [this, request = std::move(request)](Players& players) mutable {
                            return gamePages_.process(players, request);
                        }};
    };
    const Page game{read, GamePages::notice, longestGameForm};
    Pages pages = {
        {"/auth/login", {reading(std::bind_front(&LoginPages::login, &loginPages_)), LoginPages::notice}},
        {"/auth/admin_login", {reading(LoginPages::adminLogin), LoginPages::notice}},
        {"/auth/check", {reading(std::bind_front(&LoginPages::check, &loginPages_)), LoginPages::notice}},
        {"/auth/bind", {reading(std::bind_front(&LoginPages::bind, &loginPages_)), LoginPages::notice}},
        {"/auth/update_credentials",
         {reading(std::bind_front(&LoginPages::updateCredentials, &loginPages_)), LoginPages::notice}},
        {"/api/stand_in/paid", {reading(PortalPages::paid), LoginPages::notice}},
        {"/api/yg/yg_callback", {reading(PortalPages::confirmYg), LoginPages::notice}},
        {"/api/fd/confirm_purchase", {reading(PortalPages::confirmFd), LoginPages::notice}},
        {"/api/dr/request_proxy", {reading(PortalPages::proxyDr), LoginPages::notice}},
        {"/assets/tilvane/top_data/invitable_neighbours.xml.gz",
         {reading(suggestionsPage), GamePages::notice}},
        {std::string(TOPS_PATH), {reading(topsPage), GamePages::notice}},
        {"/process", game},
        {"/process_action", game},
        {"/get_user_data", game},
    };
    for (const auto& [path, page] : storePages())
        pages[path] = {reading(page), LoginPages::notice};
    return pages;
}

std::string EstateServer::host() const {
    return fmt::format("127.0.0.1:{}", listener_.port());
}

bool EstateServer::isCalled(std::string_view host) const {
    return host == this->host() || host == fmt::format("localhost:{}", listener_.port()) ||
           (!knownAs_.empty() && host == knownAs_);
}

EstateServer::Pages::const_iterator EstateServer::pageAt(const std::string& path) const {
    return pages_.find(path.starts_with(TOPS_PATH) ? std::string(TOPS_PATH) : path);
}

size_t EstateServer::longestForm(const std::string& path) const {
    const auto page = pageAt(path);
    return page == pages_.end() ? Page().longestForm : page->second.longestForm;
}

bool EstateServer::answer(const HttpRequest& request, HttpConnection& connection) {
    if (request.path == "/socket.io/") return chat_.welcome(request, connection);
    const auto page = pageAt(request.path);
    const bool isLoaderFile = request.path == "/assets/tilvane/config/loader.qzgp.prod.json";
    if (page == pages_.end() && !isLoaderFile && std::ranges::count(seasonalFiles(), request.path) == 0)
        return sendFile(request, connection);
    const std::string body = isLoaderFile           ? loaderFile(request.header("Host"))
                             : page == pages_.end() ? seasonalFile(request.path, timeOf(request))
                                                    : make(page->second, request, connection);
    return connection.send(answerHead(200, body.size())) &&
           (request.method == "HEAD" || connection.send(body));
}

// Whoever leaves before all of his commands are played brings them again.
std::string EstateServer::make(const Page& page, const HttpRequest& request,
                               const HttpConnection& connection) {
    try {
        const Question question = page.read(request);
        std::optional<std::string> answer;
        do
            transact(question.key, [&](Players& players) { answer = question.makeAnswer(players); });
        while (!answer && !connection.isCut());
        return answer.value_or("");
    } catch (const FileTrouble& trouble) {
        logError("{}", trouble.what());
        return page.notice(trouble.notice);
    }
}

void EstateServer::transact(const std::string& key, const std::function<void(Players&)>& step) {
    turns_.take(key, [&] {
        // What fails takes them with it, and so counts for nothing.
        std::unique_ptr<Players> players = std::move(players_);
        if (!players || !players->resume()) {
            players.reset();
            players = std::make_unique<Players>(folder_);
        }
        step(*players);
        players->commit();
        for (const Notice& notice : players->takeNotices())
            chat_.tell(notice);
        const bool isKnown = std::exchange(players->areAskedByPlayer, false);
        players_ = std::move(players);
        return isKnown;
    });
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

// Its settings are among the game's definitions.
void EstateServer::transactForChat(const std::function<void(Players&)>& step) {
    transact("the chat", [&](Players& players) {
        gamePages_.prepare();
        step(players);
    });
}

std::string EstateServer::seasonalFile(const std::string& path, int64_t time) {
    const std::string mark = calendarMark(time);
    const std::lock_guard lock(seasonalLock_);
    SeasonalFile& file = seasonalFiles_[path];
    if (file.mark != mark) {
        const std::string text = readFile(files_.native() + path).value_or("");
        file = {mark, text.empty() ? text : inSeason(path, text, time)};
    }
    return file.text;
}

// Without a clock of its own it can't know which season its clients will have.
void EstateServer::prepare() {
    if (hasOwnClock_)
        for (const std::string& path : seasonalFiles())
            seasonalFile(path, systemUtc());
    turns_.take("", [this] {
        gamePages_.prepare();
        return false;  // an account of its own would let strangers go before players
    });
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
