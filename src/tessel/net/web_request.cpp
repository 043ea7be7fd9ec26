/*
 * Runs web requests through one curl multi handle, which moves data when the frame loop calls in.
 * start() makes a WebRequest whose Transfer owns the curl handle. update() lets transfer() move
 * bytes for a few milliseconds, has keepGoing() mark what has ended, and then hands the answers to
 * their callbacks. open_ holds weak pointers, so dropping the last shared one destroys the
 * Transfer and thereby cancels; get() and post() put theirs into kept_ for that reason.
 * keepGoing() by itself calls nobody back: what it ends waits for the next update().
 */
#include "tessel/net/web_request.h"

#include <chrono>
#include <cstdlib>
#include <curl/curl.h>
#include <netdb.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include "tessel/base/log.h"
#include "tessel/data/coding.h"
#include "tessel/net/public_address.h"

namespace tessel {
namespace {

// Real time, for the game's own clock may stand still while servers work.
using Time = std::chrono::steady_clock;
constexpr auto longestTransfer = std::chrono::milliseconds(3);

// curl calls this with the address it is about to connect to, after the look-up, and also for a
// new connection after a redirect. So a name that leads into the own network is caught too, and
// CURL_SOCKET_BAD makes that attempt fail.
curl_socket_t openPublic(void*, curlsocktype, curl_sockaddr* place) {
    char address[INET6_ADDRSTRLEN] = "";
    getnameinfo(&place->addr, place->addrlen, address, sizeof address, nullptr, 0, NI_NUMERICHOST);
    if (!isPublicAddress(address)) return CURL_SOCKET_BAD;
    return socket(place->family, place->socktype | SOCK_CLOEXEC, place->protocol);
}

// A connection that is open already may be used again.
int askPublic(void*, char* address, char*, int, int) {
    return isPublicAddress(address) ? CURL_PREREQFUNC_OK : CURL_PREREQFUNC_ABORT;
}

// The player's own proxy leads out of this machine, not back to what runs on it, as the game's own server
// does.
std::string hostsAskedDirectly() {
    const char* chosen = std::getenv("no_proxy");
    if (!chosen) chosen = std::getenv("NO_PROXY");
    const std::string chosenHosts = chosen ? chosen : "";
    return chosenHosts == "*" ? chosenHosts : "localhost,127.0.0.0/8,::1," + chosenHosts;
}

// At least 1, as curl takes 0 as a wish for its default: 2.5 gives 2500, and 0.0004 gives 1.
long milliseconds(double seconds) {
    return std::max(1L, std::lround(seconds * 1000));
}

}  // namespace

std::string formText(const WebFields& fields) {
    std::string text;
    for (const auto& [name, value] : fields) {
        if (!text.empty()) text += '&';
        text += percentEncoded(name) + '=' + percentEncoded(value);
    }
    return text;
}

// One request as the library sees it. All transfers together keep alive what runs them.
struct WebRequest::Transfer {
    Transfer(std::shared_ptr<void> all, WebRequest& request) : all(std::move(all)) {
        curl_easy_setopt(one, CURLOPT_PRIVATE, &request);
        curl_easy_setopt(one, CURLOPT_WRITEFUNCTION, receive);
        curl_easy_setopt(one, CURLOPT_WRITEDATA, &request);
        curl_easy_setopt(one, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(one, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(one, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(one, CURLOPT_MAXREDIRS, 10L);
        curl_easy_setopt(one, CURLOPT_BUFFERSIZE, 256L * 1024);
        curl_easy_setopt(one, CURLOPT_NOSIGNAL, 1L);
        // Else cancelling would wait for the end of a look-up.
        curl_easy_setopt(one, CURLOPT_QUICK_EXIT, 1L);
    }
    // The order counts: the handle leaves the multi handle before it is freed, and the headers go
    // after it, as curl uses the list without copying it. The share in the multi handle is
    // released last.
    ~Transfer() {
        curl_multi_remove_handle(all.get(), one);
        curl_easy_cleanup(one);
        curl_slist_free_all(headers);
    }

    // The call has to be the one the request keeps: curl copies the address, but reads the body
    // from where it lies until the transfer ends.
    void describe(const WebCall& call) {
        curl_easy_setopt(one, CURLOPT_URL, call.address.c_str());
        if (call.body) {
            curl_easy_setopt(one, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call.body->size()));
            curl_easy_setopt(one, CURLOPT_POSTFIELDS, call.body->data());
            addHeader("Expect:");  // nobody is asked first whether a long body is welcome
        }
        curl_easy_setopt(one, CURLOPT_NOPROXY, hostsAskedDirectly().c_str());
        if (call.onlyPublic) {
            curl_easy_setopt(one, CURLOPT_OPENSOCKETFUNCTION, openPublic);
            curl_easy_setopt(one, CURLOPT_PREREQFUNCTION, askPublic);
            curl_easy_setopt(one, CURLOPT_NOPROXY, "*");  // which would look up the name itself
        }
        for (const auto& [name, value] : call.headers)
            addHeader(name + ": " + value);
        curl_easy_setopt(one, CURLOPT_HTTPHEADER, headers);
    }

    void limit(double timeOut, const WebLimits& limits) {
        if (timeOut > 0) {
            curl_easy_setopt(one, CURLOPT_TIMEOUT_MS, milliseconds(timeOut));
            curl_easy_setopt(one, CURLOPT_CONNECTTIMEOUT_MS, milliseconds(timeOut));
            return;
        }
        curl_easy_setopt(one, CURLOPT_CONNECTTIMEOUT_MS, milliseconds(limits.connect));
        // Without a time-out of its own, a request may last as long as data flows. Less than 1
        // byte a second for the whole time of silence ends it. That time is at least 1, as 0 would
        // switch the check off.
        curl_easy_setopt(one, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(one, CURLOPT_LOW_SPEED_TIME, std::max(1L, std::lround(limits.silence)));
    }

    void addHeader(const std::string& line) { headers = curl_slist_append(headers, line.c_str()); }

    std::shared_ptr<void> all;
    CURL* one = curl_easy_init();
    curl_slist* headers = nullptr;
};

size_t WebRequest::receive(char* data, size_t, size_t size, void* request) {
    auto& self = *static_cast<WebRequest*>(request);
    std::string& body = self.answer_.body;
    // Taking less than was offered makes curl give up with an error. With 10 bytes here, 3 more
    // and a limit of 12, the request fails, and end() drops the 10 as well.
    if (body.size() + size > self.call_.largestBody) return 0;
    if (body.empty()) {
        // What a server promises is believed up to here.
        constexpr curl_off_t most = 8 << 20;
        // An unknown length comes as -1 and reserves nothing. A promise of 20 MiB reserves 8, and
        // the text grows from there.
        curl_off_t promised = 0;
        curl_easy_getinfo(self.transfer_->one, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &promised);
        body.reserve(std::clamp<curl_off_t>(promised, 0, most));
    }
    body.append(data, size);
    return size;
}

WebRequest::WebRequest(WebCall call, WebCallback callback)
    : call_(std::move(call)), callback_(std::move(callback)) {}

WebRequest::~WebRequest() = default;

float WebRequest::progress() const {
    if (done_) return 1;
    curl_off_t size = 0;
    if (transfer_) curl_easy_getinfo(transfer_->one, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    return size > 0 ? std::min(1.0f, static_cast<float>(received()) / size) : 0;
}

// Only its answer tells that the server has what was posted. Whoever just wanted to read something waits no
// more.
bool WebRequest::hasLeft() const {
    if (!transfer_ || call_.body) return done_;
    long sent = 0;
    curl_easy_getinfo(transfer_->one, CURLINFO_REQUEST_SIZE, &sent);
    return sent > 0;
}

// The status is read while the handle still exists, for it goes with transfer_. A 404 keeps its
// body beside the error, while a failed transfer loses what had come.
void WebRequest::end(int result) {
    if (result == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(transfer_->one, CURLINFO_RESPONSE_CODE, &status);
        answer_.status = static_cast<int>(status);
        if (status >= 400) answer_.error = fmt::format("{} error", status);
    } else {
        answer_ = {0, curl_easy_strerror(static_cast<CURLcode>(result)), ""};
    }
    transfer_.reset();
    done_ = true;
}

// Each Transfer shares the multi handle, so a request that outlives Web still has one to be taken
// out of.
Web::Web(WebLimits limits) : limits_(limits), transfers_(curl_multi_init(), curl_multi_cleanup) {}

void Web::get(std::string address, WebCallback callback) {
    kept_.push_back(start({.address = std::move(address)}, std::move(callback)));
}

void Web::post(std::string address, const WebFields& form, WebCallback callback) {
    kept_.push_back(start({.address = std::move(address), .body = formText(form)}, std::move(callback)));
}

std::shared_ptr<WebRequest> Web::start(WebCall call, WebCallback callback) {
    // Comes before the call is moved into the request, so that what the handlers change is what
    // gets sent.
    starts.raise(call);
    auto request = std::make_shared<WebRequest>(std::move(call), std::move(callback));
    open_.push_back(request);
    request->transfer_ = std::make_unique<WebRequest::Transfer>(transfers_, *request);
    request->transfer_->describe(request->call_);
    request->transfer_->limit(request->call_.timeOut, limits_);
    curl_multi_add_handle(transfers_.get(), request->transfer_->one);
    return request;
}

bool Web::busy() const {
    return std::ranges::any_of(open_, [](const auto& request) { return !request.expired(); });
}

// Goes on while there is something to send or receive, but never for long: the frame has more to do.
void Web::transfer() {
    auto end = Time::now() + longestTransfer;
    int count;
    do {
        curl_multi_perform(transfers_.get(), &count);
        // The count was that of running transfers, and is now that of sockets with something to
        // do. So the loop ends as soon as nothing is ready, even while transfers are still open.
        curl_multi_poll(transfers_.get(), nullptr, 0, 0, &count);
    } while (count > 0 && Time::now() < end);
}

void Web::keepGoing() {
    transfer();
    int count;
    while (CURLMsg* message = curl_multi_info_read(transfers_.get(), &count)) {
        if (message->msg != CURLMSG_DONE) continue;
        WebRequest* request;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        // The result is copied before end() runs, which frees the handle and makes the message
        // invalid.
        request->end(message->data.result);
    }
}

std::vector<std::weak_ptr<WebRequest>> Web::takeEnded() {
    keepGoing();
    std::vector<std::weak_ptr<WebRequest>> ended;
    // The ended ones leave open_ before any callback runs, as a callback may start a request and
    // so change open_.
    std::erase_if(open_, [&](const std::weak_ptr<WebRequest>& open) {
        std::shared_ptr<WebRequest> request = open.lock();
        if (request && request->done()) ended.push_back(open);
        return !request || request->done();
    });
    return ended;
}

void Web::update() {
    // A callback may drop other requests, even one that has ended in this frame: that one stays silent.
    for (const std::weak_ptr<WebRequest>& ended : takeEnded()) {
        // Locked while the callback runs, as that may drop the last other pointer to the request.
        std::shared_ptr<WebRequest> request = ended.lock();
        if (!request) continue;
        std::erase(kept_, request);
        // Taken out, so that a callback that holds its own request doesn't keep both alive.
        WebCallback callback = std::exchange(request->callback_, nullptr);
        if (!callback) continue;
        try {
            callback(request->answer_);
        } catch (...) {
            logException("An answer from the web was not handled");
        }
    }
}

// A GET no longer counts once its first bytes are sent, a POST once it is done, and a dropped
// request not at all. Waiting up to 20 ms at a time keeps the loop from spinning.
void Web::finish(double seconds) {
    const auto mustLeave = [](const std::weak_ptr<WebRequest>& open) {
        const std::shared_ptr<WebRequest> request = open.lock();
        return request && !request->hasLeft();
    };
    auto end = Time::now() + std::chrono::duration<double>(seconds);
    for (keepGoing(); std::ranges::any_of(open_, mustLeave) && Time::now() < end; keepGoing())
        curl_multi_poll(transfers_.get(), nullptr, 0, 20, nullptr);
}

}  // namespace tessel
