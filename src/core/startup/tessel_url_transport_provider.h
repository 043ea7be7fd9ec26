// Calls the web interfaces of social networks, which refuse callers that ask too often: one request at a
// time, half a second apart at least. What fails is tried again behind the others, ten times in all.
//
//     GameContext::transportProvider->invokeApiRequest(HttpMethod::GET, address, {{"method", "users.get"}},
//                                                      whileAlive(this, [this](const std::string& answer)
//                                                      {...}), whileAlive(this, [this](const std::string&
//                                                      error) {...}));
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "core/data/url_variables.h"
#include "tessel/base/handle.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

enum class HttpMethod { GET, POST };

class TesselUrlTransportProvider : public tessel::Trackable {
public:
    using Callback = std::function<void(const std::string& text)>;

    // The parameters follow the address, or are the form of a POST. The error is empty if every answer was
    // that there are too many requests. Without an error callback it is logged.
    void invokeApiRequest(HttpMethod method, std::string url, URLVariables params, Callback callback,
                          Callback errback = nullptr);

private:
    struct QueuedRequestData {
        HttpMethod method;
        std::string url;
        URLVariables params;
        Callback callback;
        Callback errback;
        int tries = 0;
        std::string lastError = {};

        // For the log.
        std::string text() const;
    };

    void processQueue();
    void send();
    void receive(const tessel::WebAnswer& answer);
    void tryAgain(QueuedRequestData request);

    std::deque<QueuedRequestData> requestQueue_;
    std::unique_ptr<QueuedRequestData> currentRequestData_;
    std::shared_ptr<tessel::WebRequest> sent_;
    double lastRequestTime_ = -spacing;

    static constexpr double spacing = 0.5;
};

}  // namespace wrenholt
