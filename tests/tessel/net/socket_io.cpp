/*
 * Drives a SocketIO against servers in processes of their own and against an HTTP server that
 * answers wrongly. Handlers add what they hear to one list, and they run only while a test runs
 * frames, so each test alternates between waiting for the peer and running frames. The tests go
 * through talk in both directions, return after a loss, pings, pausing, hostile answers and
 * certificates.
 */
#include "tessel/net/socket_io.h"

#include <gmock/gmock.h>
#include <thread>

#include "support/foreign_peer.h"
#include "support/http_server.h"
#include "support/patience.h"
#include "support/temporary_folder.h"
#include "tessel/base/jobs.h"

namespace tessel {
namespace {

using namespace std::chrono_literals;
using std::chrono::steady_clock;
using testing::ElementsAre;

// A server that has greeted names times of its own. Until then it may take as long as a busy machine lets it.
constexpr SocketTimes times = {.reconnect = 20ms, .pingInterval = 200ms, .pingTimeout = 10min};

// A socket, and frames in which it can speak.
struct SocketTest : testing::Test {
    SocketTest() {
        for (const char* name : {"open", "close"})
            socket.on(name).add([this, name] { heard.emplace_back(name); });
    }

    // A peer's first message holds the port it listens on, so a test has to hear that before it
    // can call.
    void call(const std::string& port, const std::string& host = "ws://127.0.0.1") {
        socket.init(host + ":" + port + "/socket.io/?EIO=4&transport=websocket");
        socket.connect();
    }
    // What the socket reports waits in jobs until runPosted. The handlers therefore run on the
    // test's own thread, and heard needs no lock.
    void frame() {
        jobs.runPosted();
        std::this_thread::sleep_for(1ms);
    }
    // The default argument is evaluated where runUntil is called, so where names the line of the
    // test and not one in here.
    template <class Test>
    void runUntil(Test test, const std::source_location& where = std::source_location::current()) {
        waitUntil(
            test, [this] { frame(); }, where);
    }
    // For what must not happen: there is no condition to wait for, so frames go on for a fixed
    // time.
    void run(std::chrono::milliseconds time) {
        for (const auto end = steady_clock::now() + time; steady_clock::now() < end;)
            frame();
    }

    Jobs jobs;
    Web web;
    SocketIO socket{times};
    std::vector<std::string> heard;
};

TEST_F(SocketTest, talksWithAForeignServer) {
    ForeignPeer server("socketio_server.py", {"0", "0.5", "60"});
    call(server.hear()[0].asText());
    EXPECT_FALSE(socket.emit("early", {})) << "nobody is there yet";
    runUntil([&] { return socket.isOpen(); });
    server.hear("connect");

    // Quotes, a line break and letters beyond ASCII need escaping or encoding on the way; null and
    // 2.5 must keep their types.
    const Json letter = Json::object({{"z", "Zoë \"☂\"\n"}, {"a", Json::array({1, nullptr, 2.5})}});
    EXPECT_TRUE(socket.emit("letter", letter));
    EXPECT_EQ(server.hear("letter"), letter);

    // It stays while both have nothing to say.
    for (int i = 0; i < 3; i++)
        server.hear("pong");
    // No frame has run while the test waited for the pongs, so a loss in that time would still be
    // queued. Without this call the list would look right even then.
    jobs.runPosted();
    EXPECT_THAT(heard, ElementsAre("open"));

    for (const char* name : {"history", "next"})
        socket.on(name).add([this, name](const Json& data) {
            heard.push_back(fmt::format("{} {}", name, data["text"].asText().size()));
        });
    // The long message is sent first and must be heard first, though the short one would be
    // through much sooner. The handler notes only the size, which keeps a failure readable.
    server.say("history", Json::object({{"text", std::string(8'000'000, 'x')}}));
    server.say("next", Json::object({{"text", "x"}}));
    runUntil([&] { return heard.size() == 3; });
    EXPECT_THAT(heard, ElementsAre("open", "history 8000000", "next 1"));

    socket.close();
    EXPECT_EQ(heard.size(), 3u) << "never inside the call";
    EXPECT_FALSE(socket.emit("late", {}));
    server.hear("disconnect");
    // Five times the 20 ms after which a lost connection is tried again, so a socket that took
    // close() for a loss would be heard opening once more.
    run(100ms);
    EXPECT_EQ(heard.back(), "close");
    EXPECT_EQ(heard.size(), 4u) << "and it stays closed";
}

TEST_F(SocketTest, comesBackAfterEachLoss) {
    std::optional<ForeignPeer> server;
    server.emplace("socketio_server.py", std::vector<std::string>{"0", "0.2", "0.2"});
    const std::string port = server->hear()[0].asText();
    // Both waits run frames, so "close" is in the list by the time the socket is seen to be shut.
    // The second one returns only when the socket has reconnected by itself.
    const auto expectLossAndReturn = [&](const char* loss) {
        runUntil([&] { return !socket.isOpen(); });
        EXPECT_EQ(heard.back(), "close") << loss;
        runUntil([&] { return socket.isOpen(); });
    };
    call(port);
    runUntil([&] { return socket.isOpen(); });
    server->say("disconnect");
    expectLossAndReturn("the server has hung up");

    server->kill();
    runUntil([&] { return !socket.isOpen(); });
    // The new server takes the port of the old one, because the socket keeps calling the address
    // that init gave it.
    server.emplace("socketio_server.py", std::vector<std::string>{port, "0.2", "0.2"});
    expectLossAndReturn("the server has ended");

    // A frozen process keeps its connection, so no end of it arrives. The socket has to go by the
    // times this server named in its greeting, not by the ten minutes in times.
    server->freeze();
    runUntil([&] { return !socket.isOpen(); });  // by its silence alone
}

TEST_F(SocketTest, pingsAServerThatWaitsForIt) {
    ForeignPeer server("old_socketio_server.py", {});
    const std::string port = server.hear()[0].asText();
    const auto start = steady_clock::now();
    call(port);
    runUntil([&] { return socket.isOpen(); });
    // "2" is the ping of the protocol beneath Socket.IO. Three of them at 200 ms take at least 400
    // ms even if the first leaves at once; the bound of 300 ms leaves some room, but pings sent
    // without a pause fail.
    for (int i = 0; i < 3; i++)
        server.hear("2");
    EXPECT_GT(steady_clock::now() - start, 300ms) << "after each interval";
}

TEST_F(SocketTest, sleepsWithTheProgram) {
    ForeignPeer server("socketio_server.py", {"0", "25", "25"});
    const std::string port = server.hear()[0].asText();
    socket.pause(false);
    run(50ms);
    EXPECT_THAT(heard, ElementsAre()) << "it wasn't wanted before";
    call(port);
    runUntil([&] { return socket.isOpen(); });
    // Pausing twice counts once: there is one "close", and a single pause(false) wakes the socket
    // again. No frame runs between sleeping and waking, yet the "close" has to be heard before the
    // second "open".
    socket.pause(true);
    socket.pause(true);
    server.hear("disconnect");
    socket.pause(false);
    runUntil([&] { return socket.isOpen(); });
    EXPECT_THAT(heard, ElementsAre("open", "close", "open"));
}

// Whoever answers in its place, frames go on and so does the end of the program. It would wait for minutes.
TEST_F(SocketTest, isNeverHeldUp) {
    // Agrees to the upgrade but leaves out Sec-WebSocket-Accept, by which a server shows that it
    // has read the client's key. The frame in "no key" is a complete text of two bytes, so a
    // socket that let this pass would have something to read. The literal is split after \x02, or
    // the escape would take in the digits that follow.
    const auto upgraded = [](std::string frames) {
        return HttpAnswer::bytes("HTTP/1.1 101 \r\nUpgrade: websocket\r\nConnection: Upgrade\r\n\r\n" +
                                 frames);
    };
    const struct {
        const char* name;
        HttpAnswer answer;
    } cases[] = {
        {"silence", HttpAnswer::silence()},
        {"no HTTP", HttpAnswer::bytes(std::string(1'000'000, '\x7F')).thenSilence()},
        {"a web page", "hello"},
        {"no key", upgraded("\x81\x02"
                            "40")},
    };
    for (const auto& [name, answer] : cases) {
        HttpServer server([&](auto&) { return answer; });
        heard.clear();
        // A socket of its own for each case, in an optional so that its destruction can be timed
        // while the attempt is still under way.
        std::optional<SocketIO> victim(std::in_place, times);
        victim->on("open").add([&] { ADD_FAILURE() << name; });
        victim->init("ws" + server.address().substr(4));
        auto start = steady_clock::now();
        victim->connect();
        EXPECT_LT(steady_clock::now() - start, 30s) << name;
        run(200ms);
        start = steady_clock::now();
        victim.reset();
        EXPECT_LT(steady_clock::now() - start, 30s) << name;
    }
}

TEST_F(SocketTest, trustsOnlyACertificateThatItCanCheck) {
    const TemporaryFolder folder;
    const std::string certificate = folder / "certificate", key = folder / "key";
    // Signed by itself and made out to localhost only. The first fact fails the first call below,
    // the second fails the last one.
    ASSERT_EQ(std::system(fmt::format("openssl req -x509 -newkey rsa:2048 -nodes -days 2 -subj /CN=localhost "
                                      "-addext subjectAltName=DNS:localhost -out {} -keyout {} 2>/dev/null",
                                      certificate, key)
                              .c_str()),
              0);
    ForeignPeer server("socketio_server.py", {"0", "25", "25", certificate, key});
    const std::string port = server.hear()[0].asText();

    call(port, "wss://localhost");
    runUntil([&] { return heard.size() >= 2; });
    // An attempt that never opened reports "close" too, so two of them show that the socket has
    // tried again and was refused again.
    EXPECT_THAT(heard, testing::Each("close")) << "nobody vouches for it";

    // Another thread may read the environment while a socket connects, and changing it at that
    // moment is a data race. Hence the socket is closed and given time to come to rest first.
    const auto whileNobodyCalls = [&](auto change) {
        socket.close();
        run(100ms);
        change();
    };
    // OpenSSL takes the certificates it trusts from the file named here, so the same server is now
    // accepted.
    whileNobodyCalls([&] { setenv("SSL_CERT_FILE", certificate.c_str(), 1); });
    socket.connect();
    runUntil([&] { return socket.isOpen(); });
    EXPECT_TRUE(socket.emit("letter", Json::object({{"a", 1}})));
    EXPECT_EQ(server.hear("letter")["a"].asInt(), 1);

    socket.close();
    heard.clear();
    // The same server and the same trusted certificate, but called by a number that the
    // certificate doesn't name.
    socket.init("wss://127.0.0.1:" + port + "/socket.io/?EIO=4&transport=websocket");
    socket.connect();
    run(300ms);
    EXPECT_THAT(heard, testing::Not(testing::Contains("open"))) << "it vouches for another name";
    whileNobodyCalls([] { unsetenv("SSL_CERT_FILE"); });
}

}  // namespace
}  // namespace tessel
