// The way to an estate server, on which anything may happen: requests and answers get lost or come late, and
// the server is killed and comes back.
#pragma once

#include <atomic>
#include <filesystem>
#include <optional>
#include <random>
#include <string>

#include "support/http_server.h"
#include "support/started_program.h"

namespace wrenholt {

class BadNetwork {
public:
    BadNetwork(std::filesystem::path data, unsigned seed);
    // What still waits gets no answer: else a server that hangs would keep the test from its end.
    ~BadNetwork() { weather = down; }

    std::string host() const;

    enum Weather { fine, stormy, down };
    std::atomic<Weather> weather = fine;
    // What the client has asked so far.
    std::vector<tessel::HttpRequest> requests() { return proxy_.requests(); }

private:
    tessel::HttpAnswer carry(const tessel::HttpRequest& request);
    tessel::HttpAnswer ask(const tessel::HttpRequest& request) const;
    void start();

    std::filesystem::path data_;
    std::mt19937 random_;
    std::optional<tessel::StartedProgram> program_;
    std::string server_;
    tessel::HttpServer proxy_;
};

}  // namespace wrenholt
