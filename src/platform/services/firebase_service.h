// The service of push messages, with its statistics and reports of crashes. This is its stand-in: it has a
// "token" and "messages" (the names of their senders) only if its settings give it some.
#pragma once

#include "platform/services/service_stand_in.h"
#include "tessel/base/event.h"

namespace wrenholt {

class FirebaseService : public ServiceStandIn {
public:
    using OnResult = std::function<void(bool success)>;

    FirebaseService() : ServiceStandIn("firebase") {}

    void checkAndFixDependencies(OnResult onResult) const { ask("connect", {}, std::move(onResult)); }
    bool startCrashReporting() const { return call("crashes") == Outcome::works; }
    void startAnalytics(const std::string& userID) const { call("user", userID); }
    void logEvent(std::string_view name, const tessel::Json& parameters = tessel::Json::object()) const {
        call("event", tessel::Json::array({name, parameters}));
    }

    void startMessaging() {
        answer("messaging", {}, [this](Outcome outcome) {
            if (outcome != Outcome::works) return;
            if (setting("token").isText()) onToken.raise(setting("token").asText());
            for (const tessel::Json& sender : setting("messages"))
                onMessage.raise(sender.asText());
        });
    }
    void subscribe(const std::string& topic, OnResult onResult) const { ask("subscribe", topic, onResult); }
    void unsubscribe(const std::string& topic, OnResult onResult) const {
        ask("unsubscribe", topic, onResult);
    }

    tessel::Event<const std::string&> onToken, onMessage;

private:
    void ask(const std::string& operation, tessel::Json arguments, OnResult onResult) const {
        answer(operation, std::move(arguments),
               [=](Outcome outcome) { onResult(outcome == Outcome::works); });
    }
};

}  // namespace wrenholt
