/*
 * Reads written steps that concern the game and the program, and turns each into a Step to be run
 * later on a PlaySession. gameVerbs() pairs every verb's usage text with a reader. A reader takes
 * its words in order as soon as it is called and captures what they gave, so the session is first
 * touched when the Step runs. Steps that act inside the game wait for the estate first.
 */
#include "app/steps/agreement.h"
#include "app/steps/session.h"
#include "app/steps/values.h"
#include "app/steps/verbs.h"
#include "app/steps/window_row.h"
#include "app/steps/words.h"
#include "core/commands/game_action_processor.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "economy/rewards/reward_item.h"
#include "tessel/base/clock.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

Step readOpen(Words& words) {
    // The name must come off before the capture below calls pairs(), as both read on from the same
    // words.
    const std::string name = words.word();
    return [name, values = words.pairs()](PlaySession& session) {
        session.waitForEstate();
        openWindow(name, values);
        waitForWindow(session, name);
    };
}

Step readSend(Words& words) {
    const std::string command = words.word();
    return [command, values = words.pairs()](PlaySession& session) {
        session.waitForEstate();
        bool isTaken = false;
        const tessel::Trackable waiting;
        // Added before the command goes in, so that an event raised within enqueueAction() itself
        // isn't missed. The handler writes to a local of this call, so it mustn't be called once
        // the step has returned.
        GameContext::eventManager->onCommandAddedToQueue.add(&waiting, [&] { isTaken = true; });
        GameActionProcessor::actionsQueue().enqueueAction(command, variablesFrom(values));
        session.until([&] { return isTaken; }, "the queue doesn't take it");
        session.frame();
    };
}

Step readHas(Words& words) {
    const std::string name = words.word();
    return [name, wanted = static_cast<int64_t>(words.number())](PlaySession& session) {
        session.waitForEstate();
        const RewardItem item{.meta = &itemCalled(name)};
        try {
            // The amount must match exactly: with 5 wanted and 7 there, the wait goes on until it
            // gives up, and the step fails with "he has 7". The text here is empty because the
            // catch below puts its own in its place.
            session.until([&] { return item.currentQuantity() == wanted; }, "");
        } catch (const StepFailed&) {
            throw StepFailed(fmt::format("he has {}", item.currentQuantity()));
        }
    };
}

Step readClock(Words& words) {
    return [seconds = words.seconds()](PlaySession& session) {
        tessel::Clock::instance().jump(seconds);
        session.frame();
    };
}

Step readResize(Words& words) {
    Options size;
    readSize(size, words.word());
    return [size](PlaySession& session) { session.resize(size.width, size.height); };
}

Step readAllow(Words& words) {
    return [text = words.rest()](PlaySession& session) { session.warnings.allow(text); };
}

void reloadGame(PlaySession& session) {
    // Waiting afterwards keeps the next step from acting on a game that is still loading.
    Game::instance().reloadGame();
    session.waitForEstate();
}

void restartGame(PlaySession& session) {
    session.options().isPlay ? compareWithServer(session) : session.restart();
}

}  // namespace

std::span<const Verb> gameVerbs() {
    // Static, because the returned span only points at the table and has to stay valid after the
    // call.
    static constexpr Verb verbs[] = {
        {"open WINDOW [KEY=VALUE...]", "by its name in the catalogue", readOpen},
        {"close", "all windows", [](Words&) -> Step { return closeWindows; }},
        {"send COMMAND [KEY=VALUE...]", "as a button would", readSend},
        {"has ITEM N", "the player has just so many: of goods, coins, gold, energy", readHas},
        {"clock +SECONDS", "the time jumps; also +15m, +2h, +7d", readClock},
        {"resize 2340x1080", "the window", readResize},
        {"restart", "the program; a play first compares its state with the server's",
         [](Words&) -> Step { return restartGame; }},
        {"reload", "the game, as when the server was lost; nothing is saved first",
         [](Words&) -> Step { return reloadGame; }},
        {"kill", "the program; what the server hasn't had yet is lost, and it starts again",
         [](Words&) -> Step { return [](PlaySession& session) { session.kill(); }; }},
        {"allow TEXT", "from here on, warnings with this text are no faults", readAllow},
    };
    return verbs;
}

}  // namespace wrenholt
