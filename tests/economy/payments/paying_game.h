// The whole game, whose player answers the store himself.
#pragma once

#include <gmock/gmock.h>

#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/users/game_user.h"
#include "support/running_game.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// A purchase goes through two windows: pay or cancel answers the store's question, and take closes
// the reward. Each of them waits for its window first, so a test can call them in a row.
struct PayingGame : testing::Test {
    PayingGame() {
        game.answersQuestions = false;
        game.serverOptions.developer = true;
        game.start();
        game.save();
        // Windows left from the start would get in the way of the tests, which wait for windows by
        // name.
        game.runUntil(
            [] { return windows().openedWindows().empty() && UIContext::instance().right->isInitialized(); });
    }

    static PaymentsSetManager& payments() { return PaymentsSetManager::instance(); }
    static WindowsManager& windows() { return WindowsManager::instance(); }
    static int64_t now() { return TimeManager::instance().currentServerTimeInSeconds(); }
    static bool isOpen(Windows::Name name) { return windows().hasOpenedWindow(name); }

    // As if the server had sent it.
    template <class Manager>
    static void tell(const char* element, const std::string& value) {
        // Goes straight to the manager without a request. The value stands between single quotes
        // in the XML, so it can't hold one itself; the JSON of offerSets has double quotes.
        GameAction action;
        action.xml = XmlDocument::fromText(fmt::format("<answer><{} value='{}'/></answer>", element, value));
        Manager::instance().loadState(action);
    }
    static void offerSets(const std::string& sets) {
        // Takes the inside of the object: "a": {} becomes {"pitd": {"a": {}}}.
        tell<PaymentsSetManager>("payments_set_data", R"({"pitd": {)" + sets + "}}");
    }
    void send(std::string_view command, URLVariables variables) {
        GameActionProcessor::actionsQueue().enqueueAction(command, std::move(variables));
        game.settle();
    }
    void waitFor(Windows::Name name) {
        game.runUntil([&] { return isOpen(name); });
    }
    void tap(Windows::Name window, std::string_view name) {
        waitFor(window);
        const Ref<IJXObject> button = windows().getOpenedWindowInstance(window)->loadedView()->getChild(name);
        // Raises the click on the button itself, so it doesn't matter what lies above it on the
        // screen.
        button->onMouseClick.raise(*button, 0, 0);
    }
    void close(Windows::Name window) {
        waitFor(window);
        windows().closeAllOfType(window);
        game.runUntil([&] { return !isOpen(window); });
    }
    void pay() { tap(Windows::MessageWindow, "AskAcceptButton"); }
    void cancel() {
        tap(Windows::MessageWindow, "AskCancelButton");
        // Waits until the question is gone, so the next purchase can't mistake it for its own.
        game.runUntil([] { return !isOpen(Windows::MessageWindow); });
    }
    void take() { close(Windows::VisitFriendBonusWindow); }

    RunningGame game;
};

}  // namespace wrenholt
