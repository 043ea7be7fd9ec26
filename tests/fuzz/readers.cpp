// Feeds the readers of outside texts with whatever the fuzzer thinks of. The first letter chooses the reader.
// What crashes, hangs, leaks or doesn't read back what it wrote is a fault. `tests/fuzz/run` builds and runs
// it.

#include <cstdlib>

#include "core/data/xml_document.h"
#include "core/resources/bundle_asset.h"
#include "tessel/assets/bundle_cache.h"
#include "tessel/base/log.h"
#include "tessel/data/dates.h"
#include "tessel/data/json.h"
#include "tessel/data/numbers.h"
#include "tessel/net/socket_packet.h"
#include "tessel/net/web_socket.h"

// Aborts instead of using assert, which a build with NDEBUG would drop. An abort is what the
// fuzzer records as a crash.
static void demand(bool isTrue) {
    if (!isTrue) std::abort();
}

static void readXml(const std::string& text) {
    wrenholt::XmlDocument document = wrenholt::XmlDocument::fromText(text);
    // Reading must lose nothing, not even from broken markup: the inner XML is the input, letter
    // for letter.
    demand(document.innerXml() == text);
    std::string everything = document.toString();
    for (const wrenholt::XmlNode& node : document.find([](const auto&) { return true; })) {
        everything += node.text() + node.html();
        if (wrenholt::XmlElement element{node})
            for (const auto& [name, value] : element.attributes())
                demand(element.get(name) == value);
        // A node's html contains that of its children, so deep nesting repeats the same text again
        // and again. The limit keeps such an input from looking like a hang.
        if (everything.size() > 100'000) break;
    }
    // The collected mixture goes back in as html, to see whether a changed document can still be
    // written. The result itself isn't compared.
    if (auto roots = document.rootNodes(); !roots.empty()) roots[0].setHtml(everything);
    document.toString();
}

static void readJson(const std::string& text) {
    const tessel::Json json = tessel::Json::parse(text);
    // Text that isn't JSON is no fault; what was understood has to survive writing and reading.
    if (json.exists()) demand(tessel::Json::parse(json.write()) == json);
}

static void readDate(const std::string& text) {
    std::optional<tessel::WrittenDate> date = tessel::readDate(text);
    if (!date) return;
    const int64_t time = date->time();
    demand(tessel::fromUtcDate(tessel::toUtcDate(time)) == time);
    // This form has no time zone, so the comparison below is of the date's fields and not of the
    // moment in time.
    const std::string written = tessel::dateText(date->date, "yyyy-MM-dd HH:mm:ss.fff");
    auto again = tessel::readDate(written);
    demand(again && again->date == date->date);
}

template <class Number>
static void readNumber(const std::string& text) {
    // If the second reading fails, it gives an empty optional, which differs from the number and
    // aborts. NaN is unequal to itself, so the reader must not accept it.
    if (std::optional<Number> number = tessel::readNumber<Number>(text))
        demand(tessel::readNumber<Number>(tessel::numberText(*number)) == number);
}

static void readBundles(const std::string& text) {
    static tessel::BundleCache cache("bundles");
    wrenholt::BundleList::instance().collectFromJsonData(tessel::Json::parse(text));
    // Ends the singletons after each input, so that a crash depends on one text and not on those
    // before it.
    wrenholt::endSingletons();
}

// Any text gives some packet, even a senseless one, and that packet must come back the same after
// being written.
static void readPacket(const std::string& text) {
    const tessel::SocketPacket packet = tessel::SocketPacket::read(text);
    const tessel::SocketPacket again = tessel::SocketPacket::read(packet.write());
    demand(again.kind == packet.kind && again.name == packet.name && again.data == packet.data);
}

// The handshake is handed over as a finished string, so the fuzzer's bytes are spent on frames
// alone. The coroutine holds its own share of the socket, which keeps it alive while reading is
// suspended.
static tessel::Task<> readAll(std::shared_ptr<tessel::WebSocket> socket, int end) {
    try {
        co_await socket->accept(
            end,
            "GET / HTTP/1.1\r\nHost: a\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
            "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n");
        // The loop has no other way out than an exception, be it from a broken frame or the end of
        // the bytes; both are expected here. A failed demand aborts and so isn't swallowed by the
        // catch.
        for (;;)
            readPacket(co_await socket->read(1000));
    } catch (const std::exception&) {
    }
    socket->cut();
}

// What comes over the line once a client was let in.
static void readFrames(const std::string& bytes) {
    int ends[2];
    demand(socketpair(AF_UNIX, SOCK_STREAM, 0, ends) == 0);
    // All is written before anyone reads, so the text has to fit into the socket's buffer.
    demand(write(ends[1], bytes.data(), bytes.size()) == ssize_t(bytes.size()));
    // Without this end of the stream the reader would wait for more and run() would never return.
    shutdown(ends[1], SHUT_WR);
    tessel::asio::io_context context;
    tessel::asio::co_spawn(context, readAll(std::make_shared<tessel::WebSocket>(context), ends[0]),
                           tessel::asio::detached);
    context.run();
    // The other end was handed to the socket, so it isn't closed here.
    close(ends[1]);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // A static, so the handler is set once, at the first input, and the log stays quiet from then
    // on.
    static const auto silent = tessel::setLogHandler([](const tessel::LogLine&) {});
    // There is no letter to choose by, and size - 1 would wrap around.
    if (size == 0) return 0;
    const std::string text(reinterpret_cast<const char*>(data) + 1, size - 1);
    switch (data[0]) {
        case 'x':
            readXml(text);
            break;
        case 'j':
            readJson(text);
            break;
        case 'd':
            readDate(text);
            break;
        case 'n':
            readNumber<int>(text);
            readNumber<uint64_t>(text);
            readNumber<float>(text);
            readNumber<double>(text);
            tessel::readHex(text);
            break;
        case 'b':
            readBundles(text);
            break;
        case 's':
            readPacket(text);
            break;
        case 'f':
            readFrames(text);
            break;
        default:
            // With -1 libFuzzer leaves the input out of its corpus, so it doesn't collect texts
            // that reach no reader.
            return -1;
    }
    return 0;
}
