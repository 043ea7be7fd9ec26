/*
 * Registers the two ledger commands with one shared handler, so they differ only in whether they
 * need the server's answer.
 */
#include "ledger.h"

#include "core/time/random_manager.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

void addLedger(std::function<void(int)> onEntered) {
    const auto enter = [onEntered](GameAction& action) {
        const int entry = action.urlVars.get("entry", 0);
        GameUser& player = *UserManager::instance().player();
        // Order counts: from 0 coins, entries 1 and 2 give 1 * 31 + 2 = 33, but 2 and 1 give 63.
        player.game_coins = entered(player.game_coins, entry);
        RandomManager::instance().getRandom(0, 9);
        if (onEntered) onEntered(entry);
    };
    const CommandTraits traits{.takes = {Variable::id("entry")}};
    GameActions::instance().add(ENTER, traits, enter);
    GameActions::instance().add(ENTER_AT_ONCE, {.takes = traits.takes, .needServerSyncRequest = true}, enter);
}

}  // namespace wrenholt
