// A web server for tests, for this machine only. A function answers each request:
//
//     HttpServer server([](const HttpRequest& request) -> HttpAnswer {
//         if (request.path == "/old") return HttpAnswer::redirect("/new");
//         if (request.path == "/missing") return {404, "nothing here"};
//         return "hello";
//     });
//     web.get(server.address("/user?id=7"), ...);
//
// It also misbehaves on demand, as servers and networks do:
//
//     return HttpAnswer("late").after(0.5);
//     return HttpAnswer("only the first half comes").cutShort();                // and the connection ends
//     return HttpAnswer("only the first half comes").cutShort().thenSilence();  // and it stays open
//     return HttpAnswer::bytes("no HTTP at all");
//     return HttpAnswer::silence();
#pragma once

#include <condition_variable>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "tessel/net/http_listener.h"

namespace tessel {

class HttpAnswer {
public:
    HttpAnswer(const char* body) : HttpAnswer(200, body) {}
    HttpAnswer(const std::string& body) : HttpAnswer(200, body) {}
    // Further header lines each end with a line break: "Content-Type: text/xml\r\n".
    HttpAnswer(int status, const std::string& body, const std::string& headerLines = "");

    static HttpAnswer redirect(const std::string& address);
    static HttpAnswer bytes(std::string raw);
    static HttpAnswer silence();

    HttpAnswer after(double seconds) const;
    HttpAnswer cutShort() const;
    HttpAnswer thenSilence() const;

private:
    friend class HttpServer;

    std::string bytes_;
    size_t bodySize_ = 0;
    double delay_ = 0;
    bool staysOpen_ = false;
};

class HttpServer {
public:
    // Called by the server's own threads, but never by two at once.
    using Handler = std::function<HttpAnswer(const HttpRequest&)>;

    explicit HttpServer(Handler handler);
    ~HttpServer();

    std::string address(const std::string& pathAndQuery = "/") const;
    // What came so far.
    std::vector<HttpRequest> requests();

private:
    void answer(const HttpRequest& request, HttpConnection& connection);
    HttpAnswer handle(const HttpRequest& request);
    void rest(double seconds);

    Handler handler_;
    std::mutex lock_;
    std::condition_variable end_;
    bool ending_ = false;
    std::vector<HttpRequest> requests_;
    HttpListener listener_;
};

}  // namespace tessel
