/*
 * Answers HTTP requests with pages, seasonal files and plain files, and hands the chat's path to
 * the chat server. answer() picks the way by the path. For a page, ask() reads the question at
 * once and queues a step in turns_; when its turn comes, make() runs it in transact(), which
 * commits before the reply is sent. Pages and chat share players_ and gamePages_ without a lock,
 * because both are used only on the thread of turns_. Files need no turn, and the seasonal ones
 * come from a cache with its own lock.
 */
#include "server/estate_server.h"

#include <unistd.h>

#include "server/calendar.h"
#include "server/client_time.h"
#include "server/game_request.h"
#include "server/limits.h"
#include "server/missing_estate.h"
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
    // Decoding comes first, so that "%2e%2e" is seen as the step ".." too. Only whole steps count:
    // "/a..b" is let through. For the empty path of a refusal file_size() fails, and sendFile()
    // answers 404.
    const std::string name = percentDecoded(path);
    const std::filesystem::path steps = name;
    if (std::ranges::find(steps, "..") != steps.end() || name.find('\0') != std::string::npos) return {};
    // Joined as text, because the / operator of paths would drop the folder before a name that
    // begins with a slash.
    return folder.native() + name;
}

// Only the desktop's bundles are made, and they serve every platform.
std::string withDesktopBundles(std::string path) {
    constexpr std::string_view bundles = "/bundles/tilvane/";
    if (path.find(bundles) == path.npos) return path;
    const size_t platform = path.find(bundles) + bundles.size();
    // "/bundles/tilvane/abc/x" becomes "/bundles/tilvane/standalon/x". If no slash follows the
    // platform, the count is huge and replace() stops at the end of the path.
    return path.replace(platform, path.find('/', platform) - platform, "standalon");
}

// Those of players never look like those of pages.
std::string keyOf(std::string_view authKey) {
    // Even an empty authKey gives a key that isn't empty, so ask() won't put the page's path in
    // its place.
    return fmt::format("player {}", authKey);
}

constexpr const char* theChat = "the chat";

// HEAD gets the same head as GET, with the length of the body that it would have had.
void reply(HttpConnection& connection, std::string_view method, std::string_view body) {
    connection.send(answerHead(200, body.size()));
    if (method != "HEAD") connection.send(body);
}

}  // namespace

// Members are made in the order of the header, not of this list. folder_ must come before
// knowsPlayers_, which looks into it, and listener_ stays last: what its handlers use is made
// before it and destroyed after it.
EstateServer::EstateServer(std::filesystem::path files, std::filesystem::path players,
                           const ServerOptions& options)
    : files_(std::move(files)),
      folder_(std::move(players)),
      knowsPlayers_(options.isClientsOwn && options.port != 0 && !missingFileIn(folder_).empty()),
      knownAs_(options.knownAs),
      loginPages_(std::bind_front(&EstateServer::isCalled, this)),
      hasOwnClock_(options.ownClock),
      isClientsOwn_(options.isClientsOwn),
      gamePages_(files_, options),
      pages_(allPages()),
      chat_(options, std::bind_front(&EstateServer::transactForChat, this)),
      listener_([this](auto& request, auto& connection) { answer(request, connection); },
                {.longestBody = limits::longestGameForm,
                 .longestBodyFor = std::bind_front(&EstateServer::longestForm, this),
                 .mostHeld = limits::mostRequests,
                 .mostConnections = limits::mostConnections,
                 .mostWorkers = limits::mostReaders},
                options.port) {
    // The chat and each page have accounts of their own, named like their keys, so they aren't
    // counted among the strangers.
    turns_.know(theChat, theChat);
    for (const auto& [path, page] : pages_)
        turns_.know(path, path);
}

// For a form of a few fields.
EstateServer::Read EstateServer::reading(MakePage make) {
    // The request is moved into the question, so the caller can't use it afterwards. make is
    // copied, as it serves later requests too. It always gives a text, so such a page is done in
    // one step.
    return [make = std::move(make)](HttpRequest& request) {
        return Question{
            "", [make, request = std::move(request)](Players& players) { return make(players, request); }};
    };
}

EstateServer::Pages EstateServer::allPages() {
    const auto read = [this](const HttpRequest& form) {
        GameRequest request(form);
        std::string key = keyOf(request.authKey);
        // The lambda is mutable because one request may take several steps, and each goes on with
        // the same GameRequest.
        return Question{std::move(key), [this, request = std::move(request)](Players& players) mutable {
                            return gamePages_.process(players, request);
                        }};
    };
    // Three paths share this page and its limit; the other pages keep the default of 65536 bytes.
    const Page game{read, GamePages::notice, limits::longestGameForm};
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
    // A store page whose path is already in the table replaces the entry there.
    for (const auto& [path, page] : storePages())
        pages[path] = {reading(page), LoginPages::notice};
    return pages;
}

std::string EstateServer::host() const {
    return fmt::format("127.0.0.1:{}", listener_.port());
}

bool EstateServer::isCalled(std::string_view host) const {
    // The port is part of the name: on port 4711 "localhost:4711" fits, but "localhost" alone
    // doesn't. An empty knownAs_ is left out, or a request with an empty host would fit it.
    return host == this->host() || host == fmt::format("localhost:{}", listener_.port()) ||
           (!knownAs_.empty() && host == knownAs_);
}

EstateServer::Pages::const_iterator EstateServer::pageAt(const std::string& path) const {
    // Whatever follows TOPS_PATH leads to the one page of the tops; other paths must match
    // exactly.
    return pages_.find(path.starts_with(TOPS_PATH) ? std::string(TOPS_PATH) : path);
}

size_t EstateServer::longestForm(const std::string& path) const {
    const auto page = pageAt(path);
    return page == pages_.end() ? Page().longestForm : page->second.longestForm;
}

void EstateServer::answer(HttpRequest& request, const Connection& connection) {
    if (request.path == "/socket.io/") return chat_.welcome(request, *connection);
    if (const auto page = pageAt(request.path); page != pages_.end()) return ask(*page, request, connection);
    if (request.path == "/assets/tilvane/config/loader.qzgp.prod.json")
        return reply(*connection, request.method, loaderFile(request.header("Host")));
    // This must come before sendFile(), which would send the same file as it lies in the folder,
    // without its season.
    if (std::ranges::count(seasonalFiles(), request.path) > 0)
        return reply(*connection, request.method,
                     seasonalFile(request.path, hasOwnClock_ ? systemUtc() : timeOf(request)));
    sendFile(request, *connection);
}

// Nobody's thread waits for his turn, so there may be many.
void EstateServer::ask(const Pages::value_type& page, HttpRequest& request, const Connection& connection) {
    // Copied now, since read() may move the request away.
    const std::string method = request.method;
    // Shared, because the step is copied into a std::function and may run many times on the same
    // question.
    const auto question = std::make_shared<const Question>(page.second.read(request));
    const std::string& key = question->key.empty() ? page.first : question->key;
    connection->setOwner(turns_.farmOf(key));
    const auto step = [this, &page, method, question, connection] {
        try {
            const std::optional<std::string> answer = make(page.second, *question);
            // Whoever leaves before all of his commands are played brings them again.
            if (!answer && !connection->isCut()) return FairTurns::Step::goesOn;
            // The answer is lacking here only if the connection is cut; then an empty one ends the
            // turns.
            reply(*connection, method, answer.value_or(""));
        } catch (...) {
            // Nothing may leave the step: FairTurns::run() catches nothing, so an exception would
            // end the whole process.
            connection->fail();
        }
        return FairTurns::Step::done;
    };
    turns_.add(key, step, [connection] { return connection->isGivenUp(); });
}

std::optional<std::string> EstateServer::make(const Page& page, const Question& question) {
    try {
        std::optional<std::string> answer;
        transact([&](Players& players) { answer = question.makeAnswer(players); });
        return answer;
    } catch (const FileTrouble& trouble) {
        logError("{}", trouble.what());
        // The notice counts as an answer, so ask() is done and doesn't try again.
        return page.notice(isClientsOwn_ ? trouble.notice : "unsaved_estates:");
    }
}

// A file that was there is missed, as it may come back. A new one would be in its way.
std::unique_ptr<Players> EstateServer::openPlayers() {
    const std::filesystem::path file = folder_ / Players::fileName;
    if (knowsPlayers_ && !std::filesystem::exists(file)) throw FileTrouble("missing_file", file);
    auto players = std::make_unique<Players>(folder_);
    // Set only once the file is open. Until then a missing file is no trouble, and a failed
    // attempt changes nothing.
    knowsPlayers_ = true;
    return players;
}

void EstateServer::transact(const std::function<void(Players&)>& step) {
    // What fails takes them with it, and so counts for nothing.
    std::unique_ptr<Players> players = std::move(players_);
    if (!players || !players->resume()) {
        // The old players are closed before the file is opened anew, so this server never holds
        // both.
        players.reset();
        players = openPlayers();
    }
    step(*players);
    // Notices and keys go out only after the commit: if it throws, nobody hears of what wasn't
    // saved.
    players->commit();
    for (const Notice& notice : players->takeNotices())
        chat_.tell(notice);
    // Taken out of the players, so that the next transaction doesn't report the same key again.
    if (const auto known = std::exchange(players->knownKey, {}))
        turns_.know(keyOf(known->key), known->farmID);
    players_ = std::move(players);
}

void EstateServer::sendFile(const HttpRequest& request, HttpConnection& connection) const {
    if (request.method != "GET" && request.method != "HEAD") return connection.send(answerHead(405, 0));
    const std::filesystem::path place = placeOf(files_, withDesktopBundles(request.path));
    std::error_code error;
    const uint64_t size = std::filesystem::file_size(place, error);
    // Checked before the head is sent, as a 200 can't be taken back.
    if (error || access(place.c_str(), R_OK) != 0) return connection.send(answerHead(404, 0));
    connection.send(answerHead(200, size));
    if (request.method != "HEAD") connection.sendFile(place, size);
}

// Its settings are among the game's definitions.
void EstateServer::transactForChat(const std::function<void(Players&)>& step) {
    // The caller's thread waits until the turn is over. Called from within a step, this would wait
    // for itself forever.
    turns_.take(theChat, [&] {
        transact([&](Players& players) {
            gamePages_.prepare();
            step(players);
        });
    });
}

std::string EstateServer::seasonalFile(const std::string& path, int64_t time) {
    const std::string mark = calendarMark(time);
    // Held while the file is made, so that two who ask at once don't both make it. The text is
    // returned as a copy, because another request may replace the entry as soon as the lock is
    // free.
    const std::lock_guard lock(seasonalLock_);
    SeasonalFile& file = seasonalFiles_[path];
    if (file.mark != mark) {
        const std::string text = readFile(files_.native() + path).value_or("");
        // A missing file is kept as an empty text, and is looked for again only when the mark
        // changes.
        file = {mark, text.empty() ? text : inSeason(path, text, time)};
    }
    return file.text;
}

// Without a clock of its own it can't know which season its clients will have.
void EstateServer::prepare() {
    if (hasOwnClock_)
        for (const std::string& path : seasonalFiles())
            seasonalFile(path, systemUtc());
    // Taken as a turn, since gamePages_ has no lock of its own.
    turns_.take("", [this] { gamePages_.prepare(); });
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
