#include "platform/adverts/mobile/mobile_ad_network.h"

namespace wrenholt {

void MobileAdNetwork::start(const tessel::Json& account) {
    isStarted_ = call("start", account) != Outcome::fail;
}

void MobileAdNetwork::load(const std::string& zone) {
    // Before a start it answers `unavailable` without making the call.
    reply(isStarted_ ? call("load", zone) : Outcome::fail, [this](Outcome outcome) {
        isLoaded_ = outcome == Outcome::works;
        onNotice.raise(isLoaded_ ? Notice::available : Notice::unavailable);
    });
}

// With `garbage` it closes without a word of how it went.
void MobileAdNetwork::show() {
    // Cleared first, so listeners to the notices below already find it used up.
    isLoaded_ = false;
    answer("show", {}, [this](Outcome outcome) {
        if (outcome == Outcome::fail) return onNotice.raise(Notice::showFailed);
        if (outcome == Outcome::works) onNotice.raise(Notice::completed);
        if (outcome == Outcome::cancel) onNotice.raise(Notice::rejected);
        onNotice.raise(Notice::closed);
    });
}

}  // namespace wrenholt
