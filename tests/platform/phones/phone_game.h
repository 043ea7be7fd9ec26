// The whole game on a phone's stand-ins. Every key in its settings begins with SECRET, and none may reach the
// log; nor may a receipt or the login's token.
#pragma once

#include <gmock/gmock.h>

#include "core/startup/shortcuts.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/payments/purchase_steps.h"
#include "economy/shop/game_shop_manager.h"
#include "platform/login/api_manager.h"
#include "platform/services/service_stand_in.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "support/running_game.h"
#include "tessel/base/log.h"

namespace wrenholt {

using tessel::Json;

struct PhoneGame : testing::Test {
    static constexpr int pack = 20;  // diamonds

    // The game already exists here, as its initializer runs before this body. The settings must be
    // in place before start(), and a test changes single entries between the two.
    PhoneGame() {
        formerHandler_ = tessel::setLogHandler([this](const tessel::LogLine& line) {
            // Lines may come from other threads while hasLogged() reads, so both take the lock.
            const std::lock_guard lock(logLock_);
            log_ += line.text + "\n";
        });
        // Message windows stay open until the test presses a button, as buy() does.
        game->answersQuestions = false;
        game->settings = Json::parse(R"({
            "platform": "android", "mobilePaymentCPid": "890", "GAGameKey": "SECRET1", "GASecretKey": "SECRET2",
            "BAZAAR_SETTINGS": {"PaymentsPublicKey": "SECRET3"},
            "TENJIN_ANALYTICS_SETTINGS": {"tenjin_settings": {"api_key": "SECRET4", "platform": "AppStore"}},
            "ADVERTISE_SETTINGS": {"advertise_settings": {
                "ironsource": {"app_id": "SECRET5", "android": {}, "ios": {}},
                "pollfish": {"android": {"app_key": "SECRET6"}},
                "tapsell": {"app_key": "SECRET7", "cafebazaar": {"reward_video_unit_id": "zone"}}}},
            "standIns": {"firebase": {"token": "SECRET8"},
                         "FB": {"friends": [{"id": "7", "first_name": "Ada"}, {"id": "8"}]},
                         "GP": {"friends": [{"id": "7", "first_name": "Ada"}, {"id": "8"}]}}})");
    }
    ~PhoneGame() override {
        // The token is copied before the game goes, and the game goes before the handler is put
        // back, so that lines written while it shuts down are searched too. With no login the
        // first search is just for SECRET once more.
        const auto& login = api().currentCredentials;
        const std::string token = login ? login->token : "SECRET";
        game.reset();
        tessel::setLogHandler(formerHandler_);
        for (const std::string& secret : {token, std::string("SECRET"), std::string("stand-in:")})
            EXPECT_EQ(log_.find(secret), log_.npos) << secret;
    }

    void start() {
        game->start();
        game->save();
    }
    static ApiManager& api() { return *GameContext::apiManager; }
    static WindowsManager& windows() { return WindowsManager::instance(); }
    bool hasLogged(std::string_view text) {
        const std::lock_guard lock(logLock_);
        return log_.find(text) != log_.npos;
    }

    // Calls take the outcomes in turn, and once the list is used up the service works normally:
    // after four planned endings a fifth advert is simply shown. A new plan replaces what was left
    // of the old one.
    static void plan(const char* service, const char* operation, std::initializer_list<Json> outcomes) {
        StandInDesk::instance().plans.child(service).set(operation, Json::array(outcomes));
    }
    // The arguments of each.
    static std::vector<std::string> calls(std::string_view service, std::string_view operation) {
        std::vector<std::string> found;
        for (const StandInDesk::Call& call : StandInDesk::instance().calls)
            if (call.service == service && call.operation == operation)
                found.push_back(call.arguments.asText());
        return found;
    }

    void order() {
        game->runUntil([] { return readyStore() && !GameActionProcessor::instance().actionInSync(); });
        // A failed ASSERT_TRUE leaves only this method, so buy() would still go on to wait for the
        // message.
        ASSERT_TRUE(
            GameShopManager::instance().getShopItemByName("diamonds_pinch")->buy(ProcessActionWindow::no));
    }
    void buy(const char* answer = "AskAcceptButton") {
        // An earlier message must be gone first, or the later wait would find that one and press
        // its button instead.
        game->runUntil([] { return !windows().hasOpenedWindow(Windows::MessageWindow); });
        order();
        game->runUntil([] { return windows().hasOpenedWindow(Windows::MessageWindow); });
        const Ref<IJXObject> button =
            windows().getOpenedWindowInstance(Windows::MessageWindow)->loadedView()->getChild(answer);
        button->onMouseClick.raise(*button, 0, 0);
    }
    void takeGoods() {
        // The goods come with this window, so a test that expects none must not call this.
        game->runUntil([] { return windows().hasOpenedWindow(Windows::VisitFriendBonusWindow); });
        windows().closeAllOfType(Windows::VisitFriendBonusWindow);
        game->runUntil([] { return !windows().hasOpenedWindow(Windows::VisitFriendBonusWindow); });
        game->save();
    }

    // Optional so that the destructor can end the game early. Left to the usual order it would go
    // last, after log_ and logLock_, which the handler still uses.
    std::optional<RunningGame> game{std::in_place};

private:
    tessel::LogHandler formerHandler_;
    std::mutex logLock_;
    std::string log_;
};

}  // namespace wrenholt
