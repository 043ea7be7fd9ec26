// The other end of the web: takes requests that come from this machine, and from nowhere else. Each
// connection has a thread of its own, in which a function answers one request after the other:
//
//     HttpListener listener([](const HttpRequest& request, HttpConnection& connection) {
//         return connection.send(answerHead(200, 5) + "hello");
//     });
//     Web::instance().get(fmt::format("http://127.0.0.1:{}/", listener.port()), ...);
//
// What is no request, or too long, is refused here and never reaches the function.
#pragma once

#include <functional>
#include <list>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <utility>
#include <vector>

namespace tessel {

struct HttpRequest {
    std::string method;
    std::string path;   // without the query, as it came
    std::string query;  // without the "?"
    std::vector<std::pair<std::string, std::string>> headers;
    std::string body;

    // Empty if it is missing. The case of the name does not matter.
    std::string header(std::string_view name) const;
};

// What stands before the body of an answer. Further header lines each end with a line break:
// "Content-Type: text/xml\r\n".
std::string answerHead(int status, uint64_t bodySize, std::string_view headerLines = "");

class HttpConnection {
public:
    explicit HttpConnection(int socket) : socket_(socket) {}

    // False once the other side has left.
    bool send(std::string_view bytes);
    // For what goes on as something else than HTTP: the socket is the caller's from now on, who closes it.
    int handOver();

private:
    friend class HttpListener;

    std::optional<HttpRequest> next();
    void end();

    int socket_;
    bool isHandedOver_ = false;
    std::string received_;  // and not yet read
};

class HttpListener {
public:
    // Whether the connection may bring another request. Called by many threads at once.
    using Handler = std::function<bool(const HttpRequest& request, HttpConnection& connection)>;

    // Throws ApplicationError when the system has no port left.
    explicit HttpListener(Handler handler);
    // Cuts all connections, and waits until every request that has come whole is handled.
    ~HttpListener();

    int port() const { return port_; }

private:
    struct Open {
        int socket;
        std::thread thread = {};
        bool ended = false;
    };

    void accept();
    void open(int socket);
    void forgetEnded();
    void serve(Open& open);
    void answer(HttpConnection& connection);

    Handler handler_;
    int socket_;
    int port_;
    std::mutex lock_;
    std::list<Open> open_;
    bool ending_ = false;
    std::thread accepting_;
};

}  // namespace tessel
