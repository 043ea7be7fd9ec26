/*
 * Sends queued requests one by one and hands each answer to the callback of its request. A request
 * moves from the queue into currentRequestData_, waits there for its turn, and is taken out again
 * when the answer comes; while that place is filled, processQueue() does nothing. So whoever
 * empties it must call processQueue() again, or the queue stands still. Failures go back to the
 * end of the queue through tryAgain().
 */
#include "core/startup/tessel_url_transport_provider.h"

#include "core/data/log.h"
#include "core/time/timer_helper.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

constexpr double TIMEOUT = 10;
constexpr int mostTries = 10;

}  // namespace

std::string TesselUrlTransportProvider::QueuedRequestData::text() const {
    URLVariables shown = params;
    for (const char* secret : {"sid", "sig"})
        if (shown.hasItem(secret)) shown.set(secret, "***");
    return url + "?" + shown.toString();
}

void TesselUrlTransportProvider::invokeApiRequest(HttpMethod method, std::string url, URLVariables params,
                                                  Callback callback, Callback errback) {
    requestQueue_.push_back(
        {method, std::move(url), std::move(params), std::move(callback), std::move(errback)});
    processQueue();
}

void TesselUrlTransportProvider::processQueue() {
    if (currentRequestData_ || requestQueue_.empty()) return;
    currentRequestData_ = std::make_unique<QueuedRequestData>(std::move(requestQueue_.front()));
    requestQueue_.pop_front();

    // Counted from the start of the last request: if that was at 10.0 s and it is now 10.2 s, this
    // one waits 0.3 s. After a longer pause the difference is negative and the wait is 0.
    const double wait = std::max(0.0, lastRequestTime_ + spacing - tessel::Clock::instance().seconds());
    Log::i(fmt::format("Social api request, {0:.0f}, {1}", wait * 1000, currentRequestData_->text()));
    TimerHelper::setTimeout(whileAlive(this, [this] { send(); }), static_cast<float>(wait));
}

void TesselUrlTransportProvider::send() {
    lastRequestTime_ = tessel::Clock::instance().seconds();
    const QueuedRequestData& request = *currentRequestData_;
    const std::string params = request.params.toString();
    tessel::WebCall call{.address = request.url, .timeOut = TIMEOUT};
    // A GET gets its question mark here, so the url must come without a query of its own.
    if (request.method == HttpMethod::POST)
        call.body = params;
    else
        call.address += "?" + params;
    sent_ = tessel::Web::instance().start(std::move(call),
                                          [this](const tessel::WebAnswer& answer) { receive(answer); });
}

// No answer is logged: they tell about people, and some networks send the request back in them.
void TesselUrlTransportProvider::receive(const tessel::WebAnswer& answer) {
    // Taken out before anything else, since processQueue() returns at once while a request is
    // current.
    QueuedRequestData request = std::move(*currentRequestData_);
    currentRequestData_.reset();

    if (answer.failed()) {
        request.lastError = answer.body.empty() ? answer.error : answer.body;
        Log::i(fmt::format("API request error: {}", answer.error));
        tryAgain(std::move(request));
    } else if (answer.body.find("Too many requests per second") != std::string::npos) {
        Log::w(fmt::format("Too many requests per second: {}", request.text()));
        tryAgain(std::move(request));
    } else {
        Log::i(fmt::format("api request result: {} bytes", answer.body.size()));
        // The next request is set going before the callback runs, so nothing here is touched after
        // it.
        processQueue();
        request.callback(answer.body);
    }
}

void TesselUrlTransportProvider::tryAgain(QueuedRequestData request) {
    // The first nine failures put the request back, the tenth gives up.
    if (++request.tries < mostTries) {
        requestQueue_.push_back(std::move(request));
        processQueue();
        return;
    }
    processQueue();
    if (request.errback)
        request.errback(request.lastError);
    else
        Log::e(fmt::format("request never completed: '{}'", request.text()));
}

}  // namespace wrenholt
