#include "tessel/net/http_listener.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

namespace tessel {
namespace {

// Sends bytes as they are and gives all that comes back until the other side ends.
std::string answerTo(const HttpListener& listener, std::string_view bytes) {
    const int connection = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(listener.port());
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    const timeval patience{10, 0};
    setsockopt(connection, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    EXPECT_EQ(connect(connection, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);

    while (!bytes.empty()) {
        const ssize_t sent = send(connection, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (sent <= 0) break;
        bytes.remove_prefix(sent);
    }
    std::string answer;
    char buffer[4096];
    ssize_t size;
    while ((size = recv(connection, buffer, sizeof buffer, 0)) > 0)
        answer.append(buffer, size);
    EXPECT_EQ(size, 0) << "the connection must end";
    close(connection);
    return answer;
}

bool echo(const HttpRequest& request, HttpConnection& connection) {
    if (request.path == "/fault") throw std::runtime_error("this path is not finished");
    const std::string text =
        fmt::format("[{} {} {} {}]", request.method, request.path, request.query, request.body.size());
    return connection.send(answerHead(200, text.size()) + text);
}

TEST(HttpListener, answersRequestAfterRequestOnOneConnection) {
    HttpListener listener(echo);
    const std::string answer = answerTo(listener,
                                        "GET /a?b=c?d HTTP/1.1\r\n\r\n"
                                        "POST /save HTTP/1.1\r\ncontent-length: 8000000\r\n\r\n" +
                                            std::string(8'000'000, 'x') +
                                            "HEAD / HTTP/1.1\r\nConnection: close\r\n\r\n"
                                            "GET /never HTTP/1.1\r\n\r\n");
    const std::string head = "HTTP/1.1 200 \r\nContent-Length: ";
    EXPECT_EQ(answer, head + "16\r\n\r\n[GET /a b=c?d 0]" + head + "21\r\n\r\n[POST /save  8000000]" + head +
                          "11\r\n\r\n[HEAD /  0]");
}

TEST(HttpListener, refusesWhatIsNoRequestAndGoesOn) {
    HttpListener listener(echo);
    const struct {
        std::string bytes;
        int status;
    } cases[] = {
        {"\x16\x03\x01 garbage\r\n\r\n", 400},
        {"\r\n\r\n", 400},
        {"GET /\r\n\r\n", 400},
        {"GET http://elsewhere/ HTTP/1.1\r\n\r\n", 400},
        {"POST / HTTP/1.1\r\nContent-Length: -1\r\n\r\n", 400},
        {"POST / HTTP/1.1\r\nContent-Length: 99999999999999999999999\r\n\r\n", 400},
        {"POST / HTTP/1.1\r\nContent-Length: 9999999999\r\n\r\n" + std::string(3'000'000, 'x'), 413},
        {"GET / HTTP/1.1\r\nA: " + std::string(200'000, 'x'), 431},
        {"GET /fault HTTP/1.1\r\n\r\n", 500},
    };
    for (const auto& [bytes, status] : cases)
        EXPECT_EQ(answerTo(listener, bytes).substr(0, 12), fmt::format("HTTP/1.1 {}", status))
            << bytes.substr(0, 60);
}

}  // namespace
}  // namespace tessel
