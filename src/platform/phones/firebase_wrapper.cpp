/*
 * Connects the game to Firebase for crash reports, analytics, push messages and topic
 * subscriptions. initFirebase registers the analytics core and asks for the dependencies; once
 * they are there, the services start and isInitialized_ opens the gate for reports and
 * subscriptions. The first subscription also needs the user's data to be loaded, and the two
 * events may come in either order. After that, changes to the notification settings update the
 * topics.
 */
#include "platform/phones/firebase_wrapper.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_settings.h"
#include "platform/analytics/analytics.h"
#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

using tessel::Json;

// Translates the game's reports into Firebase events. It is registered before the service is
// ready, and what it gets until then is dropped, not queued.
class FirebaseWrapper::Core : public IAnalyticPlatform {
public:
    void levelUp(int level) override {
        log(fmt::format("firebase levelup accept {0} end {1}", level, level - 1));
        // Reaching a level ends the one before it. Level 6 sends level_end for 5, level_start for
        // 6, then complete_level_5 and level_up; level 7 sends no complete_level event, as 6 isn't
        // a multiple of 5.
        send("level_end", {{"level_name", level - 1}});
        send("level_start", {{"level_name", level}});
        if ((level - 1) % 5 == 0) send(fmt::format("complete_level_{}", level - 1));
        send("level_up", {{"character", "base_level"}, {"level", level}});
    }
    void earnVirtualCurrency(int count, Text name) override {
        log(fmt::format("earnVirtualCurrency:{} : {}", name, count));
        send("earn_virtual_currency", {{"value", count}, {"virtual_currency_name", name}});
    }
    void spendVirtualCurrency(int count, Text name, Text item) override {
        log(fmt::format("spendVirtualCurrency:{} : {} : {}", name, count, item));
        send("spend_virtual_currency",
             {{"item_name", item}, {"value", count}, {"virtual_currency_name", name}});
    }
    void tutorialBegin() override {
        log("tutorialBegin");
        // No levelUp opens the first level, so the tutorial does. levelUp(2) later sends the
        // matching level_end.
        send("level_start", {{"level_name", 1}});
        send("tutorial_begin");
    }
    void tutorialComplete() override {
        log("tutorialComplete");
        send("tutorial_complete");
    }

private:
    // exists() has to come first, so that a report doesn't reach for the singleton when there is
    // none.
    static bool isOn() { return exists() && instance().isInitialized_; }
    static void log(Text line) {
        if (isOn()) Log::i(line, LogTag::FIREBASE);
    }
    static void send(Text event, std::initializer_list<Json::Member> parameters = {}) {
        if (isOn()) instance().service_.logEvent(event, Json::object(parameters));
    }
};

void FirebaseWrapper::initFirebase(const PlatformApiWrapper& platform, const OnComplete& onComplete,
                                   const OnText& onError) {
    // This stands before initCalled_ is set, so with Firebase disabled a repeated call fails in
    // the same way.
    if (StaticConfig::instance().disableFirebase) return onError("firebase is not available");
    // The flag is set by the first call, not by its success. A second call therefore can't
    // register the core and the handlers twice, even while the dependencies are still being
    // checked.
    if (std::exchange(initCalled_, true)) {
        Log::e("firebase is initialized already", LogTag::FIREBASE);
        return onComplete();
    }
    Analytics::addCore(std::make_shared<Core>());
    GameEventManager& events = *GameContext::eventManager;
    events.onNotificationSettingsChanged.add(this,
                                             [this](MessageTopic topics) { updateSubscriptions(topics); });
    // This and onDependenciesAvailable both call subscribeFirst. Whichever comes first is stopped
    // by the other's flag, and the later one subscribes.
    events.onGetUserDataLoadUpdate.addOnce(this, [this] {
        isLanguageKnown_ = true;
        subscribeFirst();
    });
    service_.checkAndFixDependencies(
        firstAnswer(this, [this, userID = platform.analyticsID()](bool areThere) {
            if (areThere) onDependenciesAvailable(userID);
        }));
}

void FirebaseWrapper::onDependenciesAvailable(const std::string& userID) {
    // A refusal here is only logged; analytics and messaging start all the same.
    if (service_.startCrashReporting())
        Log::i("Firebase Crashlytics has been successfully initialized", LogTag::FIREBASE);
    else
        Log::e("failed to initialize Firebase Crashlytics: the service refuses", LogTag::FIREBASE);
    Log::i("Firebase is inited", LogTag::FIREBASE);
    service_.startAnalytics(userID);
    // Both handlers are attached before startMessaging, so that a token or message arriving at
    // once isn't missed.
    service_.onToken.add(this, [this](const std::string& token) {
        Log::i("Received a registration token", LogTag::FIREBASE);
        messageToken_ = token;
        if (onMessageTokenReceived_) onMessageTokenReceived_(token);
    });
    service_.onMessage.add(this, [this](const std::string& sender) {
        Log::i("Received a new message from: " + sender, LogTag::FIREBASE);
        onMessageReceived.raise();
    });
    service_.startMessaging();
    // Must be set before subscribeFirst, since updateSubscriptions returns at once without it.
    isInitialized_ = true;
    subscribeFirst();
}

// Else a player who never changes the setting would hear of nothing.
void FirebaseWrapper::subscribeFirst() {
    if (isLanguageKnown_) updateSubscriptions(GameSettings::instance().notifications());
}

void FirebaseWrapper::getMessagingToken(OnText onComplete) {
    // The call must come before the move below, which may leave onComplete empty. The listener is
    // replaced even if there is no token yet, and an empty function removes it.
    if (onComplete && messageToken_) onComplete(*messageToken_);
    onMessageTokenReceived_ = std::move(onComplete);
}

void FirebaseWrapper::updateSubscriptions(MessageTopic topics, OnComplete onComplete, OnText onError) {
    if (!isInitialized_) return;
    const std::string locale = GameContext::text->getUserLocale();
    Log::i("updating notification subscriptions", LogTag::FIREBASE);
    Log::i("updating subscription languages (locale=" + locale + ")", LogTag::FIREBASE);
    // One wish for each language and one for the news. With the keys en and de and the locale de,
    // en is unsubscribed, de is subscribed, and a change of language thus drops the old topic.
    std::vector<std::pair<std::string, bool>> wishes;
    for (const std::string& key : StaticConfig::instance().availableLocalesKeys)
        wishes.emplace_back("/topics/" + key, key == locale);
    // The topics are bit flags, so NEWS is tested by its bit, whatever else is set.
    wishes.emplace_back("/topics/NEWS", static_cast<int>(topics) & static_cast<int>(MessageTopic::NEWS));

    // Each request gets its own copy of the handler, so the tally is shared through a pointer. The
    // count is taken before the first request: an early answer can't end the tally too soon. Only
    // the last answer calls onComplete or onError, and one failure among three is enough for the
    // error.
    const auto results = std::make_shared<std::vector<bool>>();
    const auto take = [=, count = wishes.size()](bool success) {
        results->push_back(success);
        if (results->size() < count) return;
        const bool allWorked = std::ranges::count(*results, false) == 0;
        const std::string error = "A topic could not be changed";
        if (!allWorked) Log::w(error, LogTag::FIREBASE);
        if (!allWorked && onError) onError(error);
        if (allWorked && onComplete) onComplete();
    };
    for (const auto& [topic, isWanted] : wishes) {
        Log::i((isWanted ? "subscribing for '" : "unsubscribing from '") + topic + "'", LogTag::FIREBASE);
        isWanted ? service_.subscribe(topic, firstAnswer(this, take))
                 : service_.unsubscribe(topic, firstAnswer(this, take));
    }
}

}  // namespace wrenholt
