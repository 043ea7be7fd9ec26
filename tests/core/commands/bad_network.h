// The way to an estate server, on which anything may happen: requests and answers get lost or come late, and
// the server is killed and comes back.
#pragma once

#include <atomic>
#include <filesystem>
#include <random>
#include <string>

#include "support/http_server.h"

namespace wrenholt {

class BadNetwork {
public:
    BadNetwork(std::filesystem::path data, unsigned seed);
    ~BadNetwork();

    std::string host() const;

    enum Weather { fine, stormy, down };
    std::atomic<Weather> weather = fine;
    // What the client has asked so far.
    std::vector<tessel::HttpRequest> requests() { return proxy_.requests(); }

private:
    tessel::HttpAnswer carry(const tessel::HttpRequest& request);
    tessel::HttpAnswer ask(const tessel::HttpRequest& request) const;
    void start();
    void kill();

    std::filesystem::path data_;
    std::mt19937 random_;
    int process_ = 0;
    int line_ = 0;
    std::string server_;
    tessel::HttpServer proxy_;
};

}  // namespace wrenholt
