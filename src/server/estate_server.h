// A stand-in for the game's servers, for this machine only. The client can't tell it from the real ones: it
// has the same files at the same addresses. Most are made by the build; what changes from request to request
// is a page, which a function makes.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "server/fair_turns.h"
#include "server/pages/game_pages.h"
#include "server/pages/login_pages.h"
#include "server/players.h"
#include "server/social/chat/chat_server.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

class EstateServer {
public:
    // Serves the files below the first folder, and never any other. Keeps its players in a file of the second
    // one, which other servers may use too.
    EstateServer(std::filesystem::path files, std::filesystem::path players,
                 const ServerOptions& options = {});

    std::string host() const;  // "127.0.0.1:4711"
    int port() const { return listener_.port(); }

    // Does ahead what the first player would wait for. Only for a process that no client is in.
    void prepare();

private:
    // What a request says is read while nobody waits for it. Then its page is made, when it is its turn.
    struct Question {
        std::string key;  // who asks. Of most pages all who ask for them are one
        // Works for a while, and gives nothing if it isn't ready yet. Each time is a transaction.
        std::function<std::optional<std::string>(Players& players)> makeAnswer;
    };
    using Read = std::function<Question(tessel::HttpRequest& request)>;
    struct Page {
        Read read;
        std::string (*notice)(const std::string& text);  // tells the player why it can't be made
        size_t longestForm = size_t(64) << 10;
    };

    using Connection = tessel::HttpListener::Connection;
    using Pages = std::map<std::string, Page>;  // by their paths
    using MakePage = std::function<std::string(Players& players, const tessel::HttpRequest& request)>;

    static Read reading(MakePage make);
    Pages allPages();
    Pages::const_iterator pageAt(const std::string& path) const;
    size_t longestForm(const std::string& path) const;
    bool isCalled(std::string_view host) const;
    void answer(tessel::HttpRequest& request, const Connection& connection);
    void ask(const Pages::value_type& page, tessel::HttpRequest& request, const Connection& connection);
    std::optional<std::string> make(const Page& page, const Question& question);
    std::unique_ptr<Players> openPlayers();
    void transact(const std::function<void(Players&)>& step);
    void transactForChat(const std::function<void(Players&)>& step);
    void sendFile(const tessel::HttpRequest& request, tessel::HttpConnection& connection) const;
    std::string seasonalFile(const std::string& path, int64_t time);
    static std::string loaderFile(const std::string& host);

    std::filesystem::path files_;
    std::filesystem::path folder_;      // of the players
    std::unique_ptr<Players> players_;  // as the last page has left them
    bool knowsPlayers_;                 // there has been a file of them
    std::string knownAs_;
    LoginPages loginPages_;
    const bool hasOwnClock_, isClientsOwn_;
    GamePages gamePages_;
    Pages pages_;
    FairTurns turns_;
    // By their paths. A season's file takes long to make, and serves until the calendar turns.
    struct SeasonalFile {
        std::string mark;
        std::string text;
    };
    std::map<std::string, SeasonalFile> seasonalFiles_;
    std::mutex seasonalLock_;
    ChatServer chat_;
    tessel::HttpListener listener_;
};

}  // namespace wrenholt
