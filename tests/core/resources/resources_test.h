// The game's resources with a web server of their own, which everything is asked from:
//
//     struct Texts : ResourcesTest {};
//     TEST_F(Texts, ...) {
//         answers["/terms.txt"] = "Be nice";
//         resources.loadText(url("terms.txt"), this, ...);
//         runUntil([&] { return text == "Be nice"; });
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <thread>

#include "core/config/static_config.h"
#include "core/resources/resource_manager.h"
#include "support/frames.h"
#include "support/http_server.h"
#include "support/patience.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

struct ResourcesTest : testing::Test, tessel::Trackable {
    ResourcesTest() {
        setServers({server.address().substr(std::string("http:").size())});
        GameContext::resourceManager = &resources;
    }
    ~ResourcesTest() override { GameContext::resourceManager = nullptr; }

    // The static servers, without the protocol.
    void setServers(std::vector<std::string> servers) {
        LoaderParams& params = StaticConfig::instance().LOADER_PARAMS;
        params.httpProtocol = "http:";
        params.staticServers = ServerSelector(std::move(servers));
    }
    std::string url(const std::string& path) {
        return StaticConfig::instance().LOADER_PARAMS.staticServerUrl() + path;
    }

    void frame(double seconds = 1.0 / 60) {
        web.update();
        frames.run(seconds);
    }
    void runUntil(const std::function<bool()>& test, double frameTime = 1.0 / 60,
                  const std::source_location& where = std::source_location::current()) {
        const auto meanwhile = [&] {
            frame(frameTime);
            if (web.busy()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        };
        tessel::waitUntil(test, meanwhile, where);
    }

    // How often a path was asked for.
    size_t requestsOf(const std::string& path) {
        return std::ranges::count(server.requests(), path, &tessel::HttpRequest::path);
    }

    // By path. Anything else isn't there.
    std::map<std::string, tessel::HttpAnswer> answers;
    tessel::HttpServer server{[this](const tessel::HttpRequest& request) {
        const auto found = answers.find(request.path);
        return found == answers.end() ? tessel::HttpAnswer(404, "missing") : found->second;
    }};

    tessel::Web web{{.connect = 1, .silence = 1}};
    Frames frames;
    ResourceManager resources;
};

}  // namespace wrenholt
