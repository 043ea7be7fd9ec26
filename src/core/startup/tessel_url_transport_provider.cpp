#include "core/startup/tessel_url_transport_provider.h"

#include "core/time/timer_helper.h"
#include "tessel/base/clock.h"
#include "tessel/base/log.h"

namespace wrenholt {
namespace {

constexpr double TIMEOUT = 10;
constexpr int mostTries = 10;

}  // namespace

std::string TesselUrlTransportProvider::QueuedRequestData::text() const {
    tessel::WebFields shown = params;
    for (auto& [name, value] : shown)
        if (name == "sid" || name == "sig") value = "***";
    return url + "?" + tessel::formText(shown);
}

void TesselUrlTransportProvider::invokeApiRequest(HttpMethod method, std::string url,
                                                  tessel::WebFields params, Callback callback,
                                                  Callback errback) {
    requestQueue_.push_back(
        {method, std::move(url), std::move(params), std::move(callback), std::move(errback)});
    processQueue();
}

void TesselUrlTransportProvider::processQueue() {
    if (currentRequestData_ || requestQueue_.empty()) return;
    currentRequestData_ = std::make_unique<QueuedRequestData>(std::move(requestQueue_.front()));
    requestQueue_.pop_front();

    const double now = tessel::Clock::instance().seconds();
    const double wait = std::max(0.0, lastRequestTime_ + spacing - now);
    lastRequestTime_ = now + wait;
    tessel::logInfo("Social api request, {0:.0f}, {1}", wait * 1000, currentRequestData_->text());
    TimerHelper::setTimeout(whileAlive(this, [this] { send(); }), static_cast<float>(wait));
}

void TesselUrlTransportProvider::send() {
    const QueuedRequestData& request = *currentRequestData_;
    const std::string params = tessel::formText(request.params);
    tessel::WebCall call{.address = request.url, .timeOut = TIMEOUT};
    if (request.method == HttpMethod::POST)
        call.body = params;
    else
        call.address += "?" + params;
    sent_ = tessel::Web::instance().start(std::move(call),
                                          [this](const tessel::WebAnswer& answer) { receive(answer); });
}

// No answer is logged: they tell about people, and some networks send the request back in them.
void TesselUrlTransportProvider::receive(const tessel::WebAnswer& answer) {
    QueuedRequestData request = std::move(*currentRequestData_);
    currentRequestData_.reset();

    if (answer.failed()) {
        request.lastError = answer.body.empty() ? answer.error : answer.body;
        tessel::logInfo("API request error: {}", answer.error);
        tryAgain(std::move(request));
    } else if (answer.body.find("Too many requests per second") != std::string::npos) {
        tessel::logWarning("Too many requests per second: {}", request.text());
        tryAgain(std::move(request));
    } else {
        tessel::logInfo("api request result: {} bytes", answer.body.size());
        processQueue();
        request.callback(answer.body);
    }
}

void TesselUrlTransportProvider::tryAgain(QueuedRequestData request) {
    if (++request.tries < mostTries) {
        requestQueue_.push_back(std::move(request));
        processQueue();
        return;
    }
    processQueue();
    if (request.errback)
        request.errback(request.lastError);
    else
        tessel::logError("request never completed: '{}'", request.text());
}

}  // namespace wrenholt
