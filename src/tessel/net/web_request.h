// Web requests. Each starts at once, many run side by side, and each is answered in a later frame, once,
// whatever the server does:
//
//     Web::instance().get(address, whileAlive(this, [this](const WebAnswer& answer) { show(answer.body); }));
//     Web::instance().post(address, {{"user", name}, {"text", text}}, whileAlive(this, ...));
//
// Whoever wants to see the progress, or to cancel, holds the request. Dropping it cancels it, so a callback
// of its owner needs no other care:
//
//     photo_ = Web::instance().start({.address = address, .timeOut = 10}, [this](const WebAnswer& answer) {
//         ...
//     });
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "tessel/base/event.h"
#include "tessel/base/service.h"

namespace tessel {

using WebFields = std::vector<std::pair<std::string, std::string>>;

// Names and values in their order, as the body of a form.
std::string formText(const WebFields& fields);

struct WebCall {
    std::string address = {};              // http or https
    std::optional<std::string> body = {};  // with one it is a POST: of a form, unless the headers say else
    WebFields headers = {};                // besides the usual ones
    double timeOut = 0;                    // seconds for the whole request; 0 for the limits of all
    // For an address that a stranger has chosen: nobody on this machine or in its network is asked, not even
    // when the answer leads there.
    bool onlyPublic = false;
    // A longer answer is an error. This is far above every real one: it only keeps the memory from filling.
    size_t largestBody = size_t(1) << 30;
};

struct WebAnswer {
    int status = 0;     // 0 when no whole answer came
    std::string error;  // empty when all went well. A status of 404 reads "404 error"
    std::string body;   // as it came, never unpacked; there with an error by the status too

    bool failed() const { return !error.empty(); }
    // Nothing is said about what was asked for: the same call may well succeed later.
    bool serverIsAway() const { return status == 0 || status >= 500; }
};

// May take the body out of the answer.
using WebCallback = std::function<void(WebAnswer& answer)>;

class WebRequest {
public:
    WebRequest(WebCall call, WebCallback callback);
    ~WebRequest();

    bool done() const { return done_; }
    float progress() const;  // 0 to 1; 0 while the size is unknown
    int64_t received() const { return static_cast<int64_t>(answer_.body.size()); }
    // For reading once it is done.
    const WebAnswer& answer() const { return answer_; }

private:
    friend class Web;
    struct Transfer;

    bool hasLeft() const;
    static size_t receive(char* data, size_t, size_t size, void* request);
    void end(int result);

    WebCall call_;
    WebCallback callback_;
    WebAnswer answer_;
    bool done_ = false;
    std::unique_ptr<Transfer> transfer_;
};

// In seconds, for requests without a time-out of their own.
struct WebLimits {
    double connect = 15;
    double silence = 60;
};

class Web : public Service<Web> {
public:
    explicit Web(WebLimits limits = {});

    void get(std::string address, WebCallback callback);
    void post(std::string address, const WebFields& form, WebCallback callback);
    [[nodiscard]] std::shared_ptr<WebRequest> start(WebCall call, WebCallback callback = nullptr);

    // Raised for every request, which its handlers may still change.
    Event<WebCall&> starts;

    // Whether anybody still waits for an answer.
    bool busy() const;

    // Called by the engine: once a frame; in place of that while the program rests, so that its answers come
    // once it goes on; and when it quits. What was started before may still leave then, but its answers reach
    // nobody.
    void update();
    void keepGoing();
    void finish(double seconds = 3);

private:
    void transfer();
    std::vector<std::weak_ptr<WebRequest>> takeEnded();

    WebLimits limits_;
    std::shared_ptr<void> transfers_;
    std::vector<std::weak_ptr<WebRequest>> open_;
    std::vector<std::shared_ptr<WebRequest>> kept_;  // those that nobody else holds
};

}  // namespace tessel
