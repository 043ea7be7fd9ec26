/*
 * Runs a SocketServer behind an HttpListener and lets clients in processes of their own talk to
 * it. The server's callbacks note who came and left and send each message back; the tests read
 * what the clients hear and wait for the notes. This covers long messages, a handler that throws,
 * a guest who falls silent, one who is dismissed and a server that ends with a guest connected.
 */
#include "tessel/net/socket_server.h"

#include <condition_variable>
#include <gmock/gmock.h>

#include "support/foreign_peer.h"
#include "tessel/net/http_listener.h"

namespace tessel {
namespace {

using namespace std::chrono_literals;

// Gives back what it is told, a thousand times as long for "history".
struct EchoServer {
    void note(const std::string& what) {
        {
            std::lock_guard lock(lock_);
            notes_.push_back(what);
        }
        changed_.notify_all();
    }
    // Returns a copy of all notes once there are count of them, or after two minutes whatever
    // there is. A missing note thus fails the caller's comparison and doesn't hang the test.
    std::vector<std::string> notes(size_t count) {
        std::unique_lock lock(lock_);
        changed_.wait_for(lock, 2min, [&] { return notes_.size() >= count; });
        return notes_;
    }
    std::string address() const { return fmt::format("http://127.0.0.1:{}", listener.port()); }

    // Declared before server and listener and so destroyed after them, because the callbacks use
    // the lock and the notes until the server has ended. The listener goes first and brings no
    // more guests.
    std::mutex lock_;
    std::condition_variable changed_;
    std::vector<std::string> notes_;

    SocketServer server{{.came = [this](auto, auto&) { note("came"); },
                         .said =
                             [this](SocketServer::Guest guest, const std::string& event, const Json& data) {
                                 if (event == "leave") return server.dismiss(guest);
                                 if (event == "fault") throw std::runtime_error("this event is not finished");
                                 Json answer = data;
                                 std::string text = data["text"].asText();
                                 // Eleven doublings make the text 2048 times as long: 1500
                                 // characters become 3,072,000.
                                 for (int i = 0; event == "history" && i < 11; i++)
                                     text += text;
                                 answer.set("text", text);
                                 server.emit(guest, event, answer);
                             },
                         .left = [this](auto) { note("left"); }},
                        {},
                        500ms,
                        3500ms};
    HttpListener listener{[this](auto& request, auto& connection) { server.welcome(request, *connection); }};
};

TEST(SocketServer, talksWithForeignClients) {
    EchoServer echo;
    ForeignPeer ann("socketio_client.py", {echo.address()}), ben("socketio_client.py", {echo.address()});
    ann.hear("connect");
    ben.hear("connect");

    const Json letter = Json::object({{"z", 1}, {"text", "Zoë \"☂\"\n"}});
    // The handler throws on this one. The answer to the letter after it shows that the connection
    // outlives the exception.
    ann.say("fault", letter);
    ann.say("letter", letter);
    EXPECT_EQ(ann.hear("letter"), letter);
    ben.say("history", Json::object({{"text", std::string(1500, 'x')}}));
    EXPECT_EQ(ben.hear("history")["text"].asText().size(), 3'072'000u);

    // Longer than the 500 ms and 3500 ms given to the server together, so clients that didn't
    // answer its pings would have left a third note by now.
    std::this_thread::sleep_for(4500ms);  // they stay while nobody has anything to say
    EXPECT_EQ(echo.notes(2).size(), 2u);
    ann.freeze();
    EXPECT_EQ(echo.notes(3).back(), "left") << "by her silence alone";
    ben.say("leave");
    ben.hear("disconnect");
    EXPECT_EQ(echo.notes(4).back(), "left");
}

TEST(SocketServer, endsWithGuestsInTheHouse) {
    std::optional<EchoServer> echo(std::in_place);
    ForeignPeer ann("socketio_client.py", {echo->address()});
    ann.hear("connect");
    const auto start = std::chrono::steady_clock::now();
    // Destroys the server with Ann still connected. It must neither wait for her to go nor leave
    // her without a goodbye.
    echo.reset();
    EXPECT_LT(std::chrono::steady_clock::now() - start, 30s);
    ann.hear("disconnect");
}

}  // namespace
}  // namespace tessel
