// A connection that sends bytes as they are, and needn't ever read what comes back.
#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <string>
#include <string_view>
#include <sys/socket.h>
#include <unistd.h>

namespace tessel {

// Connects to a port of this machine as soon as it is made and sends the bytes from the
// constructor, so a request is under way before the test calls anything else. The reply waits in
// the socket until answer() reads it to its end, while hasAnswer() only looks. The object owns the
// socket and closes it when destroyed.
class HandMadeClient {
public:
    HandMadeClient(int port, std::string_view bytes)
        : socket_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_port = htons(port);
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        // A server that stays silent for ten seconds makes recv fail, so answer() reports it
        // instead of hanging.
        const timeval patience{10, 0};
        setsockopt(socket_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
        setsockopt(socket_, SOL_SOCKET, SO_SNDTIMEO, &patience, sizeof patience);
        EXPECT_EQ(connect(socket_, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
        while (!bytes.empty()) {
            // One call may take only part of the bytes, and without MSG_NOSIGNAL a closed
            // connection would end the whole test program.
            const ssize_t sent = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
            if (sent <= 0) break;
            bytes.remove_prefix(sent);
        }
    }
    // "127.0.0.1:4711"
    HandMadeClient(const std::string& host, std::string_view bytes)
        : HandMadeClient(std::stoi(host.substr(host.find(':') + 1)), bytes) {}
    HandMadeClient(HandMadeClient&& other) noexcept : socket_(std::exchange(other.socket_, -1)) {}
    ~HandMadeClient() {
        if (socket_ >= 0) close(socket_);
    }

    // All that comes until the other side ends.
    std::string answer() const {
        std::string answer;
        char buffer[4096];
        ssize_t size;
        while ((size = recv(socket_, buffer, sizeof buffer, 0)) > 0)
            answer.append(buffer, size);
        EXPECT_TRUE(size == 0 || errno == ECONNRESET) << "the connection must end";
        return answer;
    }

    bool hasAnswer() const {
        char first;
        // Peeking leaves the byte for answer(). An ended connection gives 0 and counts as well.
        return recv(socket_, &first, 1, MSG_PEEK | MSG_DONTWAIT) >= 0;
    }

private:
    int socket_;
};

inline std::string formByHand(std::string_view path, std::string_view form) {
    return fmt::format("POST {} HTTP/1.1\r\nConnection: close\r\nContent-Length: {}\r\n\r\n{}", path,
                       form.size(), form);
}

}  // namespace tessel
