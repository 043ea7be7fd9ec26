#include "platform/services/phone_system.h"

#include "tessel/engine.h"

namespace wrenholt {

void PhoneSystem::setUpDisplay(int framesPerSecond, int qualityLevel) const {
    call("display", tessel::Json::array({framesPerSecond, qualityLevel}));
}

void PhoneSystem::restartApp() const {
    // Only a planned "fail" stops the restart; other outcomes let it go on.
    if (call("restart") == Outcome::fail) throw tessel::ApplicationError("The plugin has failed");
    tessel::Engine::instance().restart();
}

int64_t PhoneSystem::availableMemory() const {
    if (call("space") == Outcome::fail) throw tessel::ApplicationError("The plugin has failed");
    return tessel::Device::instance().freeSpace();
}

void PhoneSystem::getReferrer(std::function<void(const std::string&)> onSuccess,
                              std::function<void(const std::string&)> onError) const {
    answer("getReferrer", {}, [=, this](Outcome outcome) {
        // Late and twice arrive here as works. Cancel and garbage count as failures, just like
        // fail.
        outcome == Outcome::works ? onSuccess(setting("referrer").asText())
                                  : onError("The plugin has failed");
    });
}

void PhoneSystem::openUrl(const std::string& url) const {
    // The call comes first, so an address that isn't of the web is noted as well but opens
    // nothing. "https" passes too, as it begins with "http".
    if (call("open", url) == Outcome::works && url.starts_with("http"))
        tessel::Device::instance().openAddress(url);
}

}  // namespace wrenholt
